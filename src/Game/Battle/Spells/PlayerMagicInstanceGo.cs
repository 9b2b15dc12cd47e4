/// <summary>A spell that a player cast.</summary>
public abstract partial class PlayerMagicInstanceGo : MagicInstanceGo;
