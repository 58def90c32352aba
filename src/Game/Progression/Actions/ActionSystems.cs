namespace Quorvel.Pinegrove;

/// <summary>Taps become actions, and each kind of action is carried out by its system. The order is behaviour.</summary>
public sealed class ActionSystems : Feature
{
    public ActionSystems(Contexts contexts) : base("ActionSystems")
    {
        GameServices.Data.SettleBeforeSaving(Settle);

        Add(new TapActionSystem(contexts));
        Add(new DoubleTapActionSystem(contexts));
        Add(new TapCooldownSystem(contexts));
        Add(new TapExecuteActionSystem(contexts));
        Add(new ActionSequenceSystem(contexts));
        Add(new ExecuteActionsActionSystem(contexts));
        Add(new ExecuteRandomActionActionSystem(contexts));
        Add(new SpawnObjectsActionSystem(contexts));
        Add(new AddEnergyBoosterActionSystem(contexts));
        Add(new AddCurrencyActionSystem(contexts));
        Add(new AddEventPointActionSystem(contexts));
        Add(new IncreaseEnergyLimitActionSystem(contexts));
        Add(new AddToGoldVaultActionSystem(contexts));
        Add(new AddXpActionSystem(contexts));
        Add(new FloatingTextActionSystem(contexts));
        Add(new PlaySoundActionSystem(contexts));
        Add(new PlayVFXActionSystem(contexts));
        Add(new UnlockFogActionSystem(contexts));
        Add(new CreateQuestActionSystem(contexts));
        Add(new DestroySelfActionSystem(contexts));
        Add(new ActionDestroySystem(contexts));
    }

    public static void ExecuteActionCommand(string actionId) => Contexts.sharedInstance.action.ExecuteAction(
        actionId, new() { activatePosition = WorldCamera.Main!.ScreenToWorld(Input.Pointer), source = "cheat" });

    /// <summary>What a reward was given for is gone at once, while the reward may wait for the next frame. No save may fall between.</summary>
    private bool Settle() => Systems.OfType<ReactiveSystem<ActionEntity>>().Count(static system => system.TryExecute()) > 0;
}
