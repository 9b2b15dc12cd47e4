/// <summary>Finds ways over the grid of one map.</summary>
public sealed partial class AStar;
