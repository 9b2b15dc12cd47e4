/// <summary>Steers a player's camera.</summary>
public abstract partial class CameraOperatorGo : NetworkBehaviour;
