/*
 * Registers the developer modals as templates and gives them, along with several test scenes, the
 * names under which they open. Register makes most of these entries as delegates, so no modal
 * opens and no scene loads until a sample is chosen. The private AddScene derives a scene's path
 * from its type and makes one sample for it, while LoadNow supplies the bytes behind the two
 * catalogue entries.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class DevToolsFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<QaInfoModal>();
        UiTemplates.AddModal<DevListViewModal>();
        UiTemplates.AddModal<DevServerSelectionModal>();
        UiTemplates.AddModal<DevLoginModal>();
        UiTemplates.AddModal<DevLoadoutModal>();
        UiTemplates.AddModal<DevBotModal>();
        UiTemplates.AddModal<DevAnimTestModal>();
        AppSamples.Add("qa-info", static () => QaInfoModal.Open());
        AppSamples.Add(
            "dev-list",
            static () =>
            {
                var list = DevListViewModal.Open();
                list.Title = "Server";
                list.AddEntry("Local", null);
                list.AddEntry("Staging", null);
            }
        );
        AppSamples.Add("dev-server", static () => DevServerSelectionModal.Open("Please select server", true));
        AppSamples.Add("dev-login", static () => DevLoginModal.Open());
        AppSamples.Add("dev-loadout", static () => DevLoadoutModal.Open().SetLoadout(true));
        AppSamples.Add("dev-loadout-alt", static () => DevLoadoutModal.Open().SetLoadout(false));
        AppSamples.Add("bot1", static () => DevBotModal.Open().SetUp(DevBotModal.Player.PlayerOne));
        AppSamples.Add("bot2", static () => DevBotModal.Open().SetUp(DevBotModal.Player.PlayerTwo));
        AppSamples.Add("animations", static () => DevAnimTestModal.Open());

        DevScenes.Add("shapes", ShapeTest.Open);
        DevScenes.Add("path", PathSequenceTest.Open);
        ShellFeature.AddScene<DemoLevelSelectScene>(DemoLevelSelectScene.Path);
        ShellFeature.AddScene<GalleryScene>(GalleryScene.Path);
        AddScene<UserResearchMainMenu>("research");
        AddScene<PerformancePlaygroundScene>("performance");
        AddScene<SkeletonAnimPlaygroundScene>("skeleton");
        // Both names are built from SplitImageTest.SampleAddress, so they follow that constant if
        // it changes.
        Catalogue.Add($"{SplitImageTest.SampleAddress}_c.bytes", static () => LoadNow("Stories/BackStory/oak.bytes"));
        Catalogue.Add($"{SplitImageTest.SampleAddress}_a.bytes", static () => LoadNow("Stories/BackStory/friends.bytes"));
        AddScene<SplitImageTest>("split-image");
        AddScene<DevScratchScene>("watch");
    }

    /// <summary>
    /// The path comes from the type's name: SplitImageTest gives
    /// "Assets/Scenes/SplitImageTest.scene". Renaming a scene class therefore changes its path too,
    /// while the sample name stays as passed.
    /// </summary>
    private static void AddScene<T>(string sample)
        where T : DevSceneRoot, new()
    {
        var path = $"Assets/Scenes/{typeof(T).Name}.scene";
        ShellFeature.AddScene<T>(path);
        AppSamples.Add(sample, () => Init.Instance.LoadScene(path, viewMode: false));
    }

    /// <summary>
    /// The delegates in the catalogue return plain bytes, so the load is finished on the spot
    /// instead of being awaited.
    /// </summary>
    private static byte[] LoadNow(string address)
    {
        var load = Assets.Load<byte[]>(address);
        load.FinishNow();
        return load.Result!;
    }
}
