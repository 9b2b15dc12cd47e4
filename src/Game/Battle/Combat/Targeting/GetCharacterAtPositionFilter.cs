/// <summary>Accepts what the aim filter allows.</summary>
public sealed class GetCharacterAtPositionFilter : TargetingFilter
{
    /// <summary>
    /// Accept relies on this being set, so it belongs between SetData and Clear.
    /// </summary>
    private AimFilterDef? _aimFilter;

    public GetCharacterAtPositionFilter SetData(AimFilterDef aimFilter)
    {
        _aimFilter = aimFilter;
        return this;
    }

    public override bool Accept(CharacterGo? a, CharacterGo b) => Targeting.DoesTargetFulfilBinaryAimFilter(a!, b, _aimFilter!);

    /// <summary>
    /// Drops the reference, after which SetData is needed before the next use.
    /// </summary>
    public override void Clear()
    {
        _aimFilter = null;
    }
}
