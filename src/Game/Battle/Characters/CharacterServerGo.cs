/// <summary>A character as the server plays it.</summary>
public abstract partial class CharacterServerGo : CharacterGo;
