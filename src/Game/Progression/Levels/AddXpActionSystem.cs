namespace Quorvel.Pinegrove;

/// <summary>Gives experience, once the player has levels.</summary>
public sealed class AddXpActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.AddXp;

    protected override bool OnExecute(ActionEntity entity)
    {
        if (!FeatureLock.Get(FeatureLock.Feature.PlayerLevel).IsUnlocked)
            return true;
        var amount = entity.addXp.amount;
        var player = playerContext.playerDataEntity!;
        player.ReplaceXp(player.xp.point + amount);
        AnalyticsUtils.SendLevelProgressEvent(amount);

        var info = entity.hasActionInfo ? entity.actionInfo.info : default;
        var position = info.activatePosition;
        FloatingImageManager.Instance?.FlyWorld(
            "xp", "xp", position, Math.Min(amount, FloatingImageManager.MostIcons), scaleDown: true, metadata: info.source == ActionSource.Merge ? FlyingIcon.Rise : null);
        if (amount > 0)
        {
            FloatingTextManager.Instance.Create(new()
            {
                text = UIUtils.SignedNumber(amount),
                worldPosition = position + RandomUtils.InsideUnitCircle() * 0.5f,
                duration = 1,
                layer = FloatingTextManager.FloatingTextData.Layer.World,
                color = Constants.UI.FLOATING_TEXT_COLOR,
            });
        }
        return true;
    }
}
