/// <summary>A state unpacked from a stream cannot be.</summary>
public sealed class UnexpectedNetworkStreamStateException(string message)
    : NetworkStreamException("Unexpected network stream state: " + message);
