/// <summary>
/// Tells characters from buildings; a CharacterDef starts as Character, not None.
/// </summary>
public enum ArcheType
{
    None = 0,
    Character = 1,
    Building = 2,
}
