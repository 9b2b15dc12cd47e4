/// <summary>The cheats that are on, the same for everybody.</summary>
public abstract partial class CheatManagerGo : NetworkBehaviour;
