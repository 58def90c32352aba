using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>One quest as a line of text and a count. Nothing shows it yet.</summary>
public sealed class ObjectiveTrackerElement : Behaviour
{
    public Label infoText = null!;
    public Label valueText = null!;
    public Slider valueSlider = null!;

    public void Set(QuestEntity questEntity)
    {
        var data = questEntity.quest.data;
        infoText.Text = ConfigManager.GetConfigEntity(questEntity.id.value)!.info.description;
        valueText.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)data.current}/{data.goal}");
        valueText.SceneObject.SetActive(true);
        valueSlider.SceneObject.SetActive(false);
    }
}
