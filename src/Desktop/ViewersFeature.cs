using Brightoak.Content;
using Brightoak.Content.Maps;
using Brightoak.Viewers;

namespace Brightoak.Desktop;

/// <summary>Connects the developers' viewers to the authored content, which the client itself doesn't reference.</summary>
[Feature]
internal static class ViewersFeature
{
    public static void Register()
    {
        CharacterViewerScene.Register();
        DevScenes.Add("characters", () => OpenCharacter(null));
        DevScenes.Add("effects", OpenEffects);
        DevScenes.Add("formations", new Action(LoadBattleContent) + FormationTestScene.Open);
        DevScenes.Add("particles", new Action(LoadBattleContent) + ParticlePlaygroundScene.Open);
    }

    public static void OpenCharacter(string? name)
    {
        LoadBattleContent();
        CharacterPuppet.FirstCharacter = name;
        Scenes.Load(CharacterViewerScene.Address, true);
    }

    public static void OpenMap(string id)
    {
        LoadBattleContent();
        MapViewer.Open(MapPack.Pack(LevelMaps.Compile(id)));
    }

    private static void OpenEffects()
    {
        LoadBattleContent();
        EffectGallery.Open(EffectTemplates.Ids, FloatingTexts.Address);
    }

    private static void LoadBattleContent()
    {
        DefinitionFiles.ReadCatalogue().Init();
        EffectTemplates.MakePools();
    }
}
