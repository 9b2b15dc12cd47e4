/// <summary>Accepts what both the aim filter and the aim-assist rule allow.</summary>
public sealed class BestSingleTargetFilter : TargetingFilter
{
    /// <summary>
    /// Both are null before SetData and after Clear, and Accept relies on them being set.
    /// </summary>
    private AimFilterDef? _aimFilter;
    private AimAssistDef? _aimConstraints;

    /// <summary>
    /// Returns this same instance, so it can be filled and passed on in one expression.
    /// </summary>
    public BestSingleTargetFilter SetData(AimFilterDef aimFilter, AimAssistDef aimConstraints)
    {
        _aimFilter = aimFilter;
        _aimConstraints = aimConstraints;
        return this;
    }

    /// <summary>
    /// The aim-assist rule is asked only about characters that the aim filter has let through.
    /// </summary>
    public override bool Accept(CharacterGo? a, CharacterGo b) =>
        Targeting.DoesTargetFulfilBinaryAimFilter(a!, b, _aimFilter!) && Targeting.DoesTargetFulfilBinaryAimAssist(a, b, _aimConstraints!);

    public override void Clear()
    {
        _aimFilter = null;
        _aimConstraints = null;
    }
}
