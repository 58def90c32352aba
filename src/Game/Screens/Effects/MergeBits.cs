namespace Quorvel.Pinegrove;

/// <summary>Fits the effect of a merge to the new object: its size, its worth, and the bits of what it is made of.</summary>
public sealed class MergeBits : Behaviour
{
    public ParticleEmitter bits = null!;

    /// <summary>For the top of a chain. What stands lower gets fewer, and a smaller flash.</summary>
    private const int MostBits = 20;

    private static readonly string[] Anything = ["leaf-bit", "star-bit"];

    /// <summary>Pictures by chain.</summary>
    private static readonly Dictionary<string, string[]> BitsOf = new()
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
        var made = Contexts.sharedInstance.game.Board?.FindObject(Transform.Position);
        var record = made != null && ConfigManager.GetConfigEntity(made) is { hasObjectChain: true } config ? config : null;
        var worth = record == null ? 0 : GetRank(record);
        bits.Burst = (int)(MostBits * (0.2f + 0.8f * worth));
        bits.Sprites = BitsOf.GetValueOrDefault(record?.objectChain.id ?? "", Anything).Select(Kit.UiSprite).ToArray();
        if (made == null)
            return;
        var ground = Footprint.Of(made);
        Transform.Position += (Vector3)ground.Center;
        Transform.LocalScale *= ground.Height / EntityService.TileSize * (0.8f + 0.6f * worth);
    }

    /// <summary>How far up its chain the object stands, with 1 at the top.</summary>
    private static float GetRank(ConfigEntity record) => (float)record.objectChain.level
        / record.Context.GetEntitiesWithObjectChain(record.objectChain.id).Max(static other => other.objectChain.level);
}
