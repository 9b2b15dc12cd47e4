/// <summary>Accepts the characters that a player's aim snaps to.</summary>
public sealed class GetManualAimFilter : TargetingFilter
{
    /// <summary>
    /// Accept reads both, so SetData must come first.
    /// </summary>
    private AbilityDef? _ability;
    private CharacterGo? _source;

    public GetManualAimFilter SetData(AbilityDef ability, CharacterGo source)
    {
        _ability = ability;
        _source = source;
        return this;
    }

    public override bool Accept(CharacterGo? a, CharacterGo b)
    {
        // An ability without aim filters is judged by the default ones.
        var aimFilter = _ability!.AimFilters ?? AimFilterDef.Default;
        if (!Targeting.DoesTargetFulfilBinaryAimFilter(a!, b, aimFilter))
            return false;
        // Any one of these is enough. The processing rule is looked up last, only if neither
        // setting decides, and for the source given to SetData rather than for the first argument.
        return aimFilter.TargetRestrictions == AimFilterDef.AimTargetRestrictions.MustHaveTarget
            || aimFilter.ManualAimSnap == AimFilterDef.ManualAimSnapType.Always
            || Targeting.GetProcessRuleForTarget(_source!, _ability.TargetProcessing, b) != TargetProcessingDef.TargetUsage.Unmodified;
    }

    public override void Clear()
    {
        _ability = null;
        _source = null;
    }
}
