namespace Quorvel.Pinegrove;

/// <summary>Keeps things away for some real time after its object has woken. Nothing shows it yet.</summary>
public sealed class DelayedEnable : Behaviour
{
    /// <summary>In seconds.</summary>
    public float delayTime;
    public List<SceneObject> sceneObjects = [];
    public List<Behaviour> components = [];

    public void Set(bool isEnabled)
    {
        foreach (var sceneObject in sceneObjects)
            sceneObject.SetActive(isEnabled);
        foreach (var component in components)
            component.Enabled = isEnabled;
    }

    protected override void OnAwake()
    {
        Set(false);
        Tween.DelayedCall(SceneObject, delayTime, () => Set(true)).Unscaled();
    }
}
