using static CastleConquestLevelDef;
using static CombatMaths;

/// <summary>The castles' waves of minions, which grow stronger with each tower that their side destroys.</summary>
public sealed partial class GameModeCastleConquest
{
    private const float MinionScatter = 15;

    public override void GetLevelResourceRequirements(ref LevelResourceSet set)
    {
        base.GetLevelResourceRequirements(ref set);
        foreach (var escalation in _escalations!.TeamEscalationDefs)
            RequireCharacter(escalation.SpawnedCharacter, escalation.SpawnedCount, ref set);
        foreach (var phase in (PhaseSetup[])[.. _levelDef.Phases ?? [], .. _levelDef.RedPhases ?? [], .. _levelDef.BluePhases ?? []])
            RequireCharacter(phase.SpawnedCharacter, phase.SpawnedCount, ref set);
    }

    public override void OnGamePhaseChange(LevelPhase.Phase fromPhase, LevelPhase.Phase toPhase)
    {
        base.OnGamePhaseChange(fromPhase, toPhase);
        if (_levelGo.IsClient || fromPhase != LevelPhase.Phase.Preparing || toPhase != LevelPhase.Phase.Running)
            return;
        foreach (var side in (ReadOnlySpan<Side>)[_blue, _red])
            side.SpawnTimer = (GetTeamPhases(side).FirstOrDefault()?.SpawnerDelay ?? 0) - _levelDef.InitialSpawnerDelay;
    }

    public override void Tick(LevelGo.PauseMode pauseMode)
    {
        base.Tick(pauseMode);
        if (_levelGo.IsClient || pauseMode != LevelGo.PauseMode.NotPaused || IsGameOver)
            return;
        // Characters act in the order of their arrival. Of two equal minions that meet, the first would win every time.
        var blueFirst = Rng.Value() < 0.5f;
        TickSpawner(blueFirst ? _blue : _red);
        TickSpawner(blueFirst ? _red : _blue);
    }

    public override void SpawnEnemyForHeroTeam(string charId, int level, int count, TeamId heroTeamId)
    {
        var side = GetSide(heroTeamId);
        if (
            side.Heroes != heroTeamId
            || FindCharacter(side.Castle) is not { } home
            || FindCharacter(GetOpponent(side).Castle) is not { } target
        )
            return;
        var gate = home.Position + GetTeamDirectionVector(heroTeamId) * _levelDef.SpawnOffset;
        for (var i = 0; i < count; i++)
        {
            var offset = count == 1 ? Vec2.Zero : Rng.PointInCircle() * MinionScatter;
            SpawnEnemy(
                charId,
                CharacterLevel.Create(level, side.Modifiers?.MinionMod),
                gate + offset,
                target.Position,
                GetAlliedEnemyTeam(heroTeamId)
            );
            _serverStats.AddInt(side.MinionCounter, 1);
        }
    }

    private PhaseSetup[] GetTeamPhases(Side side) =>
        (side == _blue ? _levelDef.BluePhases : _levelDef.RedPhases) is { Length: > 0 } own ? own : _levelDef.Phases ?? [];

    private void TickSpawner(Side side)
    {
        var phases = GetTeamPhases(side);
        if (phases.Length == 0)
            return;
        var phase = phases[side.Phase];
        side.SpawnTimer += Ticker.Dt.Fixed;
        if (side.SpawnTimer <= phase.SpawnerDelay)
            return;
        side.SpawnTimer -= phase.SpawnerDelay;
        SpawnEnemyForHeroTeam(phase.SpawnedCharacter, phase.SpawnedLevel, phase.SpawnedCount, side.Heroes);
    }

    private void LevelUpMinions(Side side)
    {
        if (side.Phase >= GetTeamPhases(side).Length - 1)
            return;
        side.Phase++;
        AnnounceDeed(side, "gm:castle_conquest_minion_level_up");
    }
}
