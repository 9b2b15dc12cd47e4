namespace Brightoak.Content;

/// <summary>Puts the authored content into the Init scene: characters, sound, object pools and floating texts.</summary>
[Feature]
public static class InitSceneContent
{
    public static void Register()
    {
        InitScene.LoadCharacterAssets = DefinitionFiles.ReadCatalogue;
        InitScene.AddPart(AddAudio);
        InitScene.AddPart(AddPoolsAndFloatingTexts);
    }

    private static void AddAudio()
    {
        var audio = New("AudioManager");
        audio.Add<MiddlewareAudioWrapper>();
        audio.Add<GlobalAudioHandler>();
        audio.Add<AudioEventHandler>();
    }

    private static void AddPoolsAndFloatingTexts()
    {
        // The pool manager outlives a restart.
        if (ZelPooling.ZQPoolManager.Instance is null)
            EffectTemplates.MakePools(InitScene.Pools);
        Instantiate(Assets.BuiltIn<Template>(FloatingTexts.Address)!);
    }
}
