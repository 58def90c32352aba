namespace Quorvel.Pinegrove;

/// <summary>Says what the mark means that an object has on the board.</summary>
public sealed class DemandTag : Behaviour,
    ICanBeUsedForGeneratorListener, ICanBeUsedForGeneratorRemovedListener, ICanBeUsedForQuestListener, ICanBeUsedForQuestRemovedListener
{
    private const float Height = 50;

    private readonly Subscriptions subscriptions = new();
    private GameEntity? thing;
    private Image mark = null!;
    private Label text = null!;

    /// <summary>It sits on the upper edge of the card, above the buttons.</summary>
    public static DemandTag Build(SceneObject card)
    {
        var plate = Kit.Framed(card, Frame.Pill, new Vector2(0, Height), "Demand");
        plate.RaycastTarget = false;
        plate.Rect.AnchorMin = plate.Rect.AnchorMax = Vector2.One;
        plate.Rect.Pivot = new Vector2(1, 0.5f);
        plate.Rect.AnchoredPosition = new Vector2(-30, 0);
        plate.SceneObject.Add<StackLayout>(static row => (row.Spacing, row.Padding) = (8, new Padding(Left: 16, Bottom: 5, Right: 20, Top: 0)));
        plate.SceneObject.Add<FitContent>(static fit => (fit.Horizontal, fit.Vertical) = (true, false));
        var picture = Kit.Icon(plate.SceneObject, "icon-tick", 38);
        var words = Kit.Text(plate.SceneObject, TextLook.Outlined(26));
        (words.Wrap, words.AutoSize) = (false, false);
        plate.SceneObject.SetActive(false);
        return plate.SceneObject.Add<DemandTag>(tag => (tag.mark, tag.text) = (picture, words));
    }

    public void OnCanBeUsedForGenerator(GameEntity entity, List<GameEntity> generators) => Refresh();

    public void OnCanBeUsedForGeneratorRemoved(GameEntity entity) => Refresh();

    public void OnCanBeUsedForQuest(GameEntity entity, List<QuestEntity> quests) => Refresh();

    public void OnCanBeUsedForQuestRemoved(GameEntity entity) => Refresh();

    public void Show(GameEntity entity)
    {
        subscriptions.Clear();
        thing = entity;
        subscriptions.ListenAll(entity, this);
        subscriptions.Add(() => NextWishes.Current.Changed += Refresh, () => NextWishes.Current.Changed -= Refresh);
        Refresh();
    }

    public void Hide()
    {
        subscriptions.Clear();
        thing = null;
        SceneObject.SetActive(false);
    }

    private void Refresh()
    {
        var demand = thing == null ? null : Demand.For(thing);
        SceneObject.SetActive(demand != null);
        if (demand != null)
            (mark.Sprite, text.Text) = (Kit.UiSprite(demand.Mark), demand.Explain(thing!));
    }
}
