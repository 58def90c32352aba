namespace Quorvel.Pinegrove;

/// <summary>Shows one of two objects. Nothing shows it yet.</summary>
public sealed class ToggleButton : Behaviour
{
    public SceneObject onObject = null!;
    public SceneObject offObject = null!;

    public void Toggle(bool value)
    {
        onObject.SetActive(value);
        offObject.SetActive(!value);
    }
}
