using Brightoak.UI;
using RequirementIcon = Proto.Config.TrophyProgress.Types.Item.Types.RequirementIcon;

/// <summary>The bronze, silver or gold badge of a milestone on the trophy road. It is 76 square.</summary>
public class TrophyMilestone : Component, ITemplate
{
    private UiRect _badgeRoot = null!;
    private UiImage _disc = null!;
    private Label _specialLevel = null!;
    private Label _trophyCountText = null!;

    public void Build(UiRect root)
    {
        _badgeRoot = root.Sized(76, 76).Image("circle", 76).Tinted(Theme.Ink).Object.Rect;
        _disc = _badgeRoot.Image("circle", 68);
        _badgeRoot.Image("icon_cup", 54).At(Anchor.Center, 0, 5);
        _specialLevel = _badgeRoot.Number().FontSize(22).Sized(44, 28).At(Anchor.TopRight, 12, 6);
        _trophyCountText = _badgeRoot.Number().FontSize(24).Sized(84, 30).At(Anchor.Bottom, 0, -6);
    }

    public void Setup(int requiredTrophies, RequirementIcon mode, int level)
    {
        _badgeRoot.SetShown(mode != RequirementIcon.ReqNormal);
        _trophyCountText.Text = requiredTrophies.ToString();
        _specialLevel.Text = level is >= 1 and <= 3 ? new string('I', level) : "";
        _disc.Color = mode switch
        {
            RequirementIcon.ReqBronze => Color.FromHex("C9743A"),
            RequirementIcon.ReqSilver => Color.FromHex("C9D3E3"),
            _ => Color.FromHex("FFE98A"),
        };
    }
}
