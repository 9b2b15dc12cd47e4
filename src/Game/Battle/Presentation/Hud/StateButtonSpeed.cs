/// <summary>
/// Keys the state ring by game speed, for the HUD's speed button.
/// </summary>
public sealed class StateButtonSpeed : StateButton<Proto.Options.Types.GameSpeedMode>;
