/// <summary>Code of the server was called on the client.</summary>
public sealed class ExpectedServerException() : NetworkStreamException("server code called on client");
