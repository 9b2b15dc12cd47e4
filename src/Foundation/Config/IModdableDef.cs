/// <summary>A definition that can be copied and modified; the authored one never changes.</summary>
public interface IModdableDef
{
    /// <summary>The marker interface of mods.</summary>
    public interface IModDef;

    /// <summary>A copy that shares the definitions it refers to.</summary>
    IModdableDef Clone();

    /// <summary>Modifies this definition in place; a mod for another kind does nothing.</summary>
    void Modify(IModDef? mod);
}
