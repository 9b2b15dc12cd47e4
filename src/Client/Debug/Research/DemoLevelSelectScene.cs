/*
 * Lists the levels of one play-test variant as buttons. The variant arrives as JSON in the static
 * LevelsDefinition, which has to be set before the scene loads. Build lays out the fixed controls
 * and an empty group; OnStart then parses the JSON, fills the group and gives the tutorial button
 * its action. Back returns to the play-test menu.
 */
using Brightoak.UI;

/// <summary>The levels of a play test.</summary>
public sealed class DemoLevelSelectScene : DevSceneRoot
{
    public sealed class LevelEntry
    {
        public string DisplayName = "";
        public string Path = "";
        public string Icon = "";

        /// <summary>The path of a level that has to be played first, if any.</summary>
        public string UnlockedBy = "";
    }

    public sealed class DemoLevelListDef
    {
        /// <summary>
        /// OnStart relies on these defaults for whatever the JSON leaves out: it loops over Levels
        /// without a null check and compares the path with an empty string.
        /// </summary>
        public string Title = "Untitled";
        public string TutorialLevelPath = "";
        public LevelEntry[] Levels = [];
    }

    public const string Path = "Assets/Scenes/DemoLevelSelect.scene";

    private UiRect _buttonGroup = null!;
    private ScalingButton _tutorialButton = null!;

    /// <summary>
    /// The definition is static and outlives the scene, so the reset hook puts the empty one back;
    /// otherwise the last choice would carry over.
    /// </summary>
    static DemoLevelSelectScene() => EngineHost.OnReset(static () => LevelsDefinition = "{}");

    /// <summary>The JSON of the chosen <see cref="DemoLevelListDef"/>.</summary>
    public static string LevelsDefinition { get; set; } = "{}";

    private static string HowToPlayURL => $"{Settings.DefaultServerUrl}/howtoplay";

    public static DemoLevelListDef Read(string json) => JsonTools.DeserializeWithErrorParsing<DemoLevelListDef>(json, "<unknown>");

    /// <summary>A play test can't start levels, so none ever counts as played either.</summary>
    public static void StartLevel(string path) => throw new NotImplementedException("fixme!");

    public static void OnHowToPlayButtonPressed() => App.OpenUrl(HowToPlayURL);

    public static void OnBackButtonPressed() => Init.Instance.LoadScene(UserResearchMainMenu.Path, viewMode: false);

    public override void OnBackPressed() => OnBackButtonPressed();

    protected override void Build(UiRect root, UiRect column)
    {
        _buttonGroup = column.Column();
        // Made without an action, because the target is only known once OnStart has read the list.
        _tutorialButton = column.DevButton("Tutorial", role: ButtonRole.Confirm);
        column.DevButton("Back", OnBackButtonPressed, ButtonRole.Danger);
    }

    protected override void OnStart()
    {
        base.OnStart();
        var list = Read(LevelsDefinition);
        foreach (var level in list.Levels)
        {
            var button = _buttonGroup
                .Button(
                    ButtonRole.Neutral,
                    DevText.Of(level.DisplayName),
                    () => StartLevel(level.Path),
                    icon: level.Icon == "" ? null : level.Icon
                )
                .Wide();
            // A level that names a predecessor is locked for the whole visit. In the first variant
            // "The camp" names "intro/a", so its button can't be pressed and is drawn at 20%
            // opacity, while "The ford" stays usable.
            if (level.UnlockedBy == "")
                continue;
            button.Interactable = false;
            button.Object.Rect.Group().Alpha = 0.2f;
        }
        if (list.TutorialLevelPath != "")
        {
            _tutorialButton.OnClick.Add(() => StartLevel(list.TutorialLevelPath));
            return;
        }
        // A list without a tutorial isn't an error: the same button then opens the how-to-play
        // page.
        EngineLog.Write(LogLevel.Warning, "No tutorial level path set");
        _tutorialButton.OnClick.Add(OnHowToPlayButtonPressed);
    }
}
