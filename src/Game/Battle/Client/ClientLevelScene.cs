/// <summary>The battle as a client shows it.</summary>
public abstract partial class ClientLevelScene : Component
{
    public const string ScenePath = "Assets/Scenes/Level.scene";

    /// <summary>The recording that the next scene shows; none for a battle of one's own.</summary>
    public static PlaybackReaderBase? NextPlayback { get; private set; }

    static ClientLevelScene() => EngineHost.OnReset(static () => NextPlayback = null);

    /// <summary>Shows a recording whose beginning has been read.</summary>
    public static void LoadScene(PlaybackReaderBase reader)
    {
        NextPlayback = reader;
        Init.Instance.LoadScene(ScenePath, false);
    }
}
