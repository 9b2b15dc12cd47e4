/// <summary>An effect and how it sits on a character.</summary>
public sealed class VfxSetupDef
{
    public VfxRefDef Vfx;
    public bool AttachToCharacter = true;

    /// <summary>The attachment point that the effect follows; the character's position if unset.</summary>
    public string AttachPoint = "";

    public bool MatchCharacterOffsetWhileAttached;

    /// <summary>Seconds; a negative time never detaches.</summary>
    public float DetachTime = -1;

    public int StartAtFrame = -1;
    public int StopAtFrame = -1;
    public bool DisplayUnder;
    public bool FlipX;
    public bool FlipY;

    public bool IsSet => Vfx.IsSet;
}
