using static CharacterGo;
using TargetTeam = CombatMaths.TargetTeam;

/// <summary>A hero's default brain: walks with the formation until a target turns up.</summary>
public sealed class BrainTravelling(CharacterGo character) : BrainBase(BrainId.Travelling, character, true)
{
    private const float ArrivalDistance = 30;

    /// <summary>How far behind the foremost fighting squad mate a healer stops.</summary>
    private const float SupportDistance = 280;

    /// <summary>Never cleared: after the first arrival only the squad decides where the hero stops.</summary>
    private bool _stopped;
    private bool _isWaitingForSquad;

    public override void OnEnterState()
    {
        _isWaitingForSquad = ShouldWaitForSquad();
        if (_isWaitingForSquad)
            StartIdle("Waiting for the squad to finish its fight");
        else
            StartMove(MovementActParameters.FormationTarget(_character.Blackboard.FormationTarget), "Resuming traveling");
    }

    public override void Tick()
    {
        if (Finder.HasTarget())
            _character.ActivateBrain(BrainId.Fighting, false, "Encountered target while travelling");
        else if (_isWaitingForSquad != ShouldWaitForSquad())
            OnEnterState();
        else if (!_stopped && MathTools.DistanceSq(_character.Position, _character.GetLevelTarget()) < ArrivalDistance * ArrivalDistance)
        {
            _stopped = true;
            StartIdle("Travelling reached destination");
        }
    }

    private static bool HelpsAllies(CharacterGo hero) =>
        hero.Def.RegularAttack?.AimFilters?.TeamFilter is not (null or TargetTeam.OpponentTeam or TargetTeam.Everyone);

    /// <summary>A healer has no target while nobody is hurt, and would march through the fight and into the next one.</summary>
    private bool ShouldWaitForSquad()
    {
        if (!HelpsAllies(_character) || _character.GetSquad() is not HeroSquad squad)
            return false;
        var forward = _character.GameMode.GetTeamDirectionVector(squad.Team);
        var lead = float.NegativeInfinity;
        foreach (var entry in squad.Entries)
        {
            var mate = entry.Hero;
            if (mate.IsActiveAndNotDead() && !HelpsAllies(mate) && mate.TargetFinder.HasTarget())
                lead = MathF.Max(lead, Vec2.Dot(mate.Position - _character.Position, forward));
        }
        // The margin keeps it from starting and stopping with every step of the front line.
        return float.IsFinite(lead) && lead < SupportDistance + (_isWaitingForSquad ? 100 : 0);
    }
}
