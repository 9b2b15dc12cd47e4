/// <summary>A character as a client shows it.</summary>
public abstract partial class CharacterClientGo : CharacterGo;
