public static class DebugPanelExtensions
{
    /// <summary><see cref="DebugScreen.None"/> has no slot among the panel's screens.</summary>
    public static int ToScreenIndex(this DebugScreen screen) => (int)screen - 1;
}
