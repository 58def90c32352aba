using Quorvel.Framework;
using SavedStage = Quorvel.Pinegrove.DataService.SaveData_Map;

namespace Quorvel.Pinegrove;

/// <summary>Play on a board, be it the home camp or the stage of a live event: loads the stage, shows it, saves it and clears it away.</summary>
public sealed partial class StageGameStateSystem(Contexts contexts, UIManager screens) : GameStateSystem(contexts)
{
    private const string DefaultScene = "Camp";

    /// <summary>Stages with these panels show coins and gems only.</summary>
    private const string LevelPanels = "stage_level";

    private readonly Contexts contexts = contexts;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly QuestContext questContext = contexts.quest;
    private readonly ActionContext actionContext = contexts.action;

    private readonly StageBuilder builder = new(contexts, GameServices.Entity);
    private readonly StageQuests quests = new(contexts);
    private readonly GameEventNews eventNews = new(contexts, screens);

    /// <summary>Rewards put on the board while the stage is entered. They drop when the player sees it.</summary>
    private readonly List<GameEntity> droppedEntities = [];
    private SceneObject? backgroundScene;
    private string? currentUiGroupId;

    public override GameState State => GameState.Stage;

    /// <summary>Asks for another stage, if there is one of that name.</summary>
    public static void ChangeStage(string id)
    {
        if (ConfigManager.TryGetConfigEntity(id, out var stage) && stage.hasStageConfig)
            Contexts.sharedInstance.game.LoadStageState(id, 0.2f);
    }

    /// <summary>The stages whose id contains the text.</summary>
    public static List<string> StageAutoComplete(string text) =>
        [.. ConfigManager.GetConfigEntities(ConfigMatcher.StageConfig).Select(static record => record.id.value).Where(id => id.Contains(text))];

    /// <summary>Lets the board live through the time since its last save.</summary>
    public static void AddOfflineTime() => GameServices.TimeAway.AddToBoard();

    /// <summary>Counts the session's events from now on.</summary>
    public static void ResetCampSession()
    {
        if (Contexts.sharedInstance.game.campSessionEntity is { } session)
            session.ReplaceCampSession(NewSession());
    }

    protected override void Initialized() => Landscape.Register();

    protected override void OnEntering()
    {
        var stageId = GetParameter<string>(StateExtensions.StageId)!;
        try
        {
            BuildStage(stageId);
        }
        catch (Exception error)
        {
            // The request rests for ever behind the message. Half a stage is never saved, so nothing is lost.
            gameContext.changeGameStateEntity!.ReplaceGameStateTransition(0, float.PositiveInfinity);
            ErrorReporting.RecordException(error);
            var source = ConfigManager.GetConfigEntity(stageId) is { hasStageConfig: true } config ? $" from its map \"{config.stageConfig.mapFile}\"" : "";
            StartErrorScreen.Show($"The stage \"{stageId}\" cannot be built{source}:\n{error.Message}");
        }
    }

    private void BuildStage(string stageId)
    {
        if (ConfigManager.GetConfigEntity(stageId) is not { hasStageConfig: true } config)
            throw new InvalidDataException($"No record describes the stage \"{stageId}\"");
        backgroundScene = FindScene(config.stageConfig.backgroundScene ?? DefaultScene)?.Instantiate();
        var dropPoint = LoadStage(stageId, config.stageConfig);
        playerContext.playerDataEntity!.IncreaseStagePlayCount(stageId);
        if (gameContext.IsInCamp)
            SpawnRewards(dropPoint);
        gameContext.SetCampSession(NewSession());
        SkippedConversationsFix.CheckMissingOgens();
    }

    private Vector2 LoadStage(string stageId, StageConfigComponent config)
    {
        var record = GameServices.Data.GetStageData(stageId);
        GameServices.Data.KeepUnknownObjects(record?.objects);
        var dropPoint = builder.Build(stageId, config, record);
        InitializeCamera(config);
        quests.LoadStageQuests(config, record);
        LoadGlobalGenerator(record);
        LoadShopOffers(record);
        GameServices.TimeAway.AddToNewBoard();
        return dropPoint;
    }

    private void InitializeCamera(StageConfigComponent config)
    {
        var camera = gameContext.cameraEntity!;
        var (centre, half) = (config.cameraCenter, config.cameraSize / 2);
        camera.ReplaceCameraBounds(centre.x, centre.y, -half.x, -half.y, half.x, half.y, Constants.Game.ZOOM, Constants.Game.ZOOM);
        camera.SetZoom(Constants.Game.ZOOM);
        camera.ReplaceCameraPosition(new Vector3(centre.x, centre.y, 0), false);
    }

    private void LoadGlobalGenerator(SavedStage? record)
    {
        var generator = record?.globalGenerator is { } saved ? gameContext.DeserializeEntity(saved, skipBroken: true) : gameContext.CreateEntity();
        if (!generator.hasGlobalGenerator)
            generator.AddGlobalGenerator(0, false, false);
    }

    private void LoadShopOffers(SavedStage? record)
    {
        if (record?.shopObjectOffers is not { } saved)
            return;
        // There may be only one at a time.
        RemoveOfferOfPlayer();
        playerContext.DeserializeEntity(saved, skipBroken: true);
    }

    private static CampSessionComponent.Data NewSession() => new() { startTime = (float)Time.Now };

    private static Template? FindScene(string name)
    {
        if (Templates.Load("Scenes/" + name) is { } scene)
            return scene;
        ErrorReporting.RecordException("Missing map", $"There is no map \"{name}\" to draw the country from");
        return Templates.Load("Scenes/" + DefaultScene);
    }

