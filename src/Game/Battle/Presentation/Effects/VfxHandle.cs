namespace Effects;

/// <summary>
/// One play of a pooled effect. A finished effect goes back to its pool and may play for another user, so code that moves or ends an
/// effect later holds this instead of the effect. Create it after the effect was started.
/// </summary>
public readonly struct VfxHandle(RootVfx? vfx)
{
    private readonly RootVfx? _vfx = vfx;
    private readonly int _useCount = vfx?.UseCount ?? 0;

    /// <summary>The effect while this play lasts, otherwise null.</summary>
    public RootVfx? Playing => Exists(_vfx) && _vfx.UseCount == _useCount && _vfx.IsPlaying() ? _vfx : null;

    public void RunToEnd() => Playing?.RunToEnd();

    public void Stop() => Playing?.Stop();
}
