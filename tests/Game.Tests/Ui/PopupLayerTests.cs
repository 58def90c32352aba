using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Popups of a bare canvas that tell what happens to them.</summary>
public sealed class PopupLayerTests : IDisposable
{
    private readonly HeadlessHost host = new(1125, 2436);
    private readonly List<string> log = [];
    private readonly SceneObject canvas = SceneObject.InCanvas("Canvas");
    private readonly DarkBackground background;
    private readonly PopupLayer popups;

    public PopupLayerTests()
    {
        canvas.Add<Canvas>();
        background = DarkBackground.Build(canvas);
        popups = new PopupLayer(new() { [PopupPriority.Normal] = canvas }, new PanelLayer([]), background);
        popups.OnPopupClosed += id => log.Add($"{id} closed");
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Shown_again_on_its_way_out_the_popup_first_finishes_going()
    {
        Add("a");
        popups.ShowById("a", null);
        host.Run(0.5f);
        popups.HideById("a");
        host.Step();
        log.Clear();

        popups.ShowById("a", null);
        host.Run(0.5f);

        Assert.Equal(["a gone", "a closed", "a comes", "a there"], log);
    }

    [Fact]
    public void Hidden_on_its_way_in_the_popup_first_arrives()
    {
        Add("a");
        popups.ShowById("a", null);
        host.Step();

        popups.HideById("a");
        host.Run(0.5f);

        Assert.Equal(["a comes", "a there", "a goes", "a gone", "a closed"], log);
    }

    [Fact]
    public void A_popup_that_was_covered_while_it_came_can_be_used_afterwards()
    {
        var covered = Add("covered", hideOnLostFocus: true);
        Add("cover");
        popups.ShowById("covered", null);
        host.Step();
        popups.ShowById("cover", null);
        host.Run(0.5f);
        Assert.False(covered.SceneObject.ActiveInHierarchy);

        popups.HideById("cover");
        host.Run(0.5f);

        Assert.True(covered.SceneObject.ActiveInHierarchy);
        Assert.True(covered.SceneObject.Need<CanvasGroup>() is { Interactable: true, Alpha: 1 });
    }

    [Fact]
    public void A_covered_popup_comes_back_also_when_one_below_it_goes_meanwhile()
    {
        var covered = Add("covered", hideOnLostFocus: true);
        Add("below", hideOnLostFocus: true);
        Add("cover");
        foreach (var id in new[] { "below", "covered", "cover" })
        {
            popups.ShowById(id, null);
            host.Run(0.5f);
        }

        popups.HideById("cover");
        popups.HideById("below");
        host.Run(0.5f);

        Assert.True(covered.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void The_darkness_stands_behind_the_topmost_popup_that_asks_for_it()
    {
        var dark = Add("dark", darkens: true);
        Add("darker", darkens: true);
        Add("bright");
        foreach (var id in new[] { "darker", "dark", "bright" })
            popups.ShowById(id, null);
        Assert.Equal(dark.SceneObject.SiblingIndex - 1, background.SceneObject.SiblingIndex);
        Assert.True(background.SceneObject.ActiveInHierarchy);

        popups.HideAll();
        host.Run(1);
        Assert.False(background.SceneObject.ActiveInHierarchy);
    }

    /// <summary>One popup follows another that has not quite gone, or stands over it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_land_stays_evenly_dark_from_one_popup_to_the_next(bool closes)
    {
        Add("first", darkens: true);
        Add("next", darkens: true);
        popups.ShowById("first", null);
        host.Run(0.5f);
        var dark = Light();
        if (closes)
            popups.HideById("first");
        popups.ShowById("next", null);
        for (var frame = 0; frame < 30; frame++)
        {
            host.Step();
            Assert.Equal(dark, Light(), 0.01f);
        }

        float Light() => canvas.GetAllInChildren<Image>().Aggregate(1f, static (light, curtain) =>
            light * (1 - curtain.Alpha * (curtain.SceneObject.Get<CanvasGroup>()?.Alpha ?? 1)));
    }

    [Fact]
    public void The_queue_goes_on_after_a_popup_that_cannot_be_shown()
    {
        Add("a");
        Add("b");
        var queue = new PopupQueue(popups);
        var key = queue.BlockQueue();
        foreach (var id in new[] { "a", "unknown", "b" })
            queue.Add(new PopupQueueEntry(id));
        Assert.False(popups.HasActivePopup);

        queue.UnblockQueue(key);
        Assert.Equal("a", popups.Top!.ID);
        popups.HideById("a");
        host.Run(0.5f);

        Assert.Equal("b", popups.Top!.ID);
        Assert.False(queue.IsEmpty());
    }

    [Fact]
    public void A_popup_that_comes_back_on_its_way_out_still_keeps_the_next_one_waiting()
    {
        var queue = new PopupQueue(popups);
        Add("a");
        Add("b");
        popups.ShowById("a", null);
        host.Run(0.5f);
        popups.HideById("a");
        host.Step();
        var key = queue.BlockQueue();
        queue.Add(new PopupQueueEntry("a"));
        queue.Add(new PopupQueueEntry("b"));
        queue.UnblockQueue(key);
        host.Run(0.5f);
        Assert.Equal("a", popups.Top!.ID);

        popups.HideById("a");
        host.Run(0.5f);
        Assert.Equal("b", popups.Top!.ID);
    }

    [Fact]
    public void The_queue_goes_on_after_a_popup_that_somebody_closes_as_it_opens()
    {
        var queue = new PopupQueue(popups);
        Add("a", isSudden: true);
        Add("b");
        popups.OnPopupOpened += id =>
        {
            if (id == "a")
                popups.HideById(id);
        };
        queue.Add(new PopupQueueEntry("a"));
        queue.Add(new PopupQueueEntry("b"));
        Assert.Equal("b", popups.Top!.ID);
    }

    [Fact]
    public void A_popup_that_cannot_be_shown_changes_nothing()
    {
        var top = Add("top", hideOnLostFocus: true);
        Add("other");
        popups.ShowById("top", null);

        Assert.Throws<InvalidCastException>(() => popups.ShowById("other", new PanelProperties()));
        Add("torn").log = null!;
        Assert.Throws<NullReferenceException>(() => popups.ShowById("torn", null));

        Assert.Same(top, popups.Top);
        Assert.True(top.SceneObject.ActiveInHierarchy);
    }

    private Teller Add(string id, bool hideOnLostFocus = false, bool darkens = false, bool isSudden = false)
    {
        var screen = SceneObject.InCanvas(id, canvas, active: false);
        screen.Add<CanvasGroup>();
        screen.Add<AnimationPlayer>();
        if (!isSudden)
            screen.Add<AnimationTransition>(static transition =>
                transition.InClip = transition.OutClip = new AnimationClip("fade", 0.2f).Alpha("", (0, 0), (0.2f, 1)));
        var popup = screen.Add<Teller>(popup =>
        {
            popup.id = id;
            popup.hideOnLostFocus = hideOnLostFocus;
            popup.darkenBackground = darkens;
            popup.log = log;
        });
        popups.RegisterScreen(popup);
        return popup;
    }

    private sealed class Teller : Popup
    {
        public List<string> log = [];

        protected override void OnBeforeAppear() => log.Add($"{id} comes");

        protected override void OnAfterAppear() => log.Add($"{id} there");

        protected override void OnBeforeDisappear() => log.Add($"{id} goes");

        protected override void OnAfterDisappear() => log.Add($"{id} gone");
    }
}
