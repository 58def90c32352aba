using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Somebody who has never seen the game, and has nothing but a finger.</summary>
internal sealed class Novice(GameDriver game, Novice.Temper temper)
{
    private readonly List<string> seen = [];

    public enum Temper
    {
        /// <summary>Does what the hints say.</summary>
        Obedient,

        /// <summary>Never reads, and always does the next thing at once.</summary>
        Impatient,

        /// <summary>Sees a hint and does something else first.</summary>
        Contrary,
    }

    /// <summary>The hint that can be seen now.</summary>
    public static StepHint? Hint => Scene.Current.FindByTag("TutorialCanvas")!.GetAllInChildren<StepHint>().Find(static hint => hint.IsShown);

    public static string Step => Hint == null ? "" : AppServices.Tutorial.CurrentStepNode!.id;

    /// <summary>Raised at the first sight of each hint.</summary>
    public event Action<string>? Saw;

    private static GameContext Board => GameDriver.Contexts.game;

    public void Act()
    {
        game.Run(temper == Temper.Impatient ? 0.4f : 2.5f);
        if (Hint is { } hint)
        {
            var isNew = !seen.Contains(Step);
            if (isNew)
            {
                seen.Add(Step);
                Saw?.Invoke(Step);
            }
            if (temper == Temper.Obedient)
            {
                Follow(hint);
                return;
            }
            if (temper == Temper.Contrary && isNew)
            {
                Dawdle();
                return;
            }
        }
        if (!(UIManager.Instance!.HasActivePopup ? Answer() : Please() || Merge() || Tap()))
            game.Run(1);
    }

    private void Follow(StepHint hint)
    {
        if (hint.target() is not { } target)
            return;
        if (hint.goal?.Invoke() is { } goal)
            game.Drag(target.Center, goal.Center, frames: 30);
        else
            game.Touch(target.Center);
    }

    /// <summary>Looks around, and into the settings.</summary>
    private void Dawdle()
    {
        // Looks around, and back: what lies below the panels could not be merged.
        foreach (var way in (float[])[1, -1])
        {
            game.Drag(Screen.Size / 2, Screen.Size / 2 + way * new Vector2(300, 200));
            game.Run(1);
        }
        Press(Panel<CurrencyPanel>()!.settingsButton);
        game.Run(1);
        if (UIManager.Instance!.popupLayer.Top?.CloseButton is { } close)
            Press(close);
    }

    private bool Answer()
    {
        if (Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<LevelUpPopup>()).FirstOrDefault() is { levelUpButton.Button.Interactable: true } popup)
            return Press(popup.levelUpButton.Button);
        if (UIManager.Instance!.popupLayer.Top?.CloseButton is { IsActive: true } close)
            return Press(close);
        if (Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<UIDialogueChoice>()).FirstOrDefault() is { } choice)
            return Press(choice.SceneObject.GetInChildren<Button>()!);
        game.Touch(new Vector2(Screen.Width / 2, Screen.Height * 0.2f));
        return true;
    }

    private bool Please()
    {
        if (Panel<TasksPanel>() is not { } tasks)
            return false; // still on its way back from behind a popup
        if (PlayerLevelSystem.CanLevelUp())
            return Press(Panel<CurrencyPanel>()!.levelUpButton);
        return (tasks.WaitingVillager ?? tasks.ReadyTask) is { } entry && Press(entry.Need<Button>());
    }

    private bool Merge()
    {
        var things = Board.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement).NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed)).GetEntities();
        var pair = things.Where(static thing => thing.isDraggable && thing.CanMerge())
            .Select(thing => (thing, other: things.FirstOrDefault(other => other.id.value == thing.id.value && thing.CanMergeWith(other)))).FirstOrDefault(static pair => pair.other != null);
        if (pair.other == null)
            return false;
        game.Drag(Point(pair.thing), Point(pair.other), frames: 10);
        return true;
    }

    private bool Tap()
    {
        foreach (var id in (string[])["stump_1", "chest_1"])
        {
            if (Board.GetEntitiesWithId(id) is [var thing, ..] && Board.GetGroup(GameMatcher.Empty).Count > 3)
            {
                game.Touch(Point(thing));
                return true;
            }
        }
        return false;
    }

    private static Vector2 Point(GameEntity entity) => WorldCamera.Main!.WorldToScreen(entity.position.value);

    private static T? Panel<T>() where T : Behaviour => UIManager.Instance!.SceneObject.GetInChildren<T>();

    private bool Press(Button button)
    {
        game.Touch(button.Rect.LocalToScreen(button.Rect.Rect.Center));
        return true;
    }
}
