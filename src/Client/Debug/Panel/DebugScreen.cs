/// <summary>
/// Numbers the screens of the debug panel from 1 without gaps, since value minus 1 is the panel's
/// index, and keeps 0 for no screen.
/// </summary>
public enum DebugScreen
{
    None = 0,
    HelpInfo = 1,
    CharacterStats = 2,
    EnabledCheatsInfo = 3,
    GameModeInfo = 4,
}
