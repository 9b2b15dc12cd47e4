/// <summary>Created only to be handed to the crash reports; never thrown.</summary>
public sealed class ReportingException(string message) : Exception(message);
