/// <summary>What single side effects need besides their time.</summary>
public sealed class SideEffectParamsDef
{
    /// <summary>Who rises when the cursed one dies.</summary>
    public SummonDef? Summon;
}
