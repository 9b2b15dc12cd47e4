/// <summary>A spell at work.</summary>
public abstract partial class MagicInstanceGo : NetworkBehaviour;
