using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>A button that opens a whole land as soon as it may be opened. Nothing shows it yet.</summary>
public sealed class LockedLandViewController : BaseViewController, IUnlockableListener
{
    /// <summary>Clip that plays when the land may be opened.</summary>
    private const string ReadyToUnlock = "ReadyToUnlock";

    public Button unlockButton = null!;

    /// <summary>Shows whether the button rests.</summary>
    public QuorvelButton buttonWidget = null!;
    public Label indexTextLocked = null!;
    public Label indexTextUnlocked = null!;
    public AnimationPlayer anim = null!;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        indexTextLocked.Text = indexTextUnlocked.Text = entity.lockedLand.index.ToString(CultureInfo.InvariantCulture);
        anim.Stop();
        buttonWidget.Interactable = entity.isUnlockable;
    }

    public void OnUnlockable(GameEntity entity)
    {
        anim.Play(ReadyToUnlock);
        buttonWidget.Interactable = entity.isUnlockable;
    }

    protected override void OnAwake() => unlockButton.Clicked += OnUnlockButtonClicked;

    private void OnUnlockButtonClicked()
    {
        if (gameEntity is { isUnlockable: true })
            gameEntity.isUnlock = true;
    }
}