    protected override void OnEntered()
    {
        var stageId = gameContext.stage.id;
        quests.FinishDeliveries();
        // It leaves the file with the next save, which holds what the update has brought.
        GameServices.Data.DB.Delete(DataService.UPDATED_FROM, flush: false);
        currentUiGroupId = ConfigManager.GetConfigEntity(stageId)!.stageConfig.uiPanelGroup;
        var currencies = currentUiGroupId == LevelPanels
            ? new CurrencyPanelProperties { currencies = CurrencyPanel.Currency.GEM | CurrencyPanel.Currency.GOLD, shopEnabled = false }
            : new CurrencyPanelProperties();
        UIPanelGroupObject.Instance.ShowPanelGroup(currentUiGroupId, new Dictionary<string, PanelProperties> { [UIIDs.Panels.CURRENCY] = currencies });
        foreach (var entity in droppedEntities)
            entity.isCampDrop = true;
        droppedEntities.Clear();
        AppServices.Audio.PlayMusic(Constants.Audio.Clip.CAMP_BACKGROUND, Constants.Audio.Clip.CAMP_BACKGROUND_VOLUME, 1);
        if (gameContext.IsInCamp)
        {
            PlayerLevelSystem.GivePostponedLevelUpRewards();
            eventNews.TellAtHome();
        }
        eventNews.TellAtEvent(stageId, quests.IsAllTold);
        PendingPurchasesExtensions.ExecutePendingPurchases(contexts, stageId);
    }

    /// <summary>Stage and player are saved as one, before anything is cleared: neither can know of a land that the other does not.</summary>
    protected override void OnExiting()
    {
        GameServices.Data.SaveAll(aside: true);
        var camera = gameContext.cameraEntity!;
        if (camera.hasCameraTarget)
            camera.RemoveCameraTarget();
        backgroundScene?.Destroy();
        backgroundScene = null;

        // What the finger still holds would look for its board.
        gameContext.pickUpEntity?.isPickUp = false;
        // The board goes with all that stands on it, at the end of the frame: what the save has just brought still gets its picture.
        foreach (var entity in gameContext.GetGroup(GameMatcher.AnyOf(
            GameMatcher.GridElement, GameMatcher.CampObject, GameMatcher.LockedLand, GameMatcher.StageGrid)).GetEntities())
            entity.isDestroyed = true;
        gameContext.globalGeneratorEntity?.Destroy();
        if (camera.hasCameraBounds)
            camera.RemoveCameraBounds();
        ClearStageQuests();
        gameContext.campSessionEntity?.Destroy();
        gameContext.stageEntity?.Destroy();
        ForgetOffersAndConversations();
        actionContext.DestroyAllEntities();

        screens.ClearPanelHistory();
        screens.PopupQueue.Clear();
        screens.HideAllPopups();
        UIPanelGroupObject.Instance.HidePanelGroup(currentUiGroupId);
        currentUiGroupId = null;
    }

    /// <summary>Each stage has its own. Saved games may hold them with the player, who stays.</summary>
    private void ForgetOffersAndConversations()
    {
        RemoveOfferOfPlayer();
        if (playerContext.playerDataEntity is { hasCompletedConversations: true } player)
            player.RemoveCompletedConversations();
        playerContext.shopObjectOfferEntity?.Destroy();
        playerContext.completedConversationsEntity?.Destroy();
    }

    /// <summary>Old saves kept it there.</summary>
    private void RemoveOfferOfPlayer()
    {
        var player = playerContext.playerDataEntity!;
        if (player.hasShopObjectOffer)
            player.RemoveShopObjectOffer();
        if (player.hasShopObjectOfferTime)
            player.RemoveShopObjectOfferTime();
    }

    /// <summary>Requests go as well, or they would be carried out on the next stage.</summary>
    private void ClearStageQuests()
    {
        foreach (var entity in questContext.GetGroup(QuestMatcher.AnyOf(
            QuestMatcher.Quest, QuestMatcher.Conversation, QuestMatcher.CreateQuestCmd, QuestMatcher.CreateConversation, QuestMatcher.GenerateOrder)).GetEntities())
            entity.Destroy();
    }

    /// <summary>Puts waiting rewards on the board. Before the tutorial's first loot was opened, that has its own place.</summary>
    private void SpawnRewards(Vector2 dropPoint)
    {
        droppedEntities.Clear();
        if (!gameContext.hasCampRewards)
            return;
        var (reward, rewards) = (gameContext.campRewards.reward, gameContext.campRewards.rewards);
        if (reward != null)
        {
            var tutorial = GameServices.Tutorial;
            if (tutorial.IsTutorialLootOpened())
            {
                Drop(reward);
            }
            else
            {
                tutorial.ClearTutorialLootPositions();
                AddDropped(GameServices.Entity.CreateCampObject(reward, tutorial.GetTutorialLootPosition(), isDead: false));
            }
        }
        foreach (var (id, count) in (rewards ?? []).SelectMany(static entry => entry.objects))
        {
            for (var i = 0; i < count; i++)
                Drop(id);
        }
        gameContext.RemoveCampRewards();

        void Drop(string id) => AddDropped(GameServices.Entity.CreateCampObject(id, dropPoint, isDead: false, spawnInIncomingItems: false));

        void AddDropped(GameEntity? entity)
        {
            if (entity != null)
                droppedEntities.Add(entity);
        }
    }
}
