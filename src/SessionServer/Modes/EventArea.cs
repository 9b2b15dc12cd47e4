/*
 * Resolves a game mode context into one event area and the player's record in it, or refuses.
 * Battles call Open at the start, which checks the mode and the time windows, and Resume at the
 * end, which searches the events of the starting time and checks no window. PostScore then sends
 * the result to the area's leaderboard.
 */
using AreaScheduler = Proto.SpecialEvents.Types.AreaScheduler;

namespace Brightoak.Server;

/// <summary>One area of a special event, with a player's progress in it.</summary>
internal sealed class EventArea
{
    private readonly PlayerRecord _player;
    private readonly SpecialEvent _run;
    private readonly AreaScheduler _area;

    /// <summary>
    /// Every failed lookup throws the same error, chosen by the caller: not unlocked at the start,
    /// no running match at the end.
    /// </summary>
    private EventArea(PlayerRecord player, SpecialEvents events, GameModeContext? context, Error otherwise)
    {
        var place = context?.SpecialEventParams ?? throw new Refusal(otherwise);
        _player = player;
        _run = events.Events.FirstOrDefault(run => run.Id == place.EventId) ?? throw new Refusal(otherwise);
        // An area without game play counts as not found, so Play can be read without a null check.
        _area =
            _run.AreaScheduler.FirstOrDefault(area => area.Id == place.AreaId && area.GamePlay is not null) ?? throw new Refusal(otherwise);
        Record = player.Rules.GetEventAreaProgress(_run.Id, _area.Id) ?? throw new Refusal(otherwise);
        // Built from the ids that were found, so only these reach the cookie and later Resume.
        Context = new()
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = _run.Id, AreaId = _area.Id },
        };
    }

    public GameModeContext Context { get; }

    public SpecialEventProgress.Types.AreaProgress Record { get; }

    public SpecialEventRecord EventRecord => _player.Rules.GetEventProgress(_run.Id)!;

    public GameModeGamePlay Play => _area.GamePlay;

    /// <summary>For the start of a battle: the area must be open now, and of one of the modes.</summary>
    public static EventArea Open(PlayerRecord player, GameModeContext? context, params GameModeType[] modes)
    {
        var area = new EventArea(player, player.Realm.Events, context, Error.NotUnlocked);
        // An area without a time window of its own is open as long as its event is, since null
        // differs from false.
        Refusal.Unless(
            modes.Contains(area.Play.GameMode)
                && area._run.TimeValidity.IsInRange(player.Now)
                && area._area.TimeValidity?.IsInRange(player.Now) != false,
            Error.NotUnlocked
        );
        return area;
    }

    /// <summary>For the end of a battle, which may come after the event's own.</summary>
    public static EventArea Resume(PlayerRecord player, GameModeContext context, long started) =>
        new(player, player.Realm.Content.Events(started), context, Error.NoRunningMatch);

    /// <summary>
    /// Whether anything is posted depends on the payout id that the rules give for the area.
    /// </summary>
    public void PostScore(long score)
    {
        if (_player.Rules.GetLeaderBoardPayoutId(_area) is not "" and var payout)
            Leaderboards.Post(_player, Boards.OfEventArea(_run, _area, payout), score);
    }
}
