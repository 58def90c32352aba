namespace Quorvel.Pinegrove;

/// <summary>A feature of the game that opens once and for all: its name is saved with the player.</summary>
public class LockedGameFeature(string id, bool isUnlocked = false)
{
    private readonly List<UnlockedEvent> listeners = [];

    public delegate void UnlockedEvent();

    private static List<string> OpenedFeatures =>
        Contexts.sharedInstance.player.playerDataEntity!.unlockedFeatures.features;

    public bool IsUnlocked
    {
        get => isUnlocked || OpenedFeatures.Contains(id);
        set
        {
            isUnlocked = value;
            if (!value)
                return;
            if (!OpenedFeatures.Contains(id))
                OpenedFeatures.Add(id);
            foreach (var listener in listeners.ToArray().Reverse())
            {
                if (listeners.Contains(listener))
                    listener();
            }
        }
    }

    /// <summary>The listener is called when the feature opens, the last added first; it may remove itself and others.</summary>
    public void AddListener(UnlockedEvent listener) => listeners.Add(listener);

    public void RemoveListener(UnlockedEvent listener) => listeners.Remove(listener);
}
