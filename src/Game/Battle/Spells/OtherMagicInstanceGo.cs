/// <summary>A spell that a character cast.</summary>
public abstract partial class OtherMagicInstanceGo : MagicInstanceGo;
