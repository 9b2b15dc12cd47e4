/// <summary>The replicated objects of one battle scene by their kind.</summary>
public sealed partial class GameRegistry;
