namespace Quorvel.Pinegrove;

/// <summary>What can be done with the selected object: which buttons it has, what they cost, and what they ask for.</summary>
public sealed partial class SelectedObjectPanel
{
    /// <summary>The object that the panel was drawn for, as long as it is selected.</summary>
    private GameEntity? DrawnEntity =>
        selectedEntityId != null && Contexts.game.GetEntityWithUniqueId(selectedEntityId) is { hasSelectedCampObject: true } entity ? entity : null;

    private void DrawButtons(GameEntity entity, ConfigEntity record)
    {
        infoButton.SceneObject.SetActive(record.hasObjectChain);
        var price = SellCampObjectSystem.GetPrice(entity);
        sellButton.SceneObject.SetActive(price != null);
        if (price is var (currency, amount))
            sellPriceText.Text = Constants.UI.SpriteTags.FormatCurrency(currency, amount);
        var isLockedChest = record.hasTimedChestConfig && !entity.isUnlockedChest;
        DrawChest(entity, record, isLockedChest);
        DrawBubble(entity, isLockedChest);
        speedUpButton.Show(entity);
        splitObjectButton.Show(entity);
    }

    private void HideButtons()
    {
        bubble.Clear();
        splitObjectButton.Hide();
        speedUpButton.Hide();
        foreach (var button in (Button[])[infoButton, sellButton, unlockButton, unlockChestButton, fastForwardButton])
            button.SceneObject.SetActive(false);
        duplicateObjectTimeContainer.SetActive(false);
    }

    private void DrawChest(GameEntity entity, ConfigEntity record, bool isLocked)
    {
        unlockChestButton.SceneObject.SetActive(isLocked && !entity.hasChestTimer);
        fastForwardButton.SceneObject.SetActive(isLocked && entity.hasChestTimer);
        if (!isLocked)
            return;
        if (entity.hasChestTimer)
        {
            descriptionText.Text = "Unlocking...";
            fastForwardText.Text = $"Fast Forward\n{Constants.UI.SpriteTags.FormatCurrency(record.tapActionConfig.tapCostCurrency!, record.tapActionConfig.tapCost)}";
        }
        else
        {
            unlockChestText.Text = $"UNLOCK\n{UIUtils.FormatTime(record.timedChestConfig.unlockTime)}";
        }
    }

    private void DrawBubble(GameEntity entity, bool isLockedChest)
    {
        bubble.Clear();
        unlockButton.SceneObject.SetActive(entity.hasDuplicateObject && !isLockedChest);
        duplicateObjectTimeContainer.SetActive(entity.hasDuplicateObject);
        if (!entity.hasDuplicateObject)
            return;
        unlockText.Text = $"Unlock {Constants.UI.SpriteTags.FormatCurrency(entity.GetDupeUnlockCurrency(), entity.GetDupeUnlockCost())}";
        bubble.Add(() => entity.AddDuplicateObjectListener(this), () => entity.RemoveListeners(this));
        ShowRemainingTime(entity.duplicateObject.remainingTime);
    }

    private void ShowRemainingTime(float seconds) =>
        duplicateObjectTime.Text = UIUtils.FormatTimee(UIUtils.ToSpan(seconds), UIUtils.TimeFlags.Seconds);

    private void OnInfoButtonClicked()
    {
        if (Contexts.game.selectedCampObjectEntity is { } selected)
            ChainInfoPopup.Show(ConfigManager.GetConfigEntity(selected)!.objectChain.id);
        SendEvent("info");
    }

    private void OnSellButtonClicked()
    {
        if (Contexts.game.selectedCampObjectEntity is { } selected && SellCampObjectSystem.GetPrice(selected) != null)
            selected.isSellObject = true;
        SendEvent("sell");
    }

    private void OnUnlockButtonClicked()
    {
        if (Contexts.game.selectedCampObjectEntity is { hasDuplicateObject: true } selected
            && GameServices.Wallet.CanPayOrShop(selected.GetDupeUnlockCurrency(), selected.GetDupeUnlockCost()))
        {
            selected.isOpenDuplicateObject = true;
        }
        SendEvent("unlock");
    }

    private void OnUnlockChestClicked()
    {
        if (DrawnEntity is { } chest)
            chest.isUnlockChestCmd = true;
        SendEvent("unlock_chest");
    }

    private void OnFastForwardClicked()
    {
        if (DrawnEntity is { } chest)
            chest.isFastForwardChestCmd = true;
        SendEvent("fast_forward");
    }

    private static void SendEvent(string type) => AnalyticsUtils.SendUIEvent(type, nameof(SelectedObjectPanel));
}
