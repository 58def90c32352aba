using static Quorvel.Pinegrove.GameEventMoment;

namespace Quorvel.Pinegrove;

/// <summary>The decorations of Lantern Night. Its popup lets them know in which state the event is.</summary>
public static class LanternNightTemplates
{
    private const string Folder = "Prefabs/Events/lantern_night_";

    public static void Register()
    {
        Templates.Register(Folder + "icon", BuildIcon, inCanvas: true);
        Templates.Register(Folder + "back", BuildBack, inCanvas: true);
        Templates.Register(Folder + "front", BuildFront, inCanvas: true);
    }

    private static void BuildIcon(SceneObject icon)
    {
        Kit.Icon(icon, "medal-night", 148);
        Kit.Icon(icon, Kit.ObjectSprite("lantern_6"), 98);
    }

    /// <summary>Wick on the bank of the river, as he feels about it.</summary>
    private static void BuildBack(SceneObject back)
    {
        var river = Kit.Icon(back, Resources.LoadSprite("scenes@lantern-night"), 872, "River");
        river.Rect.SizeDelta = new Vector2(872, 1888);
        river.Rect.AnchoredPosition = new Vector2(0, -230);
        var (calm, happy, surprised) = (Wick("calm"), Wick("happy"), Wick("surprised"));
        back.Add<UIState>(looks => looks.states =
        [
            new(Teaser, calm),
            new(Awaited, calm),
            new(Started, happy),
            new(StoryEnd, calm),
            new(Ended, happy),
            new(NoConnection, surprised),
        ]);

        SceneObject Wick(string mood)
        {
            var wick = Kit.Icon(back, Resources.LoadSprite($"actors@wick_{mood}"), 430, mood);
            wick.Rect.SizeDelta = new Vector2(430, 537);
            wick.Rect.AnchoredPosition = new Vector2(192, -28);
            return wick.SceneObject;
        }
    }

    /// <summary>What Wick has to say, on the parchment below the clock.</summary>
    private static void BuildFront(SceneObject front)
    {
        var lights = Kit.Box(front, "Lights");
        lights.Rect.AnchoredPosition = new Vector2(0, -580);
        Kit.Icon(lights, "glow-soft", 420).Color = Palette.Glow.WithAlpha(0.6f);
        Float(lights, "lantern_4", new Vector2(-122, -6), 0);
        Float(lights, "lantern_4", new Vector2(122, -6), 1);
        Float(lights, "lantern_5", new Vector2(0, 8), 2);
        var candles = Kit.Box(front, "Candles");
        candles.Rect.AnchoredPosition = new Vector2(0, -570);
        for (var i = 0; i < 5; i++)
            Float(candles, "lantern_1", new Vector2((i - 2) * 118, 0), i % 3);
        var counting = Say("Wick is counting candles. He has counted them twice.");
        front.Add<UIState>(looks => looks.states =
        [
            new(Teaser, counting),
            new(Awaited, counting, candles),
            new(Started, Say("Come and go as you like. Wick keeps the lamps lit.")),
            new(StoryEnd, Say("Wick has told all his stories.\nYour sparks are safe until the gifts are opened."), lights),
            new(Ended, Say("Good night, lanterns.", new TextLook(44, Palette.Title), -290), Say("Whatever the river brought waits here for you.", y: -356)),
            new(NoConnection, Say("Wick is looking for a clock.\nIt will not take long.", y: -470)),
        ]);

        SceneObject Say(string text, TextLook? look = null, float y = -402)
        {
            var label = Kit.TextAt(front, look ?? TextLook.Body, new Vector2(0, y), new Vector2(880, 90));
            label.Text = text;
            return label.SceneObject;
        }
    }

    private static void Float(SceneObject water, string lantern, Vector2 place, float delay)
    {
        var boat = Kit.Icon(water, Kit.ObjectSprite(lantern), 150, "Lantern");
        boat.Rect.AnchoredPosition = place;
        boat.SceneObject.Add<AnimationPlayer>(player =>
        {
            player.Add(new AnimationClip("Drift", 3, loops: true)
                .MoveY("", (0, place.y), (0.5f + delay * 0.3f, place.y + 6), (2 + delay * 0.3f, place.y - 6), (3, place.y)));
            player.StartsWith = "Drift";
        });
    }
}
