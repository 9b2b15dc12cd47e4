/*
 * Carries the content and delivery time of one local notification between the code that fills it
 * in and the platform that schedules it.
 */
namespace Brightoak.Notification;

public interface IGameNotification
{
    int? Id { get; set; }
    string? Title { get; set; }
    string? Body { get; set; }
    string? Subtitle { get; set; }
    string? Group { get; set; }
    int? BadgeNumber { get; set; }
    DateTimeOffset? DeliveryTime { get; set; }
    bool Scheduled { get; }
    string? SmallIcon { get; set; }
    string? LargeIcon { get; set; }
    string? Data { get; set; }
}
