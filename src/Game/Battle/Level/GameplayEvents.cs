/// <summary>Tells the battle's services what happens in it.</summary>
public sealed partial class GameplayEvents;
