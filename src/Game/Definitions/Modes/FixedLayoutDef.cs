/// <summary>Heroes and spells with their levels, in parallel lists.</summary>
public sealed class FixedLayoutDef
{
    public Proto.CharacterTypeId[] Heroes = [];
    public int[] HeroLevels = [];
    public Proto.SpellTypeId[] Spells = [];
    public int[] SpellLevels = [];
    public bool RandomizeSpellOrder = true;
}
