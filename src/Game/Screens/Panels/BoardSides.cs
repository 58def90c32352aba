namespace Quorvel.Pinegrove;

/// <summary>In a wide window cards and buttons stand over the sides of the board, and no words may lie on them.</summary>
internal static class BoardSides
{
    /// <summary>A badge may hang from the corner of a button.</summary>
    private const float Gap = 28;

    /// <summary>What they leave between two sides, at a height from foot to top. All of it is measured in the layer.</summary>
    /// <param name="isLasting">Whether another card may come on the line of one before the words go.</param>
    public static (float Left, float Right) FindRoom(RectTransform layer, float left, float right, float foot, float top, bool isLasting)
    {
        var middle = (left + right) / 2;
        foreach (var thing in Screen.IsWide ? FindThings(isLasting) : [])
        {
            var (min, max) = (layer.ScreenToLocal(thing.LocalToScreen(thing.Rect.Min)), layer.ScreenToLocal(thing.LocalToScreen(thing.Rect.Max)));
            if (min.y >= top || max.y <= foot)
                continue;
            if (max.x < middle)
                left = MathF.Max(left, max.x + Gap);
            else
                right = MathF.Min(right, min.x - Gap);
        }
        return (left, right);
    }

    private static IEnumerable<RectTransform> FindThings(bool isLasting)
    {
        var screens = UIManager.Instance!.SceneObject;
        // Behind a popup nobody reads the cards.
        foreach (var card in UIManager.Instance.IsBoardCovered ? [] : screens.GetAllInChildren<FaintWhileCarrying>())
            yield return isLasting ? card.Rect : card.SceneObject.Get<UIVillagerEntry>()?.container.Rect ?? card.Rect;
        if (screens.GetInChildren<CurrencyPanel>() is { settingsButton: { SceneObject.ActiveSelf: true } settings })
            yield return settings.Rect;
        if (screens.GetInChildren<TopButtonsPanel>() is not { } buttons)
            yield break;
        yield return buttons.discordButton.Rect;
        if (buttons.goldVaultButton.SceneObject.ActiveSelf)
            yield return buttons.goldVaultButton.Rect;
    }
}
