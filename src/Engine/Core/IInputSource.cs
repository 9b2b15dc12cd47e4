namespace Brightoak.Engine;

/// <summary>The player's input devices. Positions are screen pixels from the lower left.</summary>
public interface IInputSource
{
    /// <summary>Fills in the state of this frame.</summary>
    void Sample(InputState state);
}
