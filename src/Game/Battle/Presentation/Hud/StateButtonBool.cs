/// <summary>
/// Keys the state ring by bool, for on/off buttons such as auto-play.
/// </summary>
public sealed class StateButtonBool : StateButton<bool>;
