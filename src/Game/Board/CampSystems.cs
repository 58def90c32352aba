namespace Quorvel.Pinegrove;

/// <summary>Everything that happens to objects on a board, once a frame. The order is behaviour: a drop is decided, tested for a merge, made room for and placed in one frame.</summary>
public sealed class CampSystems : Feature
{
    public CampSystems(Contexts contexts, UIManager screens) : base("CampSystems")
    {
        Add(new MoveToGridSystem(contexts));
        Add(new HighlightObjectsSystem(contexts));
        Add(new PossibleGridPositionSystem(contexts));
        Add(new HighlightGridMergeableSystem(contexts));
        Add(new HighlightOffGridMergeableSystem(contexts));
        Add(new HighlightGridSwapSystem(contexts));
        Add(new ChainMergeSystem(contexts));
        Add(new DragAndSellSystem(contexts));
        Add(new DragAndAddToObjectStorageSystem(contexts));
        Add(new CompleteGridDraggingSystem(contexts));
        Add(new DetectGridMergeSystem(contexts));
        Add(new DetectOffGridMergeSystem(contexts));
        Add(new InitiateMergeSystem(contexts));
        Add(new SwapSystem(contexts));
        Add(new ProcessMergeSystem(contexts));
        Add(new CompleteMergeSystem(contexts));
        Add(new MergeActionSystem(contexts));
        Add(new GridPlacementSystem(contexts));
        Add(new EmptyTileSystem(contexts));
        Add(new SellCampObjectSystem(contexts));
        Add(new RemoveObjectFromStorageSystem(contexts));
        Add(new BuyObjectStorageSlotSystem(contexts));
        Add(new PlaceIncomingItemSystem(contexts));
        Add(new UnlockFogTilesSystem(contexts));
        Add(new AutoClearFogSystem(contexts, screens));
        Add(new RemoveConfirmFogClearSystem(contexts));
        Add(new ClearFogSystem(contexts));
        Add(new DeadObjectSystem(contexts));
        Add(new SplitObjectSystem(contexts));
        Add(new ActionSystems(contexts));
        Add(new ChestTrackerSystem(contexts));
        Add(new NewDiscoverySystem(contexts));
        Add(new TileObjectGenerationSystem(contexts));
        Add(new StartGeneratorSystem(contexts));
        Add(new GeneratorSystem(contexts));
        Add(new TapGeneratorSystem(contexts));
        Add(new MergeGeneratorSystem(contexts));
        Add(new CollectGeneratorSystem(contexts));
        Add(new FillGeneratorSystem(contexts));
        Add(new FinishGeneratorSystem(contexts));
        Add(new RetryGeneratorCollectionOnTileChangeSystem(contexts));
        Add(new ConversationNotificationSystem(contexts));
        Add(new InGameNotificationEventDispatcherSystem(contexts));
        Add(new StartUnlockChestSystem(contexts, screens));
        Add(new FastForwardChestSystem(contexts));
        Add(new UnlockChestSystem(contexts));
        Add(new FocusSystem(contexts, screens));
        Add(new HintSystem(contexts));
        Add(new CampDropCleanupSystem(contexts));
        Add(new GlobalGeneratorSystem(contexts));
        Add(new TapGlobalGeneratorSystem(contexts));
        Add(new MergeHintSystem(contexts));
        Add(new EnergyHintSystem(contexts));
        Add(new ConfirmSellingSystem(contexts));
        Add(new UndoSellingSystem(contexts));
        Add(new ObjectInteractabilitySystem(contexts));
        Add(new DoubleTapDupeSystem(contexts, screens));
        Add(new CreateDuplicateObjectSystem(contexts));
        Add(new ExpireDuplicateObjectSystem(contexts));
        Add(new OpenDuplicateObjectSystem(contexts));
        Add(new TapCooldownContextUISystem(contexts));
        Add(new AssignContextUISystem(contexts));
        Add(new SpeedUpTapCooldownSystem(contexts));
        Add(new TimedChestContextUISystem(contexts));
        Add(new DuplicateObjectContextUISystem(contexts));
        Add(new ShopPurchaseSystem(contexts));
    }
}
