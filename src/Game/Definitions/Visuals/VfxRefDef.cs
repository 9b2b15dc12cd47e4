/// <summary>Names an effect.</summary>
public struct VfxRefDef(string? path)
{
    /// <summary>The name by which an experiment may replace this effect.</summary>
    public string? UsageReference;

    public string? Path = path;

    public readonly bool IsSet => !string.IsNullOrEmpty(Path);

    public static implicit operator string(VfxRefDef vfx) => vfx.ToString();

    public override readonly string ToString() => Path ?? "";
}
