namespace Quorvel.Pinegrove;

/// <summary>Colours a text by a name like "ff9900", so that events of a template can do it. Nothing shows it yet.</summary>
public sealed class LabelColorChanger : Behaviour
{
    public Label label = null!;

    public void ChangeColor(string hexCode) => label.Color = Color.FromHex(hexCode);
}
