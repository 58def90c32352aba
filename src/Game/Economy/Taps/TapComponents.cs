using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>What a tap and a double tap do, what they cost, and how charges run out and come back.</summary>
[Config]
public sealed class TapActionConfig : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public string? tapAction;

    [RefersTo(typeof(ActionConfig))]
    public string? doubleTapAction;

    /// <summary>Whether a window asks first. Timed chests are unlocked there.</summary>
    public bool showConfirmationPopup;

    /// <summary>For each tap. A timed chest asks it only for opening before its time.</summary>
    public int tapCost;

    [RefersTo(typeof(CurrencyConfigComponent))]
    public string? tapCostCurrency;

    /// <summary>Taps until it has to rest. 0: without end.</summary>
    public int maxTapCharge;

    /// <summary>Seconds until the next charges come back.</summary>
    public int tapChargeDuration;

    /// <summary>How many come back together.</summary>
    public int tapChargeAmount;
}

/// <summary>Command: run the tap action.</summary>
[Game]
public sealed class ExecuteTapActionComponent : IComponent
{
    public bool isDoubleTap;
}

/// <summary>Taps so far, and charges left.</summary>
[Game, Event(Self, Added)]
public sealed class TapCounterComponent : IComponent
{
    public int counter;
    public int currentTapCharge;
}

/// <summary>Seconds until charges come back.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class TapCooldownComponent : IComponent
{
    public float timer;
}

/// <summary>Command: pay for charges at once.</summary>
[Game]
public sealed class SpeedUpTapCooldownComponent : IComponent;
