namespace Brightoak.Engine;

/// <summary>The position from which positional sounds are heard.</summary>
public sealed class AudioListener : Component
{
    /// <summary>The listener that was enabled last.</summary>
    public static AudioListener? Active
    {
        get => Exists(field) ? field : null;
        private set;
    }

    protected internal override void OnEnabled() => Active = this;

    protected internal override void OnDisabled()
    {
        if (Active == this)
            Active = null;
    }

    internal static void Reset() => Active = null;
}
