/// <summary>The rules of a battle.</summary>
public abstract partial class GameModeBase;
