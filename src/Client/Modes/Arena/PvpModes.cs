using Brightoak.Rules;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Icon = Proto.ActivePvpMode.Types.Presentation.Types.Icon;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

namespace Brightoak.UI;

/// <summary>How the arena and the friendly matches present and start the active player-versus-player modes.</summary>
internal static class PvpModes
{
    private const int HalfDay = GameCalendar.Day / 2;

    /// <summary>A mode that starts at midnight keeps the left slot while one that starts at noon has the right; otherwise the list's order holds.</summary>
    public static (ActivePvpMode? Left, ActivePvpMode? Right) AssignSlots(IReadOnlyList<ActivePvpMode> modes) =>
        modes is [var first, var second, ..] && first.StartTime % GameCalendar.Day == HalfDay && second.StartTime % GameCalendar.Day == 0
            ? (second, first)
            : (modes.ElementAtOrDefault(0), modes.ElementAtOrDefault(1));

    /// <summary>Takes the modes whose time is over off the front of the list, and returns whether there were any.</summary>
    public static bool DropEnded(List<ActivePvpMode> modes, long now)
    {
        var ended = modes.TakeWhile(mode => now >= mode.StartTime + mode.Duration).Count();
        modes.RemoveRange(0, ended);
        return ended > 0;
    }

    /// <summary>The mode that gives a slot its name and its explanation. The battle itself follows the slot's own game mode.</summary>
    public static GameModeType GetGameModeFromPvPMode(ActivePvpMode mode) =>
        mode.Presentation?.Icon switch
        {
            Icon.CastleConquest1 => GameModeType.CastleConquest,
            Icon.Race1 => GameModeType.RaceMode,
            _ => GameModeType.Basic2V2,
        };

    public static void StartFlow(ActivePvpMode mode, MatchType matchType)
    {
        if (mode.GameMode == GameModeType.DeprecatedDevSingleLevel)
            throw new InvalidOperationException("DeprecatedDevSingleLevel");

        var config =
            matchType == MatchType.Standard
                ? GameplayConfig.CreateArenaMatch(mode.GameMode, mode.LoadoutFilterId, "", mode.ElementalEnhancement)
                : GameplayConfig.CreateFriendlyArenaMatch(mode.GameMode, mode.LoadoutFilterId, "", mode.ElementalEnhancement);
        Init.Instance.GameModeList.TriggerStartFlow(
            true,
            new GameModeClientFlow
            {
                GameplayConfig = config,
                Pvp = new() { PvpModeKey = mode.Key, MatchType = matchType },
            }
        );
    }
}
