using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>A badge that shows how many new things wait behind its owner. Who wants to talk counts <see cref="ConversationNotificationSystem"/>.</summary>
public sealed class NotificationBadgeElement : Behaviour
{
    private readonly Subscriptions subscriptions = new();

    public string notificationId = "";
    public Label text = null!;

    /// <summary>Shown while there is anything.</summary>
    public SceneObject badgeObject = null!;

    /// <summary>Says "!" in place of the number.</summary>
    public bool isExclamationMark;

    /// <summary>A mark that follows new things of one kind by itself.</summary>
    /// <param name="counts">Shows how many there are; else only that there is something.</param>
    public static void Mark(SceneObject owner, string notificationId, bool counts = true)
    {
        var badge = Kit.Badge(owner);
        owner.Add<NotificationBadgeElement>(element =>
        {
            element.notificationId = notificationId;
            element.isExclamationMark = !counts;
            element.text = badge.Label;
            element.badgeObject = badge.Object;
        });
    }

    public void SetId(string id)
    {
        subscriptions.Clear();
        notificationId = id;
        subscriptions.Listen(id, (_, payload) => Refresh((int)payload!["value"]!));
        Refresh(0);
    }

    protected override void OnAwake() => SetId(notificationId);

    protected override void OnDestroyed() => subscriptions.Clear();

    private void Refresh(int amount)
    {
        // A badge may wake before there is a player.
        if (amount == 0 && Contexts.sharedInstance.game is { hasInGameNotification: true } game)
            amount = game.inGameNotification.notifications.GetValueOrDefault(notificationId);
        badgeObject.SetActive(amount > 0);
        text.Text = isExclamationMark ? "!" : amount.ToString(CultureInfo.InvariantCulture);
    }
}
