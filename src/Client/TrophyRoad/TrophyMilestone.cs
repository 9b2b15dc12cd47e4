/*
 * Draws a milestone's badge in layers: a dark circle, a smaller coloured disc that leaves a dark
 * rim, a cup, a small plate for the level and the trophy count. Build creates the layers once and
 * keeps those that vary. Setup then fills them for one milestone and may be called again, as it
 * sets each of them anew.
 */
using Brightoak.UI;
using RequirementIcon = Proto.Config.TrophyProgress.Types.Item.Types.RequirementIcon;

/// <summary>The bronze, silver or gold badge of a milestone on the trophy road. It is 76 square.</summary>
public class TrophyMilestone : Component, ITemplate
{
    private UiRect _badgeRoot = null!;
    private UiImage _disc = null!;
    private UiImage _levelPlate = null!;
    private Label _specialLevel = null!;
    private Label _trophyCountText = null!;

    public void Build(UiRect root)
    {
        _badgeRoot = root.Sized(76, 76).Image("circle", 76).Tinted(Theme.Ink).Object.Rect;
        _disc = _badgeRoot.Image("circle", 68);
        _badgeRoot.Image("icon_cup", 54).At(Anchor.Center, 0, 5);
        _levelPlate = _badgeRoot.Image("circle", 30).Tinted(Theme.Ink).At(Anchor.TopRight, 6, 6);
        _specialLevel = _levelPlate.Object.Rect.Number().FontSize(20).Tinted(Theme.Gold).Stretch(2);
        _trophyCountText = _badgeRoot.Number().FontSize(24).Sized(84, 30).At(Anchor.Bottom, 0, -6);
    }

    public void Setup(int requiredTrophies, RequirementIcon mode, int level)
    {
        _badgeRoot.SetShown(mode != RequirementIcon.ReqNormal);
        _trophyCountText.Text = requiredTrophies.ToString();
        // Level 0 hides the plate and with it the "0" that the next line writes.
        _levelPlate.SetShown(level >= 1);
        _specialLevel.Text = level.ToString();
        // Bronze and silver alone are named, so gold shares the last colour with ReqNormal, whose
        // badge is hidden anyway.
        _disc.Color = mode switch
        {
            RequirementIcon.ReqBronze => Color.FromHex("C9743A"),
            RequirementIcon.ReqSilver => Color.FromHex("C9D3E3"),
            _ => Color.FromHex("FFE98A"),
        };
    }
}
