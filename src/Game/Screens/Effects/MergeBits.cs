namespace Quorvel.Pinegrove;

/// Lets bits of what the new object is made of fly off a merge.
public sealed class MergeBits : Behaviour
{
    private static readonly string[] Anything = ["leaf-bit", "star-bit"];

    /// Pictures by chain.
    private static readonly Dictionary<string, string[]> Bits = new()
    {
        ["Firewood"] = ["chip-bit", "leaf-bit"],
        ["Woodcutter's Stump"] = ["chip-bit", "leaf-bit"],
        ["Home"] = ["chip-bit", "star-bit"],
        ["Pier"] = ["chip-bit", "drop-bit"],
        ["Lamp Cart"] = ["chip-bit", "star-bit"],
        ["Campfire"] = ["chip-bit", "spark"],
        ["Berries"] = ["leaf-bit", "drop-bit"],
        ["Flowers"] = ["petal-bit", "leaf-bit"],
        ["Trees"] = ["leaf-bit"],
        ["Garden"] = ["leaf-bit", "petal-bit"],
        ["Fish"] = ["drop-bit"],
        ["River Finds"] = ["drop-bit", "star-bit"],
        ["Stonework"] = ["stone-bit", "leaf-bit"],
        ["Pottery"] = ["stone-bit", "chip-bit"],
        ["Potter's Wheel"] = ["stone-bit", "chip-bit"],
        ["Coins"] = ["coin-bit", "spark"],
    };

    protected override void OnEnabled()
    {
        var emitter = SceneObject.Need<ParticleEmitter>();
        emitter.Sprites = (Chain() is { } chain && Bits.TryGetValue(chain, out var bits) ? bits : Anything).Select(Kit.UiSprite).ToArray();
        emitter.Play();
    }

    private string? Chain()
    {
        var grid = Contexts.sharedInstance.game.stageGridEntity?.grid.grid;
        return grid != null && grid.Get(EntityGrid.OBJECTS, grid.Presenter.GetGridPosition(Transform.Position), out var made)
            && ConfigManager.GetConfigEntity(made) is { hasObjectChain: true } config ? config.objectChain.id : null;
    }
}
