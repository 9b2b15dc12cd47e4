/// <summary>
/// Marks an act request as being of type MiniCut and adds no values of its own.
/// </summary>
public sealed class MiniCutActParameters() : ActParameters(Type.MiniCut);
