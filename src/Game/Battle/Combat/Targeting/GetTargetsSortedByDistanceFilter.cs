/// <summary>Accepts what an attack may aim at and would affect.</summary>
public sealed class GetTargetsSortedByDistanceFilter : TargetingFilter
{
    /// <summary>
    /// Passed on its own besides the attacker, since the attacker given to Accept may be null.
    /// </summary>
    private CombatMaths.TeamId _team;
    private TargetFilterDef? _targetFilter;
    private AimFilterDef? _aimFilter;

    public GetTargetsSortedByDistanceFilter SetData(CombatMaths.TeamId team, TargetFilterDef targetFilter, AimFilterDef aimFilter)
    {
        _team = team;
        _targetFilter = targetFilter;
        _aimFilter = aimFilter;
        return this;
    }

    /// <summary>
    /// Both tests must pass: the first asks whom the attack affects, the second whom it may aim at.
    /// </summary>
    public override bool Accept(CharacterGo? a, CharacterGo b) =>
        Targeting.DoesTargetFulfilTargetFilter(a, _team, b, _targetFilter!)
        && Targeting.DoesTargetFulfilBinaryAimFilter(a!, b, _aimFilter!);

    /// <summary>
    /// Accept needs a new SetData after this, as both definitions are null again.
    /// </summary>
    public override void Clear()
    {
        _team = CombatMaths.TeamId.None;
        _targetFilter = null;
        _aimFilter = null;
    }
}
