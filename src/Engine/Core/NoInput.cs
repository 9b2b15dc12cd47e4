namespace Brightoak.Engine;

/// <summary>A player who never touches anything; tests script one by changing <see cref="State"/>.</summary>
public sealed class NoInput : IInputSource
{
    public Action<InputState>? State { get; set; }

    public void Sample(InputState state) => State?.Invoke(state);
}
