using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// <summary>What belongs to the player and not to a board: levels, energy and live events. The order is behaviour.</summary>
public sealed class PlayerSystems : Feature
{
    public PlayerSystems(Contexts contexts) : base("PlayerSystems")
    {
        Add(new PlayerXpTutorialSystem(contexts));
        Add(new PlayerLevelSystem(contexts));
        Add(new EnergySystem(contexts));
        Add(new EnergyBoosterSystem(contexts));
        Add(new VIPBoostSystem(contexts));
        Add(new InGameEventSystems(contexts));
    }
}
