/// <summary>The sounds that a moment of an act starts.</summary>
public sealed class SfxComponentDef
{
    public SoundDef[]? SoundsToPlay;
}
