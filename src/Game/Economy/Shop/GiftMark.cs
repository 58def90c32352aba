namespace Quorvel.Pinegrove;

/// <summary>The notice on the shop's button: the card of the day can be drawn, or something else there costs nothing.</summary>
public sealed class GiftMark : Behaviour
{
    /// <summary>Gifts come back at midnight, and packs with new levels. Nobody minds a short delay.</summary>
    private const float SecondsBetweenLooks = 20;

    private float wait;

    public SceneObject badge = null!;

    public bool IsCardReady
    {
        get => field;
        set
        {
            // The card's clock tells this every second.
            if (field == value)
                return;
            field = value;
            Look();
        }
    }

    protected override void OnEnabled()
    {
        GameServices.Shop.OnStoreUpdate += Look;
        Look();
    }

    protected override void OnDisabled() => GameServices.Shop.OnStoreUpdate -= Look;

    protected override void OnFrame()
    {
        if ((wait -= Time.DeltaTime) <= 0)
            Look();
    }

    private void Look()
    {
        wait = SecondsBetweenLooks;
        var game = Contexts.sharedInstance.game;
        badge.SetActive(IsCardReady || IAPExtensions.FindWares(game.hasStage ? game.stage.id : null).Any(static product => product.IsFreeNow));
    }
}
