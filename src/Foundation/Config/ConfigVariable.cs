/// <summary>A quantity that several configuration fields may set or change.</summary>
public readonly record struct ConfigVariable(string? VariableName);
