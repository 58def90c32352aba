namespace Quorvel.Pinegrove;

/// <summary>An amount or an object that makes up for something.</summary>
public sealed class UISorryMessageRewardEntry : Behaviour
{
    public const float Size = 170;

    public Label text = null!;
    public ObjectPreview objectPreview = null!;

    public override void Build()
    {
        Rect.SizeDelta = Vector2.One * Size;
        Frame.Slot.ApplyTo(SceneObject.Add<Image>());
        objectPreview = Kit.Preview(SceneObject, Size * 0.8f);
        text = Kit.Text(SceneObject, TextLook.Price);
        text.Rect.Stretch(left: 10, bottom: 14, right: 10, top: 10);
    }

    public void SetCurrency(string id, double amount)
    {
        Show(isObject: false);
        text.Text = $"{Constants.UI.SpriteTags.GetCurrencyRichText(id)}\n{(int)amount}";
    }

    public void SetObject(string id)
    {
        Show(isObject: true);
        objectPreview.SetObjectId(id);
    }

    private void Show(bool isObject)
    {
        objectPreview.SceneObject.SetActive(isObject);
        text.SceneObject.SetActive(!isObject);
    }
}
