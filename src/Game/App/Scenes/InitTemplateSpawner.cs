/// <summary>Creates the objects that outlive every scene and every restart, once per process.</summary>
public sealed class InitTemplateSpawner : Component
{
    private static bool _spawnedWrappers;

    static InitTemplateSpawner() => EngineHost.OnReset(static () => _spawnedWrappers = false);

    /// <summary>Templates whose root has an <see cref="InitTemplateWrapper"/>.</summary>
    public List<Template> TemplatesToSpawn { get; } = [];

    public void SpawnTemplates()
    {
        if (_spawnedWrappers)
            return;
        foreach (var template in TemplatesToSpawn)
            Instantiate(template, Transform.Parent).Get<InitTemplateWrapper>()!.Instantiate();
        _spawnedWrappers = true;
    }
}
