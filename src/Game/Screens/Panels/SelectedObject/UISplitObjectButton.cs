namespace Quorvel.Pinegrove;

/// <summary>Offers to split the selected object into two of the step before.</summary>
public sealed class UISplitObjectButton : Behaviour
{
    private string? entityUid;

    public Button button = null!;
    public Label buttonText = null!;

    /// <summary>The price takes the place in braces.</summary>
    public string text = "Split\n{0}";

    public void Show(GameEntity entity)
    {
        entityUid = entity.uniqueId.id;
        SceneObject.SetActive(entity.IsSplittable());
        if (!entity.IsSplittable())
            return;
        var price = ConfigManager.GetConfigEntity(entity)!.splitConfig;
        buttonText.Text = string.Format(text, Constants.UI.SpriteTags.FormatCurrency(price.splitCostCurrency, price.splitCostAmount));
    }

    public void Hide()
    {
        entityUid = null;
        SceneObject.SetActive(false);
    }

    protected override void OnAwake() =>
        button.Clicked += () => UIManager.Instance!.ShowPopup(UIIDs.Popups.SPLIT_OBJECT, new SplitObjectPopupProperties { objectUid = entityUid! });
}
