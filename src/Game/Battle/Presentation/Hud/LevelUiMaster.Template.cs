/*
 * Builds the HUD's fixed widgets and fills the fields and properties that the rest of
 * LevelUiMaster reads, so Build has to run before its other members are used. Elements made later
 * on demand go under the "Elements" box, while the buttons of the top panel sit in a separate
 * "Controls" box. Each box has its own SafeArea. The staged fight, the skip button and the fade
 * overlay start hidden.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

namespace LevelUi;

public sealed partial class LevelUiMaster : ITemplate
{
    /// <summary>The height of the row of buttons along the top edge. Elements of the game modes hang below it.</summary>
    public const float TopPanelHeight = 96;

    public void Build(UiRect root)
    {
        root.Stretch();
        FogOfWarUi = root.Widget<FogOfWarUi>();
        _safeAreaParent = root.Box("Elements");
        _safeAreaParent.Object.Add<SafeArea>();
        _stagedFightUi = _safeAreaParent.Widget<StagedFightUi>().Hidden();

        var controls = root.Box("Controls");
        controls.Object.Add<SafeArea>();
        TopPanel = controls.Box("Top panel").Sized(Theme.ScreenWidth, TopPanelHeight).At(Anchor.Top);
        BuildStateButtons(TopPanel.Row(Theme.GapSmall).At(Anchor.Left, 14));

        SettingsButton = TopPanel.Tappable<SmartButton>(null, "Pause").Sized(76, 76).At(Anchor.Right, -14);
        SettingsButton.Face().Background("button_blue");
        SettingsButton.Face().Image("icon_pause", 48).At(Anchor.Center, 0, 3);
        SkipTutorialButton = TopPanel
            .Button(ButtonRole.Neutral, LocalizationEntries.UI_SKIP, size: ButtonSize.Small)
            .Width(140)
            .At(Anchor.Right, -100)
            .Hidden();
        // Starts with alpha 0, which BeginFade takes as leave to choose black or white.
        _fadeOverlay = root.Wash(Color.Black.WithAlpha(0)).Hidden();
    }

    private void BuildStateButtons(UiRect row)
    {
        var auto = AppTexts.General("hud:auto");
        AutoPlayButton = row.Tappable<StateButtonBool>(null, "Auto-play").Sized(108, 68).Marker(UIElementId.ElementLevelAutoplayButton);
        AutoPlayButton.BuildPlates("button_blue", "button_green");
        // The second argument picks a plate by its place in BuildPlates: false shows 0, the blue
        // one, and true shows 1, the green one. The first state listed is the one the button
        // starts in.
        AutoPlayButton.SetStates(new(false, 0, auto), new(true, 1, auto));

        GameSpeedButton = row.Tappable<StateButtonSpeed>(null, "Speed").Sized(76, 68).Marker(UIElementId.ElementLevelGameSpeedButton);
        GameSpeedButton.BuildPlates("button_blue", "button_green");
        GameSpeedButton.SetStates(
            new(GameSpeedMode.Speed1X, 0, AppTexts.General("hud:speed_1x")),
            new(GameSpeedMode.Speed2X, 1, AppTexts.General("hud:speed_2x"))
        );
    }
}
