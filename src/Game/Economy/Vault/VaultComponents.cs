using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Gold saved up in the vault.</summary>
[Player, Event(Self, Added)]
public sealed class GoldVaultComponent : IComponent
{
    public int amount;
}

/// <summary>The vault can be bought open.</summary>
[Player, Event(Self, Added), Event(Self, Removed)]
public sealed class GoldVaultUnlockableComponent : IComponent;

/// <summary>Request: pay out the vault.</summary>
[Player]
public sealed class OpenGoldVaultComponent : IComponent;

/// <summary>End of the player's VIP time in epoch seconds.</summary>
[Player, Event(Any, Added)]
public sealed class VIPBoostComponent : IComponent
{
    public long expireDate;
}
