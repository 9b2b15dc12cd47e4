namespace Ticker;

/// <summary>A battle object that advances in the fixed steps.</summary>
public interface ITickable
{
    /// <summary>Advances by <see cref="Dt.Fixed"/> seconds.</summary>
    void Tick();

    /// <summary>Asked when the frame's tick list is built, and again before every tick.</summary>
    bool ShouldTick();
}
