using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>One thing that a generator asks for, and how much of it there is.</summary>
public sealed class UIGeneratorRequirementEntry : Behaviour
{
    public ObjectPreview preview = null!;
    public Image image = null!;
    public Label progressionText = null!;
    public Slider progressionBar = null!;

    public bool IsCurrency { get; private set; }

    public string Id { get; private set; } = "";

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(700, 150);
        Kit.Card(SceneObject, new Vector2(700, 150));
        (preview, image) = Kit.RecordSlot(SceneObject, new Vector2(-262, 4), 116);
        var bar = Kit.Bar(SceneObject, 470, 66);
        bar.Slider.Rect.AnchoredPosition = new Vector2(70, 6);
        (progressionText, progressionBar) = (bar.Label, bar.Slider);
    }

    public void Set(string id, int requirement, double current, bool isCurrency)
    {
        (Id, IsCurrency) = (id, isCurrency);
        RecordPicture.Show(id, preview, image, prefersObject: !isCurrency);
        UpdateProgression(requirement, current);
    }

    public void UpdateProgression(int requirement, double current)
    {
        progressionBar.Value = requirement == 0 ? 1 : (float)(current / requirement);
        progressionText.Text = string.Create(CultureInfo.InvariantCulture, $"{current}/{requirement}");
    }
}
