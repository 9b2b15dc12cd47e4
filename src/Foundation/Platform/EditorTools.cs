/// <summary>What an authoring editor would hook into. The running game has none.</summary>
public static class EditorTools
{
    private static bool s_enabled = true;

    /// <summary>Switches the editor's controls on or off until it is disposed. An outer scope that is off wins unless overridden.</summary>
    public readonly struct GUIEnabled : IDisposable
    {
        private readonly bool _prevEnabled;

        public GUIEnabled(bool enabled, bool override_ = false)
        {
            _prevEnabled = s_enabled;
            s_enabled = enabled && (override_ || _prevEnabled);
        }

        public void Dispose() => s_enabled = _prevEnabled;
    }

    public static bool AreControlsEnabled => s_enabled;

    public static void FocusMainGameView() { }
}
