namespace Brightoak.Engine;

/// <summary>Finds presses that were meant for something that has just closed, so that they don't reach what lies below it.</summary>
internal sealed class StrayPresses
{
    /// <summary>A press that follows so soon was decided on before the player saw that something closed, in seconds.</summary>
    private const float ReactionTime = 0.2f;

    /// <summary>Presses on one spot that follow each other faster than this belong together, in seconds.</summary>
    private const float SeriesPause = 0.6f;

    /// <summary>The radius of a spot as a share of the screen's height.</summary>
    private const float SpotRadius = 0.08f;

    private UiCanvas? _pressedCanvas;
    private Vec2 _lastPosition;
    private float _lastTime = float.NegativeInfinity;
    private float _closedAt = float.NegativeInfinity;
    private bool _inSeries;

    /// <summary>Called once a frame, before any press.</summary>
    public void Watch()
    {
        if (_pressedCanvas is null || Exists(_pressedCanvas) && _pressedCanvas.ActiveAndEnabled)
            return;
        _pressedCanvas = null;
        _closedAt = Clock.UnscaledTime;
        _inSeries = true;
    }

    /// <summary>Called when the last press has become a drag. Those often follow each other quickly, as when swiping through pages.</summary>
    public void Forget() => _pressedCanvas = null;

    /// <summary>Records a press, and returns whether it is a stray one.</summary>
    public bool Take(Vec2 position, UiCanvas? hit)
    {
        var now = Clock.UnscaledTime;
        var radius = SpotRadius * Screen.Height;
        _inSeries &= now - _lastTime < SeriesPause && (position - _lastPosition).SqrLength < radius * radius;
        _lastTime = now;
        _lastPosition = position;
        if (_inSeries || now - _closedAt < ReactionTime)
            return true;
        _pressedCanvas = hit;
        return false;
    }
}
