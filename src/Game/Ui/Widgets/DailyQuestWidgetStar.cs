namespace Quorvel.Pinegrove;

/// <summary>A star that is either earned or still to be earned. Nothing shows it yet.</summary>
public sealed class DailyQuestWidgetStar : Behaviour
{
    public SceneObject empty = null!;
    public SceneObject filled = null!;

    public void Set(bool isCompleted)
    {
        empty.SetActive(!isCompleted);
        filled.SetActive(isCompleted);
    }
}
