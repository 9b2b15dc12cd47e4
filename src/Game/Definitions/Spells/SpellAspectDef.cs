/// <summary>What an aspect level makes of a spell: another one, a changed one, or both.</summary>
public sealed class SpellAspectDef
{
    public SpellDef? Override;
    public SpellModDef? Mod;
}
