/// <summary>Starts the client by replacing the first scene with the Init scene.</summary>
public sealed class Bootstrap : Component
{
    protected override void OnWake() =>
        Scenes.Load(Globals.INIT_SCENE_PATH, true).Completed += static load =>
        {
            // Content that can't be read stops the scene, and nothing else would replace the black window.
            if (load.Error is { } error)
                SomethingWentWrong.Show("{0}", error.Message);
        };
}
