/// <summary>A second fatal error, raised while the first was still pending.</summary>
public sealed class SomethingWentWrongDoubleException(string message, string previous)
    : SomethingWentWrongException($"{message} [Prev SWW: {previous}");
