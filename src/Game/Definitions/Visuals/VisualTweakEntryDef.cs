/// <summary>Replaces one effect with another.</summary>
public sealed class VisualTweakEntryDef
{
    public enum Type
    {
        ReplaceVfxRef = 0,
        ReplaceVfxSetup = 1,
    }

    public Type tweakType;

    /// <summary>The use whose effect is replaced.</summary>
    public string vfxUsageReference = "";

    public VfxRefDef vfxRef;
    public VfxSetupDef? vfxSetup;
}
