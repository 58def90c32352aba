using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// What a tap and a double tap do, what they cost, and how charges run out and come back.
[Config]
public sealed class TapActionConfig : IComponent
{
    public string? tapAction;
    public string? doubleTapAction;
    public bool showConfirmationPopup;
    public int tapCost;
    public string? tapCostCurrency;
    public int maxTapCharge;
    public int tapChargeDuration;
    public int tapChargeAmount;
}

/// Command: run the tap action.
[Game]
public sealed class ExecuteTapActionComponent : IComponent
{
    public bool isDoubleTap;
}

/// Taps so far, and charges left.
[Game, Event(Self, Added)]
public sealed class TapCounterComponent : IComponent
{
    public int counter;
    public int currentTapCharge;
}

/// Seconds until charges come back.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class TapCooldownComponent : IComponent
{
    public float timer;
}

/// Command: pay for charges at once.
[Game]
public sealed class SpeedUpTapCooldownComponent : IComponent;
