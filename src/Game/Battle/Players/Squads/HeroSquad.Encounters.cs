// When the squad sights enemies it holds where it expects to meet them, and it roams on when they are gone.
public sealed partial class HeroSquad
{
    private const float CombatMemory = 2.5f;
    private const float DefaultEncounterAdvance = 300;

    public AutoEncounterState CurrentCombatHeuristic => _autoEncounterState;

    /// <summary>Whether the squad knew of any opponent in the last step.</summary>
    public bool GetCombatState()
    {
        _playerGo.AssertIsServer();
        return _anyoneHasSpottedTarget;
    }

    private void TickAutoEncounters()
    {
        var seen = TargetSharing.HasAnySeenTargets;
        switch (_autoEncounterState)
        {
            case AutoEncounterState.Inactive when seen && !_anyoneHasSpottedTarget:
            case AutoEncounterState.CombatLull when seen:
                _autoEncounterState = AutoEncounterState.ActiveCombat;
                if (GameMode.IsAutoEncounterEnabled)
                    HoldForEncounter();
                break;
            case AutoEncounterState.ActiveCombat when !seen:
                _autoEncounterState = AutoEncounterState.CombatLull;
                if (GameMode.IsAutoEncounterEnabled)
                    FreeRoam(OrderRequestSource.AutoEncounter);
                break;
        }

        _combatModeBucket = seen ? CombatMemory : MathF.Max(_combatModeBucket - Ticker.Dt.Fixed, 0);
        _anyoneHasSpottedTarget = seen;
        if (_combatModeBucket <= 0)
            _autoEncounterState = AutoEncounterState.Inactive;
    }

    private void HoldForEncounter()
    {
        Vec2 position = default,
            direction = default;
        CalculateAutoEncounterFormation(ref position, ref direction);
        HoldSquadPosition(OrderRequestSource.AutoEncounter, position, Vec2.Zero, direction, true);
    }

    private void CalculateAutoEncounterFormation(ref Vec2 resultPos, ref Vec2 resultDir) =>
        _squadPath!.CalcWorldPosFromTrolley(_squadTrolley, CalculateEncounterAdvance(), ref resultPos, ref resultDir);

    /// <summary>The share of the gap that the heroes close while they run towards enemies who walk towards them.</summary>
    private float CalculateEncounterAdvance()
    {
        float runSpeed = 0,
            enemySpeed = 0,
            gap = float.PositiveInfinity;
        foreach (var entry in _members)
        {
            var hero = entry.Hero;
            runSpeed = MathF.Max(runSpeed, hero.Def.GetRunSpeed(hero.GetCurVariation()));
            if (hero.CurrentTarget is not { } target)
                continue;
            enemySpeed = MathF.Max(enemySpeed, target.Def.GetWalkSpeed(target.GetCurVariation()));
            gap = MathF.Min(gap, Vec2.Distance(hero.Position, target.Position));
        }
        if (float.IsInfinity(gap))
            return DefaultEncounterAdvance;
        return runSpeed + enemySpeed > 0 ? runSpeed * gap / (runSpeed + enemySpeed) : gap / 2;
    }
}
