using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>The bar of the player's level counts all experience since level 1, and each level is a segment of it.</summary>
public sealed partial class CurrencyPanel
{
    /// <summary>Keeps a player who has not levelled up yet below the line of the next level.</summary>
    private const double BelowTheLine = 0.001;

    /// <summary>Experience needed in all to finish level 1, 2...</summary>
    private readonly List<int> cumulativeXp = [];

    public void OnAnyXp(PlayerEntity entity, int point)
    {
        xpBar.SetValue(GetTotalXp(), isAnimated: true);
        UpdateLevelUpState();
    }

    private void UpdateLevelUpState() => (PlayerLevelSystem.CanLevelUp() ? canLevelUp : cannotLevelUp)?.Invoke();

    /// <summary>Everything since level 1. What goes beyond the player's level waits for the level-up.</summary>
    private double GetTotalXp() => GetCumulativeXp(Player.playerLevel.value - 1) + GetCurrentXP();

    private double GetCurrentXP() =>
        Math.Min(PlayerLevelSystem.GetRequiredXpToLevelUp(Player.playerLevel.value) - BelowTheLine, Player.xp.point);

    private double GetLimit(int index) => GetCumulativeXp(index + 1);

    private int GetCumulativeXp(int level)
    {
        while (cumulativeXp.Count < level)
            cumulativeXp.Add((cumulativeXp is [.., var last] ? last : 0) + PlayerLevelSystem.GetRequiredXpToLevelUp(cumulativeXp.Count + 1));
        return level > 0 ? cumulativeXp[level - 1] : 0;
    }

    /// <summary>The bar counts limits from 0, and levels begin before the first one.</summary>
    private void XpBarOnOnLimitsChanged(int index) => levelText.Text = (index + 2).ToString(CultureInfo.InvariantCulture);

    private void XpBarOnOnValueChanged(float value, float length) =>
        xpText.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)value}/{(int)length}");
}
