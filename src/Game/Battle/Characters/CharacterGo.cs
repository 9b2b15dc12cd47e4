/// <summary>A hero or an enemy.</summary>
public abstract partial class CharacterGo : NetworkBehaviour;
