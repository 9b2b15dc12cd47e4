/*
 * Builds the modal's widgets and hands them to the fields that the rest of the class fills. One
 * frame serves both display modes: the celebration row and the button form _levelUpPanels, the
 * progress row and the reward heading form _levelInfoPanels, and SetDisplayMode shows one group
 * and hides the other. The reward list is in neither group, so it stays in both modes.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class PlayerLevelUpModal : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Frame(null, out _title, tone: Tone.Gold);

        var celebration = body.PanelRow(PanelStyle.Violet, Theme.GapLarge).Named("Celebration").Height(260);
        celebration.Object.Get<LayoutGroup>()!.Align = ChildAlign.MiddleCenter;
        var light = celebration.Box("Light").Stretch(6);
        // The rays are added inside this box, so the clip cuts them off at its edges.
        light.Object.Add<ClipRect>();
        light.Rays(760);
        PlayerLevelText = LevelStar(celebration, "large_icon_star", 230);
        _chestImage = celebration.Image(null, 220);

        var progress = body.Row(Theme.GapSmall).Named("Progress");
        _currentLevelText = LevelStar(progress, "icon_star", 104);
        _xpProgressBar = progress.Bar(Tone.Blue, height: 46);
        _nextLevelText = LevelStar(progress, "icon_star", 104);
        _rewardTitleText = body.Heading(UI_REWARDS_AT_LEVEL.CopyWithArguments(1));

        body.ScrollList(out RewardsContent, Theme.GapSmall, PanelStyle.Inset).FitContent(600);
        _rewardTextTemplate = RewardsContent.Widget<LevelUpRewardText>().Hidden();
        _rewardGridTemplate = RewardsContent.Widget<LevelUpRewardGrid>().Hidden();
        var rewardButton = body.Button(ButtonRole.Confirm, UI_COLLECT, OnClosePressed, ButtonSize.Large);
        _confetti = UiSparks.Add(body, UiSparks.Confetti, "Confetti").At(Anchor.Top, 0, -210);

        _levelUpPanels = [celebration.Object, rewardButton.Object];
        _levelInfoPanels = [progress.Object, _rewardTitleText.Object];
    }

    /// <summary>
    /// Font and margins scale with the star: a size of 230 gives a font size of 87.4, and 104 gives
    /// 39.52.
    /// </summary>
    private static Label LevelStar(UiRect parent, string art, float size) =>
        parent.Image(art, size).Object.Rect.Number().FontSize(size * 0.38f).Stretch(size * 0.2f, size * 0.06f, size * 0.2f, 0);
}
