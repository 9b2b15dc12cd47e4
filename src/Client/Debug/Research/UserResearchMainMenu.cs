/*
 * Offers the variants of a play test, one button each, plus the gallery. OnStart reads each
 * variant's JSON for its title, and a press hands the whole JSON to DemoLevelSelectScene through
 * its static property before loading that scene.
 */
using Brightoak.UI;

/// <summary>The first screen of a play test: one button for each list of levels.</summary>
public sealed class UserResearchMainMenu : DevSceneRoot
{
    public const string Path = "Assets/Scenes/UserResearchMainMenu.scene";

    /// <summary>
    /// The position in this array is the index that LoadDemoScene takes. The second variant has no
    /// tutorial path, so its tutorial button leads to the how-to-play page.
    /// </summary>
    private static readonly string[] s_testVariants =
    [
        """
            { "Title": "First steps", "TutorialLevelPath": "school/training_ground", "Levels": [
              { "DisplayName": "The ford", "Path": "intro/a", "Icon": "icon_swords" },
              { "DisplayName": "The camp", "Path": "intro/b", "Icon": "icon_flag", "UnlockedBy": "intro/a" } ] }
            """,
        """
            { "Title": "Bosses", "Levels": [
              { "DisplayName": "The city", "Path": "last_free_city/h", "Icon": "icon_skull" },
              { "DisplayName": "The woods", "Path": "blasted_woods/h" } ] }
            """,
    ];

    private UiRect _buttonGroup = null!;

    public static void LoadDemoScene(int index)
    {
        // Must come before the load, since the level screen reads the property in its OnStart.
        DemoLevelSelectScene.LevelsDefinition = s_testVariants[index];
        Init.Instance.LoadScene(DemoLevelSelectScene.Path, viewMode: false);
    }

    protected override void Build(UiRect root, UiRect column)
    {
        _buttonGroup = column.Column();
        column.DevButton("Gallery", static () => Init.Instance.LoadScene(GalleryScene.Path, viewMode: false), ButtonRole.Special);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // The loop variables are new in each pass, so each button keeps its own index. The JSON is
        // parsed here just for the title; the level screen parses it again.
        foreach (var (index, variant) in s_testVariants.Index())
            _buttonGroup.DevButton(DemoLevelSelectScene.Read(variant).Title, () => LoadDemoScene(index));
    }
}
