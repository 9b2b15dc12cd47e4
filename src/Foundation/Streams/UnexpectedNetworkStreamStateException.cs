/// <summary>A state unpacked from a stream is invalid.</summary>
public sealed class UnexpectedNetworkStreamStateException(string message)
    : NetworkStreamException("Unexpected network stream state: " + message);
