/*
 * Runs a two-against-two battle in which each player commands a crew of heroes, spells and
 * summons. The constructor fills the ally, opponent and crew tables of the base class, making the
 * players of one side neither allies nor opponents of each other. Update redraws the caption on
 * clients, while CheckGameOver compares the four squads and hands the winning side to EndGame.
 */
using LevelData;
using Proto;
using static CombatMaths;
using static CombatMaths.TeamId;

/// <summary>Players A and B against C and D, until both squads of a side are wiped out.</summary>
public sealed class GameModeGeneric2V2 : Brightoak.TwoSidedGameMode
{
    /// <summary>
    /// The last whole second written to the caption. It starts at -1 so that a first reading of 0
    /// still counts as a change.
    /// </summary>
    private int _shownSeconds = -1;

    public GameModeGeneric2V2(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        Generic2V2ModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, flow)
    {
        EnableColoringOpponentCharacters = true;
        LevelPhase.SetPreparePhaseTime(3);
        const TeamId bottom = AllPlayerA | AllPlayerB;
        const TeamId top = AllPlayerC | AllPlayerD;
        // Ordinary enemies oppose all four players, and their crew has no owning player.
        Affiliate(Enemies, bottom | top, Enemies);
        _aiCrewTranslator[AiCrew.DefaultEnemyCrew] = new AiCrewLookup(None, Enemies);
        AddCrew(AiCrew.PlayerCrew1, HeroesA, SpellsA, EnemiesA, top);
        AddCrew(AiCrew.PlayerCrew2, HeroesB, SpellsB, EnemiesB, top);
        AddCrew(AiCrew.PlayerCrew3, HeroesC, SpellsC, EnemiesC, bottom);
        AddCrew(AiCrew.PlayerCrew4, HeroesD, SpellsD, EnemiesD, bottom);
    }

    protected override TeamId BottomSide => HeroesA | HeroesB;
    protected override TeamId TopSide => HeroesC | HeroesD;

    /// <summary>Team-mates can't help each other, so they are not allies; but neither they nor their summons must look like opponents.</summary>
    public override CharacterGo.UiOwnerAttitude GetTeamUiAttitude(TeamId sourceTeam, TeamId targetTeam) =>
        CombatMaths.IsTeamInMask(sourceTeam, AllHeroes) && !CombatMaths.IsTeamInMask(targetTeam, GetOpponentTeamMask(sourceTeam))
            ? CharacterGo.UiOwnerAttitude.Friendly
            : base.GetTeamUiAttitude(sourceTeam, targetTeam);

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        // Only a client scene has a caption to write, so a scene of another kind stops after the
        // base update.
        if (_levelGo.LevelScene is not ClientLevelScene scene)
            return;
        ShowOutcome();
        // The cast drops fractions: 61.9 and 61.2 both give 61, so the caption is built once per
        // second. A changed resurrection count therefore shows up with the next second.
        if (Timers.ClientGameModeTimer is not { } timer || (int)timer.Value == _shownSeconds)
            return;
        _shownSeconds = (int)timer.Value;
        scene.SetLevelCaption(MathTools.TimeSpanToString(timer.Value) + DescribeResurrectionsLeft());
    }

    /// <summary>A tie goes to players C and D.</summary>
    public override void CheckGameOver()
    {
        base.CheckGameOver();
        // The first branch is tested first, which settles a tie: with all four squads dead, the
        // top side wins and the second branch isn't reached.
        if (IsTeamDead(HeroesA) && IsTeamDead(HeroesB))
            EndGame(TopSide, "Heroes died", false, GameOverProperties.ReasonType.Completed);
        else if (IsTeamDead(HeroesC) && IsTeamDead(HeroesD))
            EndGame(BottomSide, "Heroes died", false, GameOverProperties.ReasonType.Completed);
    }

    /// <summary>
    /// Heroes and spells count just their own heroes as allies; summons also count their own team.
    /// For crew A the opponents are Enemies and everything of C and D, so player B appears in
    /// neither mask.
    /// </summary>
    private void AddCrew(AiCrew crew, TeamId heroes, TeamId spells, TeamId minions, TeamId otherSide)
    {
        Affiliate(heroes, Enemies | otherSide, heroes, spells);
        Affiliate(heroes | minions, Enemies | otherSide, minions);
        _aiCrewTranslator[crew] = new AiCrewLookup(heroes, minions);
    }
}
