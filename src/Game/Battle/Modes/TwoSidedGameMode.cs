using Proto;
using static CombatMaths;
using Reason = GameOverProperties.ReasonType;

namespace Brightoak;

/// <summary>What the modes share in which one side of players starts at the bottom of the map and the other at the top.</summary>
public abstract class TwoSidedGameMode : GameModeBaseWithFlow
{
    private const int AnalyticsHeroCount = 5;

    private bool _hasShownOutcome;

    protected TwoSidedGameMode(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        GameModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        AllowLevelRestarts = false;
        IsSquadOrderTimeoutEnabled = false;
    }

    /// <summary>A mask of hero teams.</summary>
    protected virtual TeamId BottomSide => TeamId.HeroesA;
    protected virtual TeamId TopSide => TeamId.HeroesB;
    protected bool IsLocalPlayerB => _levelGo.LocalPlayer is { Team: TeamId.HeroesB };

    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        foreach (var id in (ReadOnlySpan<TeamId>)[TeamId.HeroesA, TeamId.HeroesB, TeamId.HeroesC, TeamId.HeroesD])
        {
            if (IsTeamInMask(id, BottomSide))
                AddTeamAtBottom(id);
            else if (IsTeamInMask(id, TopSide))
                _teams[id] = CreateTeam(id, Vec2.Down, true, _centerTopSpawnFallback, _centerBottomDestFallback);
        }
    }

    public override void ConcedeDefeat(TeamId teamId) => EndGame(GetOtherSide(teamId), "Concede defeat", false, Reason.Aborted);

    protected TeamId GetOtherSide(TeamId team) => (team & BottomSide) != 0 ? TopSide : BottomSide;

    /// <summary>Tells a client's player once who has won. For modes that end without a mini-cut.</summary>
    protected void ShowOutcome()
    {
        if (_hasShownOutcome || !IsGameOver || _levelGo.LocalPlayer is not { } player)
            return;
        _hasShownOutcome = true;
        MiniCuts.ShowBannerOf(IsTeamInMask(player.Team, WinningTeam) ? "Multiplayer_Win" : "Multiplayer_Defeat");
    }

    /// <summary>The two-player event, with how often each of the local player's heroes came back.</summary>
    protected Dictionary<string, object?> GenerateRespawnsAnalyticsEvent()
    {
        var data = Generate2PlayerAnalyticsEvent();
        var heroes = AnalyticsToolsForGameplay.SortHeroListForAnalytics(_levelGo.LocalPlayer?.Squad.Members ?? []);
        for (var i = 0; i < AnalyticsHeroCount; i++)
            data[$"hero_{i + 1}_respawns"] = i < heroes.Count ? (float)heroes[i].Analytics.Resurrections : -1f;
        return data;
    }

    /// <summary>A line for the caption; empty unless the rules limit a team's resurrections.</summary>
    protected string DescribeResurrectionsLeft() =>
        Modifiers.HeroResurrection is { ResurrectionsPerTeam: > 0 } && _levelGo.LocalPlayer is { } player
            ? $"\nResurrections left: {Resurrections!.GetTeamResurrectionsLeft(player.Team)}"
            : "";
}
