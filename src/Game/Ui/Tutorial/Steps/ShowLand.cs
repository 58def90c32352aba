namespace Quorvel.Pinegrove;

/// <summary>Shows a land that can be bought, long enough to read of it and to reach for its sign, and returns. Any press on the board ends that.</summary>
public sealed class ShowLand : Behaviour
{
    private const float Stay = 30;

    /// <summary>Seconds for which the hand has to rest before: it may be on its way to something here.</summary>
    private const float Stillness = 0.8f;

    private readonly RestingHand hand = new();

    /// <summary>What is bought with the land.</summary>
    public string product = "";

    private static GameContext Game => Contexts.sharedInstance.game;

    protected override void OnFrame()
    {
        hand.Watch(counts: !UIManager.Instance!.HasActivePopup && Game.IsCameraFree());
        if (hand.Seconds < Stillness)
            return;
        Enabled = false;
        if (HintTargets.FindLandForSale(product) is not { } land)
            return;
        var cells = Game.GetEntitiesWithLockedTile(land.lockedLand.index).AreasInWorld();
        Game.cameraEntity!.Reveal(Hollowmarch.Engine.Rect.Around(cells), Stay);
    }
}
