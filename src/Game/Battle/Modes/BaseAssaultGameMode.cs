using Proto;
using static CombatMaths;

namespace Brightoak;

/// <summary>What race and castle conquest share: a countdown, and a win for the player who brings down a base.</summary>
public abstract class BaseAssaultGameMode : TwoSidedGameMode
{
    private const float PrepareSeconds = 6.25f;
    private const float GoShownSeconds = 0.8f;
    private const float ForfeitTextSeconds = 6;
    private const float EndZoom = 1.15f;
    private const float EndZoomSeconds = 6;
    private const float StartScatter = 10;

    protected BaseAssaultGameMode(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        GameModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        AllowLevelEnds = false;
        LevelPhase.SetPreparePhaseTime(PrepareSeconds);
        LevelPhase.SetCompletedPhaseTime(3);
        if (levelGo.LevelScene is ClientLevelScene)
            _raceIntro = new RaceIntro(this, PrepareSeconds, GoShownSeconds);
    }

    public override TeamId DamageBookingTeamMask => TeamId.Everyone;

    public override void GetLevelResourceRequirements(ref LevelResourceSet set)
    {
        base.GetLevelResourceRequirements(ref set);
        set.AddVfxPath(LevelSkeletonAnimations.VictoryEffect, 1);
    }

    public override void OnClientReady()
    {
        base.OnClientReady();
        TeamId[] localFirst = IsLocalPlayerB ? [TeamId.HeroesB, TeamId.HeroesA] : [TeamId.HeroesA, TeamId.HeroesB];
        (_raceIntro as RaceIntro)?.SetPlayers([.. localFirst.Select(GetPlayer).OfType<PlayerGo>()]);
    }

    public override void OnGamePhaseChange(LevelPhase.Phase fromPhase, LevelPhase.Phase toPhase)
    {
        base.OnGamePhaseChange(fromPhase, toPhase);
        if (_levelGo.IsClient || toPhase != LevelPhase.Phase.Completed)
            return;
        foreach (var player in Registry.AllPlayers)
            player.CameraOperator!.ServerSideExternalCameraControllerState.SetZoom(EndZoom, EndZoomSeconds);
    }

    /// <summary>Everybody stays standing.</summary>
    public override void KillCharactersForEndLevelSequence() { }

    /// <summary>In the other modes for several players an idle one only gets a warning.</summary>
    public override void OnInactivityForfeit(TeamId forfeitTeam)
    {
        if (IsGameOver || !IsTeamInMask(forfeitTeam, BottomSide | TopSide))
            return;
        var winner = GetOtherSide(forfeitTeam);
        EndGame(winner, "Inactivity forfeit", false, GameOverProperties.ReasonType.Forfeited);
        StartEndLevelSequence(EndLevelSequenceVariation.MultiplayerForfeit, true, winner, forfeitTeam);
        _levelGo.DisplayUiEvent(UiEvent.Default(winner, "gm:opponent_inactivity_forfeit", ForfeitTextSeconds));
        _levelGo.DisplayUiEvent(UiEvent.Default(forfeitTeam, "gm:player_inactivity_forfeit", ForfeitTextSeconds));
    }

    /// <summary>
    /// Scatters the heroes a little. Equal squads that started exactly alike would march alike, up to rounding errors, and these would decide
    /// nearly every battle of such squads for the same side.
    /// </summary>
    public override void SetupHeroes(TeamId teamId)
    {
        base.SetupHeroes(teamId);
        foreach (var hero in GetPlayer(teamId)?.Squad.Members ?? [])
            hero.SetInitialPosition(hero.Position + Rng.PointInCircle() * StartScatter);
    }

    protected void WinByBaseKill(TeamId winner)
    {
        EndGame(winner, "Base killed", false, GameOverProperties.ReasonType.Completed);
        StartEndLevelSequence(
            EndLevelSequenceVariation.Multiplayer,
            true,
            ExpandToTrueTeam(winner),
            ExpandToTrueTeam(GetOtherSide(winner))
        );
    }

    /// <summary>Keeps a building in the level after its death, and gives it the level that the battle asks for.</summary>
    protected static void SetUpBuilding(CharacterGo building, SimpleEnemyLevelModification? modification)
    {
        building.Blackboard.DestroyOnDeath = false;
        if (modification is not null)
            building.ChangeCharacterLevel(CharacterLevel.Create(building.LevelStruct.BaseLevel, modification));
    }
}
