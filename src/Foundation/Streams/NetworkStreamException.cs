/// <summary>The battle stream holds invalid data, or was used wrongly.</summary>
public class NetworkStreamException(string message) : Exception(message);
