/*
 * Finds the player's stored progress in events and mini events and joins it with their
 * definitions. Lookups go from event to area to game mode, and a null at one step carries through
 * to the result. In wave challenges the highest wave reached gives the current floor, which in
 * turn selects the energy cost. Clan progress against a mega boss is kept apart, in State, under
 * an id composed of event, area and boss. For mini events, the category of the progress record
 * decides where the definition is looked up.
 */
using Proto.LiveOps;
using static Proto.Player.Progress.SpecialEventProgress.Types;

namespace Brightoak.Rules;

// The player's progress in special events, their modes, and mini events.
public partial class PlayerRules
{
    /// <summary>
    /// Several events can share one origin id, hence a list. It is empty, not null, when there is
    /// no event progress.
    /// </summary>
    public List<SpecialEvent> GetOriginIdEventProgress(string originId) =>
        [.. Progress.SpecialEvent?.Events.Where(item => item.OriginId == originId) ?? []];

    public SpecialEvent? GetEventProgress(string eventId) => Progress.SpecialEvent?.Events.FindBy(static item => item.Id, eventId);

    /// <summary>
    /// Null covers both an event without progress and an area not found in it.
    /// </summary>
    public AreaProgress? GetEventAreaProgress(string eventId, uint areaId) =>
        GetEventProgress(eventId)?.AreaProgress.FindBy(static area => area.Id, areaId);

    public WaveChallengeProgress? GetWaveChallengeProgress(string eventId, uint areaId) =>
        GetEventAreaProgress(eventId, areaId)?.WaveChallenge;

    public MegaBossProgress? GetMegaBossProgress(string eventId, uint areaId) => GetEventAreaProgress(eventId, areaId)?.MegaBoss;

    public BotBattleProgress? GetBotBattleProgress(string eventId, uint areaId) => GetEventAreaProgress(eventId, areaId)?.BotBattle;

    /// <summary>Floors count from 0.</summary>
    public int GetWaveChallengeCurrentFloor(string eventId, int areaId)
    {
        // A missing event, area or mode ends up as 0 here, the same as an unset value, and is
        // caught before the division.
        var wavesPerFloor = GetEventAreaSchedulerByAreaId(eventId, areaId)?.GamePlay?.WaveChallengeMode?.WavesPerFloor ?? 0;
        // Whole floors only: with 5 waves per floor, a highest wave of 12 gives floor 2, and no
        // progress gives floor 0.
        return wavesPerFloor == 0 ? 0 : (GetWaveChallengeProgress(eventId, (uint)areaId)?.HighestReachedWave ?? 0) / wavesPerFloor;
    }

    /// <summary>Returns the cost of the current floor, or -1 if the area is no wave challenge.</summary>
    public int GetWaveChallengeEnergyCost(string eventId, int areaId)
    {
        // Both the mode type and its settings must be present; settings left on an area of another
        // type are not used.
        if (
            GetEventAreaSchedulerByAreaId(eventId, areaId)?.GamePlay
            is not { GameMode: GameModeType.WaveChallenge, WaveChallengeMode: { } mode }
        )
            return -1;
        // Floors count from 0, so the floor serves directly as the index. An empty list is handled
        // first, so that the gap goes through Missing.
        return mode.EnergyCost.Count == 0
            ? Missing($"No energy cost defined for area {areaId} of event {eventId}", -1)
            : mode.EnergyCost.Clamped(GetWaveChallengeCurrentFloor(eventId, areaId), -1);
    }

    /// <summary>Returns the boss id under which a clan's progress in one event area is stored.</summary>
    public string CreateClanMegaBossPrefix(GameModeContext context, string megaBossId) =>
        $"{context.SpecialEventParams?.EventId}:{context.SpecialEventParams?.AreaId}_{megaBossId}";

    /// <summary>
    /// The context must name the same event and area under which the progress was stored. Event
    /// "spring", area 3 and boss "ogre" are looked up as "spring:3_ogre".
    /// </summary>
    public MegaBossProgress? GetClanMegaBossProgress(GameModeContext context, string megaBossId) =>
        State.ClanMegaBossProgress.FindBy(static boss => boss.BossId, CreateClanMegaBossPrefix(context, megaBossId));

    public MegaBossEvent? GetMegaBossEvent(string bossId) => Config.MegaBosses.MegaBossEvents.FindBy(static boss => boss.Id, bossId);

    public BotBattleEvent? GetBotBattleEvent(string botBattleId) =>
        Config.BotBattles.BotBattleEvents.FindBy(static battle => battle.Id, botBattleId);

    public MiniEventProgress? GetMiniEventProgressById(string id) => Progress.MiniEvent.FindBy(static item => item.MiniEventId, id);

    /// <summary>
    /// Records with the Invalid category are looked up among the season's mini events, though
    /// GetMiniEventModifiers skips them. New player events are found inside the bonuses, where a
    /// bonus without a mini event is passed over. Other categories give null.
    /// </summary>
    public MiniEvents.Types.MiniEvent? GetMiniEventsFromProgress(MiniEventProgress meProgress) =>
        meProgress.Category switch
        {
            MiniEventCategory.Invalid or MiniEventCategory.Season => Config.Season.MiniEvents.MiniEvents_.FindBy(
                static item => item.Id,
                meProgress.MiniEventId
            ),
            MiniEventCategory.NewPlayer => Bonuses.FindBy(static bonus => bonus.MiniEvent?.Id, meProgress.MiniEventId)?.MiniEvent,
            _ => null,
        };

    /// <summary>Returns what the player's mini events give, each for as long as its event runs.</summary>
    public IEnumerable<Modifier> GetMiniEventModifiers() =>
        from record in Progress.MiniEvent
        where record.Category != MiniEventCategory.Invalid
        from modifier in GetMiniEventsFromProgress(record)?.Modifiers ?? []
        select new Modifier(modifier) { ExpireAt = record.TimeValidity.To.Seconds };

    /// <summary>True if the progress holds a mini event that is not running, or lacks one that is.</summary>
    public bool CheckPendingMiniEvent() =>
        Progress.MiniEvent.Any(item => item.TimeValidity is not null && !item.TimeValidity.Holds(Now))
        || Config.Season.MiniEvents.MiniEvents_.Any(item => item.TimeValidity.Holds(Now) && GetMiniEventProgressById(item.Id) is null);
}
