/*
 * Builds a leaderboard's id from the event id and the currency's C# enum name in lower case: a
 * member named Gold ends in "_gold".
 */
namespace Proto;

public sealed partial class SpecialEvents
{
    public static partial class Types
    {
        public sealed partial class Event
        {
            public static partial class Types
            {
                public sealed partial class EventCurrencyLeaderboard
                {
                    public string GetLeaderBoardId(string eventId) =>
                        $"{eventId}:event_currency_type_{CurrencyType.ToString().ToLowerInvariant()}";
                }
            }
        }
    }
}
