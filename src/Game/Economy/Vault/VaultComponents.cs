using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Gold saved up in the vault.
[Player, Event(Self, Added)]
public sealed class GoldVaultComponent : IComponent
{
    public int amount;
}

/// The vault can be bought open.
[Player, Event(Self, Added), Event(Self, Removed)]
public sealed class GoldVaultUnlockableComponent : IComponent;

/// Request: pay out the vault.
[Player]
public sealed class OpenGoldVaultComponent : IComponent;

/// End of the player's VIP time in epoch seconds.
[Player, Event(Any, Added)]
public sealed class VIPBoostComponent : IComponent
{
    public long expireDate;
}
