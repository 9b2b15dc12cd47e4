using System.Collections;

/// <summary>The root of the running client: it leads from scene to scene and owns what all of them use.</summary>
public abstract partial class Init : Component
{
    /// <summary>A replay to show.</summary>
    public sealed class PlaybackStartArgs
    {
        /// <summary>A web address, or a file if <see cref="MayBeFile"/> allows it.</summary>
        public string Uri { get; init; } = "";

        /// <summary>Through whose eyes it is seen; nobody's for the first player's.</summary>
        public ClientId ClientIndexToWatch { get; init; } = ClientId.Nobody;

        /// <summary>Only for what the player started the game with: an address from others must not reach for files.</summary>
        public bool MayBeFile { get; init; }
    }

    private static Init? s_instance;

    public static Init Instance => (Exists(s_instance) ? s_instance : s_instance = FindFirst<Init>())!;

    /// <summary>How the game's code reaches the screens.</summary>
    public static IClientInterface ClientInterface { get; set; } = null!;

    static Init() =>
        EngineHost.OnReset(static () =>
        {
            s_instance = null;
            ClientInterface = null!;
        });

    public Player player { get; } = new();
    public abstract BusySpinner BusySpinner { get; }

    /// <summary>Leaves the running scene for another.</summary>
    public abstract void LoadScene(string scenePath, bool viewMode);

    /// <summary>Loads a scene beside the others and hands it over.</summary>
    public abstract IEnumerator LoadSceneAsync(string scenePath, Action<Scene> callback);

    public abstract bool IsLoadingScene();
}
