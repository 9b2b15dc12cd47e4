/*
 * Wraps one notification in a record that compares by it.
 */
namespace Brightoak.Notification;

public sealed record PendingNotification(IGameNotification Notification);
