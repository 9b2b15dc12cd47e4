/// <summary>Starts the client by replacing the first scene with the Init scene.</summary>
public sealed class Bootstrap : Component
{
    protected override void OnWake() => Scenes.Load(Globals.INIT_SCENE_PATH, true);
}
