namespace Brightoak.Engine;

/// <summary>An input source without events. Tests script input by changing <see cref="State"/>.</summary>
public sealed class NoInput : IInputSource
{
    public Action<InputState>? State { get; set; }

    public void Sample(InputState state) => State?.Invoke(state);
}
