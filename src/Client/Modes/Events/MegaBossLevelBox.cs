/*
 * Draws a boss as a row with his name, a level line, a mark for his defeat and the chest he gives.
 * Build lays the row out and Setup fills it. LevelLine is static so that MegaBossModeModal can
 * show the same line for its current boss.
 */
using Brightoak.UI;
using Level = Proto.Config.MegaBossEvent.Types.Level;

/// <summary>One boss in the list of an event's bosses.</summary>
public class MegaBossLevelBox : Component, ITemplate
{
    private LocalizedRichText _nameText = null!;
    private LocalizedRichText _subTitleText = null!;
    private UiImage _checkmarkImage = null!;
    private ChestPreviewButton _chest = null!;

    public static LocalizationGlobals.LocalizedKey LevelLine(Level boss) =>
        ModeScreens.Text("boss_level").CopyWithArguments(boss.DisplayedLevel, AppTexts.MetaGame(boss.BossType).GetLocalizedString());

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Paper);
        // The chain ends with the check image, so the field holds that and not the skull on which
        // it sits.
        _checkmarkImage = root.Image("icon_skull", 76)
            .Object.Rect.Image("icon_check", 64)
            .Tinted(Theme.GoodBright)
            .At(Anchor.BottomRight, 14, -10);
        var texts = root.Column(0).Grow();
        _nameText = texts.Heading().Left();
        _subTitleText = texts.Caption().Left();
        _chest = root.Widget<ChestPreviewButton>();
    }

    public void Setup(Level bossEventLevel, bool defeated)
    {
        _nameText.Show(AppTexts.MetaGame(bossEventLevel.BossName));
        _subTitleText.Show(LevelLine(bossEventLevel));
        _checkmarkImage.Enabled = defeated;
        // Passed as not won, because the row shows the defeat on the skull instead. After it, the
        // chest can't be tapped any more.
        _chest.Setup(bossEventLevel.RewardWhenDefeated, false, !defeated);
    }
}
