using static Quorvel.Pinegrove.GameEventMoment;

namespace Quorvel.Pinegrove;

/// <summary>How a live event looks unless its record names templates of its own: its picture, its host and some of its things.</summary>
internal static class EventTemplates
{
    private static readonly Vector2 Window = new(872, 560);

    public static void Register()
    {
        RecordView.Register(EventConfigComponent.Icon, BuildIcon);
        RecordView.Register(EventConfigComponent.Scene, BuildScene);
        RecordView.Register(EventConfigComponent.Words, BuildWords);
    }

    private static void BuildIcon(SceneObject icon, ConfigEntity record)
    {
        Kit.Icon(icon, record.eventConfig.medal, 148);
        if (record.eventConfig.Thing(3) is { } thing)
            Kit.Icon(icon, Kit.ObjectSprite(thing), 98);
    }

    /// <summary>The host in front of the event's picture, as he feels about it.</summary>
    private static void BuildScene(SceneObject back, ConfigEntity record)
    {
        if (SpriteManager.GetSprite(record.info.image) is { } sprite)
            Kit.Cover(back, sprite, Window);
        if (record.eventConfig.host is not { Length: > 0 } name)
            return;
        var (calm, happy, surprised) = (Host("calm"), Host("happy"), Host("surprised"));
        back.Add<UIState>(looks => looks.states =
        [
            new(Teaser, calm),
            new(Awaited, calm),
            new(Started, happy),
            new(StoryEnd, calm),
            new(Ended, happy),
            new(Missed, calm),
            new(NoConnection, surprised),
        ]);

        SceneObject Host(string mood)
        {
            var host = Kit.Icon(back, Resources.LoadSprite($"actors@{name}_{mood}"), 430, mood);
            host.Rect.SizeDelta = new Vector2(430, 537);
            host.Rect.AnchoredPosition = new Vector2(192, -28);
            return host.SceneObject;
        }
    }

    /// <summary>What there is to say, on the parchment below the clock.</summary>
    private static void BuildWords(SceneObject front, ConfigEntity record)
    {
        var (config, words) = (record.eventConfig, record.eventConfig.words);
        var lights = Kit.Box(front, "Lights");
        lights.Rect.AnchoredPosition = new Vector2(0, -580);
        Kit.Icon(lights, "glow-soft", 420).Color = Palette.Glow.WithAlpha(0.6f);
        Float(lights, 1, new Vector2(-122, -6), 0);
        Float(lights, 1, new Vector2(122, -6), 1);
        Float(lights, 2, new Vector2(0, 8), 2);
        var row = Kit.Box(front, "Row");
        row.Rect.AnchoredPosition = new Vector2(0, -570);
        for (var i = 0; i < 5; i++)
            Float(row, 0, new Vector2((i - 2) * 118, 0), i % 3);
        var waiting = Say(config.beforeStartingNotificationText);
        var farewell = Say(config.endedNotificationTitle, new TextLook(44, Palette.Title), -290);
        front.Add<UIState>(looks => looks.states =
        [
            new(Teaser, waiting),
            new(Awaited, waiting, row),
            new(Started, Say(words.started)),
            new(StoryEnd, Say(words.storyEnd), lights),
            new(Ended, farewell, Say(words.ended, y: -356)),
            new(Missed, farewell, Say(words.endedWithout, y: -356)),
            new(NoConnection, Say(words.noConnection, y: -470)),
        ]);

        SceneObject Say(string? text, TextLook? look = null, float y = -402)
        {
            var label = Kit.TextAt(front, look ?? TextLook.Body, new Vector2(0, y), new Vector2(880, 90));
            label.Text = text ?? "";
            return label.SceneObject;
        }

        void Float(SceneObject water, int thing, Vector2 place, float delay)
        {
            if (config.Thing(thing) is not { } id)
                return;
            var boat = Kit.Icon(water, Kit.ObjectSprite(id), 150, id);
            boat.Rect.AnchoredPosition = place;
            boat.SceneObject.Add<AnimationPlayer>(player =>
            {
                player.Add(new AnimationClip("Drift", 3, loops: true)
                    .MoveY("", (0, place.y), (0.5f + delay * 0.3f, place.y + 6), (2 + delay * 0.3f, place.y - 6), (3, place.y)));
                player.StartsWith = "Drift";
            });
        }
    }
}
