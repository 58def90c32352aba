using System.Text.RegularExpressions;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What holds on the screen of a camp in which nothing happens, however the player has come there.</summary>
internal static partial class ScreenRules
{
    /// <summary>Until signs, flying icons and answers have gone.</summary>
    private const float Rest = 6;

    /// <summary>Cards may touch by the width of a line.</summary>
    private const float Line = 2;

    private static UIManager Ui => UIManager.Instance!;

    private static GameContext Board => GameDriver.Contexts.game;

    public static void AssertTrue(GameDriver game)
    {
        game.Run(Rest);
        if (!game.IsInCamp || Ui.HasActivePopup || Board.pickUpEntity != null)
            return;
        AssertThingsAreSeenWhereTheyStand();
        AssertBubblesHaveTheirThings();
        AssertCardsAreApart();
        AssertPanelsTellWhatFreshOnesTell(game);
    }

    /// <summary>Whoever has been there all the time must not tell anything else than whoever has just come.</summary>
    private static void AssertPanelsTellWhatFreshOnesTell(GameDriver game)
    {
        var (camp, told) = (Camp(), Tell());
        // Whatever changes by itself says nothing.
        game.Run(1.1f);
        told.IntersectWith(Tell());
        var panels = Ui.GetActivePanels();
        Ui.HideAllPanels();
        game.Run(1);
        Ui.SetPanels(panels);
        game.Run(1);
        var fresh = Tell();
        game.Run(Rest);
        var later = Tell();
        if (Camp() != camp || Ui.HasActivePopup)
            return;
        var stale = told.Except(fresh).Except(later).ToArray();
        var missing = fresh.Intersect(later).Except(told).ToArray();
        Assert.True(stale.Length + missing.Length == 0,
            $"The panels tell:\n{string.Join('\n', stale)}\nand not, as they do when they are shown anew:\n{string.Join('\n', missing)}");
    }

    /// <summary>All that can be read, seen or pressed on the panels, wherever it stands.</summary>
    private static HashSet<string> Tell()
    {
        var told = new HashSet<string>();
        foreach (var id in Ui.GetActivePanels().Keys)
        {
            var panel = Ui.SceneObject.GetAllInChildren<Behaviour>().OfType<IPanel>().Single(panel => panel.ID == id).SceneObject;
            foreach (var label in panel.GetAllInChildren<Label>().Where(static label => IsSeen(label) && !string.IsNullOrEmpty(label.Text)))
                told.Add($"{id}: \"{Clock().Replace(label.Text!, "time")}\" at {label.SceneObject.Parent!.Name}");
            foreach (var image in panel.GetAllInChildren<Image>().Where(static image => IsSeen(image) && image.Sprite != null))
                told.Add($"{id}: {image.Sprite!.Name} at {image.SceneObject.Name}");
            foreach (var button in panel.GetAllInChildren<Button>().Where(static button => button.SceneObject.ActiveInHierarchy))
                told.Add($"{id}: {button.SceneObject.Name} of {button.SceneObject.Parent!.Name} {(button.IsInteractable ? "can" : "cannot")} be pressed");
        }
        return told;
    }

    private static bool IsSeen(Graphic graphic)
    {
        if (!graphic.SceneObject.ActiveInHierarchy || graphic.Alpha < 0.05f)
            return false;
        for (var parent = graphic.SceneObject; parent != null; parent = parent.Parent)
        {
            if (parent.Get<CanvasGroup>() is { Alpha: < 0.05f } || parent.Transform.LocalScale.x < 0.05f)
                return false;
        }
        return true;
    }

    /// <summary>What may change while nobody does anything.</summary>
    private static string Camp() =>
        $"{string.Join(' ', GameDriver.Contexts.player.playerDataEntity!.currency.dict)} {Board.globalGenerator.isReady} {Board.GetGroup(GameMatcher.CampObject).Count}";

    private static void AssertCardsAreApart()
    {
        var list = Ui.SceneObject.GetInChildren<TasksPanel>()!.taskList;
        var cards = Enumerable.Range(0, list.Length).Select(i => list[i]).Where(static card => card.ActiveInHierarchy).Select(static card => (card.Name, Area: AreaOf(card.Rect))).ToArray();
        var window = Rect.FromMinMax(Vector2.Zero, Screen.Size);
        foreach (var (i, (name, area)) in cards.Index())
        {
            Assert.True(window.Grow(Line).Contains(area.Min) && window.Grow(Line).Contains(area.Max), $"{name} at {area.Min} to {area.Max} is not in the window, {Screen.Size}");
            foreach (var other in cards[(i + 1)..])
                Assert.False(area.Grow(-Line).Overlaps(other.Area), $"{name} at {area.Min} to {area.Max} lies over {other.Name} at {other.Area.Min} to {other.Area.Max}");
        }
    }

    private static Rect AreaOf(RectTransform part) => Rect.FromMinMax(part.LocalToScreen(part.Rect.Min), part.LocalToScreen(part.Rect.Max));

    private static void AssertThingsAreSeenWhereTheyStand()
    {
        foreach (var thing in Board.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement).NoneOf(GameMatcher.SoldObject, GameMatcher.MoveToPosition)).GetEntities())
        {
            Assert.True(thing.hasView, $"{thing} is not seen");
            Assert.True(Vector2.Distance(thing.view.controller.position, thing.gridElement.entityGrid.Presenter.GetWorldPosition(thing.gridElement.position)) < 0.01f,
                $"{thing} is seen at {thing.view.controller.position}");
            Assert.Equal(Vector3.One, thing.scale.value);
        }
    }

    private static void AssertBubblesHaveTheirThings()
    {
        var owned = Board.GetGroup(GameMatcher.ContextUI).GetEntities().SelectMany(static thing => thing.contextUI.objects).Select(static bubble => bubble.obj).ToHashSet();
        foreach (var bubble in Ui.ContextUIParent.SceneObject.GetAllInChildren<ContextUIObject>().Where(static bubble => bubble.SceneObject.ActiveInHierarchy))
            Assert.True(owned.Contains(bubble), $"{bubble.SceneObject.Name} floats over nothing");
    }

    [GeneratedRegex(@"\d+[dhms]([ \u00a0]\d+[dhms])*|\d+:\d\d(:\d\d)?")]
    private static partial Regex Clock();
}
