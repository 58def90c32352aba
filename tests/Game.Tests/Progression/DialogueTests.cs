using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class DialogueTests : IDisposable
{
    private readonly GameDriver game = new();
    private int finished;

    private static DialoguePopup Popup => UIManager.Instance!.SceneObject.GetInChildren<DialoguePopup>(includeInactive: true)!;

    private static bool IsOpen => UIManager.Instance!.GetActivePopups().Contains(UIIDs.Popups.DIALOGUE);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_talk_is_read_line_by_line_and_answered()
    {
        Play("talk_tea_2");
        // The first tap shows the whole line, the next one goes on.
        Popup.nextButton.Click();
        game.Run(0.1f);
        Assert.False(Popup.text.IsAnimating);
        var line = Popup.text.textMesh.Text;
        Popup.nextButton.Click();
        game.RunUntil(() => Popup.text.IsAnimating);
        Assert.NotEqual(line, Popup.text.textMesh.Text);

        var answer = AwaitAnswers();
        Assert.False(Popup.nextButton.SceneObject.ActiveSelf);
        game.Touch(answer);
        Assert.Empty(Popup.choices.GetElements());
        game.Run(0.2f);
        Assert.True(Popup.text.IsAnimating);
        game.Touch(answer); // the same hand reads on
        Assert.False(Popup.text.IsAnimating);
        while (IsOpen)
        {
            Popup.nextButton.Click();
            game.Run(0.6f);
        }
        Assert.Equal(1, finished);
        Assert.Empty(game.Faults);
    }

    /// <summary>"Tap to continue" stands in the text box, and the answers below it.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void Whoever_taps_through_the_lines_gives_no_answer(int width, int height)
    {
        game.Host.Resize(width, height);
        Play("talk_tea_2");
        var hint = Popup.tapToContinueText.Rect;
        var place = hint.LocalToScreen(hint.Rect.Center);
        for (var tap = 0; tap < 60; tap++)
        {
            game.Touch(place);
            game.Run(0.25f);
        }
        Assert.NotEmpty(Popup.choices.GetElements());
    }

    /// <summary>As the talk appears, before its first word and in the middle of the line.</summary>
    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.4f)]
    [InlineData(1)]
    public void A_talk_goes_on_when_the_screens_have_been_hidden_for_a_while(float moment)
    {
        Show("talk_tea_2");
        game.Run(moment);
        UIManager.Instance!.DisableMainCanvas();
        game.Run(1);
        UIManager.Instance.EnableMainCanvas();
        game.RunUntil(() => Popup.tapToContinueText is { Alpha: 1, IsActive: true }, "the end of the line");
    }

    [Fact]
    public void Whoever_has_spoken_goes_on_breathing_and_blinks_now_and_then()
    {
        Play("talk_tea_2");
        game.RunUntil(() => !Popup.text.IsAnimating);
        var body = Popup.SceneObject.GetInChildren<LivingBody>()!;
        var (heights, closed) = (new HashSet<float>(), 0);
        for (var frame = 0; frame < 300; frame++)
        {
            game.Step();
            heights.Add(body.Transform.LocalScale.y);
            closed += body.Lids!.ActiveSelf ? 1 : 0;
        }
        Assert.True(heights.Count > 20);
        Assert.InRange(closed, 1, 60);
    }

    [Fact]
    public void Whatever_is_tapped_at_the_end_the_talk_ends_once()
    {
        Play("talk_fire_1");
        Popup.nextButton.Click();
        game.Run(1.5f);
        Assert.True(Popup.skipButton.IsActive);
        Popup.nextButton.Click(); // the second line begins
        game.Run(0.1f);

        Popup.skipButton.Click();
        Popup.skipButton.Click();
        Popup.nextButton.Click();
        game.Step();
        Popup.skipButton.Click();
        game.Run(1.5f);

        Assert.Equal(1, finished);
        Assert.False(IsOpen);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Panels.TASKS));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_name_plate_always_names_the_speaker()
    {
        Play("talk_lodge_5");
        while (IsOpen && Popup.choices.GetElements().Count == 0)
        {
            game.RunUntil(() => !Popup.text.IsAnimating);
            game.Run(0.5f);
            var speaker = Popup.SceneObject.GetAllInChildren<UIDialogueActor>().MaxBy(static actor => actor.Transform.LocalScale.x)!;
            Assert.True(Popup.actorNameContainer.SceneObject.ActiveInHierarchy);
            Assert.Equal(speaker.SceneObject.Name, Popup.actorNameText.Text, ignoreCase: true);
            Assert.Equal(speaker.Transform.Position.x, Popup.actorNameContainer.Transform.Position.x, 0.01f);
            Popup.nextButton.Click();
            game.Run(0.6f);
        }
    }

    [Fact]
    public void A_talk_fits_the_window_however_it_is_turned_in_the_middle_of_a_line()
    {
        game.Host.Resize(1600, 900);
        Play("talk_lodge_5");
        while (Popup.SceneObject.GetAllInChildren<UIDialogueActor>() is not [_, _])
        {
            Popup.nextButton.Click();
            game.Run(0.6f);
        }
        foreach (var (width, height) in new[] { (1600, 900), (720, 1560), (420, 600), (900, 900), (960, 1040), (3200, 900), (800, 1200) })
        {
            game.Host.Resize(width, height);
            game.Run(0.6f);
            var line = Popup.text.textMesh;
            Assert.True(line.TextSize.x <= line.Rect.Size.x && line.TextSize.y <= line.Rect.Size.y, $"{width} x {height}: the line leaves its box");
            Assert.All(Popup.SceneObject.GetAllInChildren<UIDialogueActor>(), actor =>
            {
                // The pictures leave a little air on both sides.
                var reach = actor.Rect.Size.x * 0.48f;
                foreach (var edge in new[] { -reach, reach })
                    Assert.InRange(actor.Rect.LocalToScreen(new Vector2(edge, 0)).x, 0, Screen.Width);
            });
        }
    }

    [Fact]
    public void A_talk_that_cannot_be_played_does_not_stop_the_story()
    {
        Show("no_such_talk");
        game.Run(1.5f);

        Assert.Equal(1, finished);
        Assert.False(IsOpen);
        Assert.Contains(game.Faults, static fault => fault.Text.Contains("no_such_talk"));
    }

    [Fact]
    public void A_line_at_a_place_that_is_not_there_is_heard_all_the_same()
    {
        Play("talk_tea_2");
        var line = Popup.CurrentLine!;
        (line.background, line.nextStatement) = ("Prefabs/Backgrounds/nowhere", "s1"); // the same once more, elsewhere
        Popup.nextButton.Click();
        Popup.nextButton.Click();
        game.RunUntil(() => Popup.text.IsAnimating);
        Assert.Equal(line.text, Popup.text.textMesh.Text);
        Assert.All(game.Faults, static fault => Assert.Contains("nowhere", fault.Text));
    }

    /// <summary>At the bottom there is room for answers below the text box. A place that nobody knows changes nothing.</summary>
    [Theory]
    [InlineData("top", 1)]
    [InlineData("center", 0)]
    [InlineData("bottom", 0)]
    [InlineData("under the table", 0)]
    public void A_line_stands_where_it_wants(string place, int expected)
    {
        Play("talk_tea_2");
        var usual = Popup.container.LocalPosition.y;
        Popup.CurrentLine!.textBoxPosition = place;
        game.Host.Resize(1125, 2400);
        game.Host.Resize(1125, 2436);
        game.Step();
        Assert.Equal(expected, MathF.Sign(Popup.container.LocalPosition.y - usual));
    }

    [Fact]
    public void Two_villagers_tapped_at_once_are_both_heard()
    {
        StoryFixture.Talk("talk_tea_2", 0, 0);
        StoryFixture.Talk("talk_jam_1", 0, 0);
        game.RunUntil(static () => Waiting.Count() == 2, "two villagers");
        game.Run(1);
        foreach (var entry in Waiting.ToArray())
            entry.completeButton.Click();
        game.RunUntil(() => Popup.text.IsAnimating);

        Popup.skipButton.Click();
        game.RunUntil(static () => UIManager.Instance!.GetActivePopups() is [UIIDs.Popups.CONVERSATION_REWARD], "what the talk pays");
        // Another chest over the first one, as when a level is reached just then.
        ConversationRewardPopup.Test();
        game.Run(1);
        UIManager.Instance!.HideAllPopups();
        game.RunUntil(static () => Waiting.Any(static entry => entry.Entity!.id.value == "talk_jam_1"), "the other villager");
        game.Run(1);
        Waiting.Single(static entry => entry.Entity!.id.value == "talk_jam_1").completeButton.Click();
        game.RunUntil(() => Popup.text.IsAnimating);
        Popup.skipButton.Click();
        game.Run(1);

        var heard = GameDriver.Contexts.player.completedConversations.ids;
        Assert.Contains("talk_tea_2", heard);
        Assert.Contains("talk_jam_1", heard);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Whoever_comes_while_the_list_of_villagers_is_open_can_be_asked_at_once()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        CreateConversationSystem.CreateConversation("talk_tea_1");
        game.Run(0.5f);
        var heads = UIManager.Instance.SceneObject.GetAllInChildren<Image>().Where(static image => image.SceneObject.Name == "Head").ToArray();
        Assert.True(heads[0].Rect.AnchoredPosition.x < heads[1].Rect.AnchoredPosition.x);
        var row = UIManager.Instance.SceneObject.GetAllInChildren<UIConversationListEntry>().Last();
        Assert.Equal("Ready", row.progression.Text);
        Assert.True(row.completeButton.Interactable);

        // What the talk brings must not lie on top of the list.
        row.completeButton.Click();
        game.Run(0.5f);
        Assert.Equal([UIIDs.Popups.DIALOGUE], UIManager.Instance.GetActivePopups());
    }

    [Fact]
    public void The_heart_beside_a_face_leads_to_the_talk()
    {
        CreateConversationSystem.CreateConversation("talk_tea_1");
        game.Run(1);
        var heart = Waiting.Last().SceneObject.GetAllInChildren<Image>().Single(static image => image.SceneObject.Name == "Bubble").Rect;
        game.Touch(heart.LocalToScreen(heart.Rect.Center + new Vector2(heart.Rect.Width * 0.3f, 0)));
        game.Run(0.5f);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.DIALOGUE));
    }

    private static IEnumerable<UIConversationEntry> Waiting => UIManager.Instance!.SceneObject.GetAllInChildren<UIConversationEntry>();

    private void Show(string talk) => UIManager.Instance!.ShowPopup(UIIDs.Popups.DIALOGUE,
        new DialoguePopupProperties { dialogueId = $"Dialogues/{talk}", onFinished = () => finished++ });

    private void Play(string talk)
    {
        Show(talk);
        game.RunUntil(() => Popup.text.IsAnimating);
    }

    /// <summary>Reads on until the player is asked something, and says where the last answer stands.</summary>
    private Vector2 AwaitAnswers()
    {
        while (Popup.choices.GetElements().Count == 0)
        {
            game.RunUntil(() => !Popup.text.IsAnimating);
            Popup.nextButton.Click();
            game.Run(0.6f);
        }
        game.RunUntil(() => Popup.choices.GetElements().All(static answer => answer.ActiveInHierarchy));
        var answer = Popup.choices.GetElements()[^1].Rect;
        var place = answer.LocalToScreen(answer.Rect.Center);
        game.Touch(place);
        Assert.NotEmpty(Popup.choices.GetElements()); // nobody can have seen it yet
        game.Run(ButtonRest.Answer);
        return place;
    }
}
