/// <summary>Lets a scene that a developer opened on its own pull in the Init scene.</summary>
public sealed class InitLoader : Component
{
    protected override void OnStart()
    {
        if (!Exists(Init.Instance))
            Init.LoadInitScene();
    }
}
