using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>A reward that can be chosen, for nothing or for a price. Nothing shows it yet.</summary>
public sealed class UIStageRewardEntry : Behaviour
{
    private int index;
    private Action<int>? onClicked;

    public Button button = null!;
    public ObjectPreview preview = null!;
    public Label name = null!;
    public Label amount = null!;
    public Label costText = null!;
    public Label collectedText = null!;
    public SceneObject selectedTick = null!;
    public Frame freeButtonBg = Frame.OrangeButton;
    public Frame paidButtonBg = Frame.BlueButton;
    public Image buttonBg = null!;

    public readonly record struct Data(string id, int amount, bool isPaid, string? currency, double cost, bool canBeUnselected);

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(800, 180);
        var card = Kit.Card(SceneObject, Rect.SizeDelta).SceneObject;
        var slot = Kit.Slot(card, 130);
        slot.Rect.AnchoredPosition = new Vector2(-310, 4);
        selectedTick = Kit.Icon(slot.SceneObject, "icon-tick", 62).SceneObject;
        selectedTick.Rect.CenterAt(new Vector2(0.86f, 0.16f));
        var cost = Kit.Button(card, ButtonColor.Orange, "", new Vector2(230, 110));
        cost.Image.Rect.AnchoredPosition = new Vector2(260, 4);
        collectedText = Kit.TextAt(card, TextLook.SmallName, new Vector2(260, 4), new Vector2(230, 60));
        collectedText.Text = "Collected";
        preview = Kit.Preview(slot.SceneObject, 104);
        name = Kit.TextAt(card, TextLook.SmallName, new Vector2(-60, 34), new Vector2(340, 56));
        amount = Kit.TextAt(card, TextLook.Body, new Vector2(-60, -30), new Vector2(340, 50));
        (button, buttonBg, costText) = (cost.Button, cost.Image, cost.Label);
        button.Clicked += () => onClicked?.Invoke(index);
    }

    public void Set(int index, Data data, Action<int>? onClicked)
    {
        (this.index, this.onClicked) = (index, onClicked);
        preview.SetObjectId(data.id);
        name.Text = ConfigManager.GetConfigEntity(data.id)?.info.name;
        costText.Text = data.isPaid
            ? string.Create(CultureInfo.InvariantCulture, $"{Constants.UI.SpriteTags.GetCurrencyRichText(data.currency!)} {data.cost}")
            : "Free";
        amount.Text = $"x{data.amount}";
        (data.isPaid ? paidButtonBg : freeButtonBg).ApplyTo(buttonBg);
        buttonBg.SceneObject.SetActive(data.canBeUnselected);
        collectedText.SceneObject.SetActive(!data.canBeUnselected);
    }

    public void UpdateSelected(bool isSelected) => selectedTick.SetActive(isSelected);
}
