/// <summary>Code of the client was called on the server.</summary>
public sealed class ExpectedClientException() : NetworkStreamException("client code called on server");
