/// <summary>Other effects for a character, which an experiment can turn on by their name.</summary>
public sealed class VisualTweaksDef
{
    public string tweakId = "";
    public VisualTweakEntryDef[] entries = [];
}
