/// <summary>A definition of which changed copies are made; the authored one stays as it is.</summary>
public interface IModdableDef
{
    /// <summary>The fields that mods have in common: none.</summary>
    public interface IModDef;

    /// <summary>A copy that shares the definitions it refers to.</summary>
    IModdableDef Clone();

    /// <summary>Changes this very definition; a mod made for another kind changes nothing.</summary>
    void Modify(IModDef? mod);
}
