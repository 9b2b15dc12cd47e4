/*
 * Shows one clan as a tappable row with banner, name, member count, lock and trophies. Build
 * creates the widgets and has to run before Setup, which fills them and keeps the clan's key. A
 * tap comes later and opens InspectClanModal with that key.
 */
using Brightoak.UI;
using static ClanScreens;

/// <summary>One clan in the browser's list.</summary>
public class MenuClanBar : Component, ITemplate
{
    private Label _memberCountText = null!;
    private Label _nameText = null!;
    private Label _trophyCount = null!;
    private UiImage _bannerIconImage = null!;
    private UiImage _lockIconImage = null!;
    private string _clanDbKey = "";

    public void Build(UiRect root)
    {
        var row = root.AsColumn().Tappable(OnButtonPressed).Wide().Face().AsRow(Theme.Gap, Anchor.Left).Backed(PanelStyle.Paper);
        _bannerIconImage = row.Image(null, 75, 90);
        var texts = row.Column(0, Anchor.Left).Grow();
        _nameText = texts.PlayerText(TextRole.Heading).Left().Height(46);
        var members = texts.Row(Theme.GapSmall, Anchor.Left);
        members.Image("icon_people", 38);
        _memberCountText = members.Literal(TextRole.Caption).Left().Width(90);
        _lockIconImage = members.Image("icon_lock", 38);
        _trophyCount = row.Amount("icon_trophy", 56, plate: true).Label;
    }

    public void Setup(string clanName, int memberCount, int trophyCount, string bannerIcon, string clanDbKey, bool showLock)
    {
        _nameText.Text = clanName;
        _trophyCount.Text = trophyCount.ToString();
        // Shows members against the configured capacity: 12 members with a capacity of 30 would
        // read "12/30".
        _memberCountText.Text = $"{memberCount}/{ClanConfig.MemberCapacity}";
        _lockIconImage.Enabled = showLock;
        _bannerIconImage.ShowBanner(bannerIcon);
        // Kept because the tap handler takes no arguments and can learn only from this field which
        // clan to open.
        _clanDbKey = clanDbKey;
    }

    public void OnButtonPressed() => InspectClanModal.Open().Setup(_clanDbKey);
}
