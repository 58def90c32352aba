using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Console commands that ask a feature for what it can do anyway.</summary>
public static class FeatureTerminalCommands
{
    /// <summary>Whether anything grows on empty tiles.</summary>
    [TerminalProperty("generation")]
    public static bool GenerationState
    {
        get => TileObjectGenerationSystem.GenerationState;
        set => TileObjectGenerationSystem.GenerationState = value;
    }

    /// <summary>The view follows the finger softly instead of sticking to it.</summary>
    [TerminalProperty("camera_interp")]
    public static bool CameraInterpolation
    {
        get => CameraDraggingSystem.CameraInterpolation;
        set => CameraDraggingSystem.CameraInterpolation = value;
    }

    [TerminalCommand("change_stage")]
    public static void ChangeStage(string id) => StageGameStateSystem.ChangeStage(id);

    [TerminalCommandAutoComplete("change_stage", "id")]
    public static List<string> StageAutoComplete(string text) => StageGameStateSystem.StageAutoComplete(text);

    [TerminalCommand("unlock_next_fog")]
    public static void UnlockNextFog() => UnlockFogActionSystem.UnlockNextFog();

    [TerminalCommand("max_fps")]
    public static void SetTargetFrameRate(int fps) => Init.SetTargetFrameRate(fps);

    [TerminalCommand("execute_action")]
    public static void ExecuteAction(string actionId) => ActionSystems.ExecuteActionCommand(actionId);

    [TerminalCommand("add_xp")]
    public static void AddXp(int xp) => PlayerLevelSystem.AddXp(xp);

    [TerminalCommand("create_conversation")]
    public static QuestEntity CreateConversation(string id) => CreateConversationSystem.CreateConversation(id);

    [TerminalCommand("complete_conversation")]
    public static void CompleteConversation(string id) => CreateConversationSystem.CompleteConversation(id);

    [TerminalCommand("load_dialogue")]
    public static void LoadDialogue(string dialogueId) => DialoguePopup.LoadDialogue(dialogueId);

    [TerminalCommand("reward_test")]
    public static void TestReward() => ConversationRewardPopup.Test();

    [TerminalCommand("complete_daily_bonus_timer")]
    public static void CompleteDailyBonusTimer() => DailyBonusTimeSystem.CompleteDailyBonusTimer();

    [TerminalCommand("create_dup")]
    public static void CreateDup(string objectId, string currency) => OpenDuplicateObjectSystem.CreateDup(objectId, currency);

    [TerminalCommand("add_to_gold_vault")]
    public static void AddToGoldVault(int amount) => AddToGoldVaultActionSystem.AddToGoldVault(amount);

    [TerminalCommand("tutorial_events")]
    public static void PrintTutorialEvents() => TutorialEventDispatcher.PrintEvents();

    [TerminalCommand("show_generic_popup")]
    public static void ShowGenericPopup(string title, string description, string buttonText) =>
        GenericPopup.ShowGenericPopup(title, description, buttonText);

    [TerminalCommand("print_preview_cache")]
    public static void PrintPreviewCache() => ObjectPreviewer.PrintPreviewCache();

    [TerminalCommand("screen_ui")]
    public static void ScreenUIActive(bool isActive) => UIManager.ScreenUIActive(isActive);

    [TerminalCommand("world_ui")]
    public static void WorldUIActive(bool isActive) => UIManager.WorldUIActive(isActive);

    [TerminalCommand("has_active_popup")]
    public static void PrintHasActivePopup() => UIManager.CMD_HasActivePopup();
}
