/// <summary>The battle stream holds or is asked for something impossible.</summary>
public class NetworkStreamException(string message) : Exception(message);
