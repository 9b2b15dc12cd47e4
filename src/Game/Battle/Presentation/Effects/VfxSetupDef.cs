/// <summary>An effect and how it sits on a character.</summary>
public sealed class VfxSetupDef
{
    public VfxRefDef Vfx;
    public bool AttachToCharacter = true;

    /// <summary>The point of the character that the effect keeps to; the character's place without one.</summary>
    public string AttachPoint = "";

    public bool MatchCharacterOffsetWhileAttached;

    /// <summary>Seconds; a negative time never lets go.</summary>
    public float DetachTime = -1;

    public int StartAtFrame = -1;
    public int StopAtFrame = -1;
    public bool DisplayUnder;
    public bool FlipX;
    public bool FlipY;

    public bool IsSet => Vfx.IsSet;
}
