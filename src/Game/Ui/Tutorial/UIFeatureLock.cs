namespace Quorvel.Pinegrove;

/// <summary>Lets a part of a screen follow one of the features that the tutorial opens. It stands on what stays active.</summary>
public sealed class UIFeatureLock : Behaviour
{
    public FeatureLock.Feature feature;

    /// <summary>Told whenever the part appears, and when the feature opens meanwhile.</summary>
    public event Action? OnLocked;

    public event Action? OnUnlocked;

    protected override void OnEnabled()
    {
        Tell();
        if (!FeatureLock.Get(feature).IsUnlocked)
            FeatureLock.Get(feature).AddListener(OnFeatureUnlocked);
    }

    protected override void OnDisabled() => FeatureLock.Get(feature).RemoveListener(OnFeatureUnlocked);

    private void OnFeatureUnlocked()
    {
        Tell();
        FeatureLock.Get(feature).RemoveListener(OnFeatureUnlocked);
    }

    private void Tell() => (FeatureLock.Get(feature).IsUnlocked ? OnUnlocked : OnLocked)?.Invoke();
}
