/// <summary>Returned once the fatal-error scene is up, for the code that found the error to throw.</summary>
public class SomethingWentWrongException(string message) : Exception(message);
