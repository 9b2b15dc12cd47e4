namespace Brightoak.Engine;

/// <summary>The devices through which the player speaks to the game. Positions are pixels of the screen, from its lower left.</summary>
public interface IInputSource
{
    /// <summary>Fills in the state of this frame.</summary>
    void Sample(InputState state);
}
