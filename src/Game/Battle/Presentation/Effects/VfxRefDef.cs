/// <summary>Names an effect.</summary>
public struct VfxRefDef(string? path)
{
    /// <summary>The name under which an experiment may put another effect in this one's place.</summary>
    public string? UsageReference;

    public string? Path = path;

    public readonly bool IsSet => !string.IsNullOrEmpty(Path);

    public static implicit operator string(VfxRefDef vfx) => vfx.ToString();

    public override readonly string ToString() => Path ?? "";
}
