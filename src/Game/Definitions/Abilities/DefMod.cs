/// <summary>
/// How a mod's fields apply: one that holds its type's unset value leaves the definition alone; any other replaces the field of the same
/// name.
/// </summary>
public static class DefMod
{
    public const float UnsetFloat = float.MaxValue;
    public const int UnsetInt = int.MaxValue;

    public static void Replace(ref float field, float value)
    {
        if (value != UnsetFloat)
            field = value;
    }

    public static void Replace(ref int field, int value)
    {
        if (value != UnsetInt)
            field = value;
    }

    public static void Replace(ref bool field, SerializableBool3 value)
    {
        if (value.HasValue)
            field = (bool)value;
    }

    public static void Replace(ref string field, string? value)
    {
        if (!string.IsNullOrEmpty(value))
            field = value;
    }

    public static void Replace(ref SoundDef field, SoundDef value)
    {
        if (value.IsSet)
            field = value;
    }

    public static void Replace(ref VfxRefDef field, VfxRefDef value)
    {
        if (value.IsSet)
            field = value;
    }

    public static void Replace(ref VfxSetupDef? field, VfxSetupDef? value)
    {
        if (value is { IsSet: true })
            field = value;
    }

    public static void Replace(ref PathDef? field, PathDef? value)
    {
        if (value is { PathPoints.Length: > 0 })
            field = value;
    }

    public static void Replace<T>(ref T[]? field, T[]? value)
    {
        if (value is { Length: > 0 })
            field = value;
    }

    public static void Replace<T>(ref T? field, T? value)
        where T : class => field = value ?? field;

    /// <summary>The first choice of an enumeration counts as unset.</summary>
    public static void ReplaceChoice<T>(ref T field, T value)
        where T : struct, Enum
    {
        if (!EqualityComparer<T>.Default.Equals(value, default))
            field = value;
    }

    /// <summary>Replaces a shared definition with a modified copy.</summary>
    public static void Change<T>(ref T? field, IModdableDef.IModDef? mod)
        where T : class, IModdableDef
    {
        if (field is null || mod is null)
            return;
        field = (T)field.Clone();
        field.Modify(mod);
    }
}
