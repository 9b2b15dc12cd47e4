/// <summary>The effects that a moment of an act starts.</summary>
public sealed class VfxComponentDef
{
    public VfxSetupDef[]? VfxToPlay;
}
