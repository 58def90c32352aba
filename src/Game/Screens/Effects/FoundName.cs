namespace Quorvel.Pinegrove;

/// <summary>Names the thing that has been found, above the effect that follows it.</summary>
public sealed class FoundName : Behaviour
{
    protected override void OnEnabled()
    {
        var effects = Contexts.sharedInstance.game.GetGroup(GameMatcher.VFX).GetEntities();
        if (Array.Find(effects, effect => effect.vFX.view == Transform)?.vFX.followEntity is not { } thing
            || ConfigManager.GetConfigEntity(thing) is not { hasInfo: true } record)
            return;
        // It may still be on its way.
        Vector2 place = thing.hasMoveToPosition ? thing.moveToPosition.targetWorldPosition : thing.position.value;
        var ground = Footprint.Of(thing);
        FloatingTextManager.Instance.Create(new()
        {
            resource = "FloatingTexts/New",
            text = $"New! {record.info.name}",
            worldPosition = place + new Vector2(ground.Center.x, ground.YMax),
            size = -1,
            color = null,
            duration = 1.6f,
            layer = FloatingTextManager.FloatingTextData.Layer.World, // a chest that is about to open covers it
        });
    }
}
