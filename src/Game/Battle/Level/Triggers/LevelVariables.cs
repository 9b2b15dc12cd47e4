/// <summary>The level's named flags. Null and empty names are never raised.</summary>
public sealed class LevelVariables
{
    private readonly HashSet<string> _flags = [];

    public void RaiseFlag(string? flag)
    {
        if (!string.IsNullOrEmpty(flag))
            _flags.Add(flag);
    }

    public void LowerFlag(string? flag) => _flags.Remove(flag ?? "");

    public bool GetFlag(string? flag) => _flags.Contains(flag ?? "");
}
