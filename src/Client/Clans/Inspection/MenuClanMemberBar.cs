/*
 * Shows one clan member as a row with number, icon, name, role, score and a tag for long absence.
 * Build creates the controls; after that the row is filled either by Setup, with SetLastLogin and
 * SetPlayerIconAndFrame adding the rest, or by SetupSimple for a row that only states wins. Both
 * go through Show, which resets the click handlers, so a row can be filled again for another
 * member. Role and TrophyCount are kept for sorting, and the number can be assigned once the order
 * is known.
 */
using Brightoak.UI;
using Proto;
using static ClanScreens;

/// <summary>One member in a clan's list. Pressing it opens their profile.</summary>
public class MenuClanMemberBar : Component, ITemplate
{
    /// <summary>
    /// In seconds, like the Unix times that SetLastLogin compares.
    /// </summary>
    private const long Day = 86_400;
    private const long InactiveAfter = 5 * Day;
    private const long LongInactiveAfter = 14 * Day;

    public Color InactivityYellowTextColor = Theme.Ink;
    public Color InactivityRedTextColor = Color.White;

    private ScalingButton _button = null!;
    private Label _memberNumberText = null!;
    private Label _nameText = null!;
    private LocalizedRichText _memberRoleText = null!;
    private LocalizedRichText _lastLoginText = null!;
    private Label _trophyCount = null!;
    private SceneObject _trophyImage = null!;
    private SceneObject _winsImage = null!;
    private ImageHost _inactivityBox = null!;
    private PlayerIcon _playerIcon = null!;

    public int TrophyCount { get; set; }
    public int WinCount { get; set; }
    public ClanMemberRole Role { get; set; }

    public void Build(UiRect root)
    {
        _button = root.AsColumn().Tappable().Wide();
        var row = _button.Face().AsRow(10, Anchor.Left).Backed(PanelStyle.Paper).Padding(12, 8, 20, 12).MinHeight(72);
        _memberNumberText = row.Literal(TextRole.Heading).FontSize(28).Width(44);
        _playerIcon = row.Widget<PlayerIcon>().Sized(76, 76);
        var texts = row.Column(0, Anchor.Left).Grow();
        _nameText = texts.PlayerText(TextRole.Heading).FontSize(30).Left().Height(40);
        _memberRoleText = texts.Caption().Left();
        // The order of the two pictures matters: SetLastLogin picks index 0 for the shorter
        // absence and 1 for the longer.
        _inactivityBox = row.Images(112, 38, "tag_gold", "tag_red");
        _lastLoginText = _inactivityBox.Object.Rect.Heading().FontSize(22).Stretch(8, 0, 8, 2);
        _trophyImage = row.Image("icon_trophy", 46).Object;
        _winsImage = row.Image("icon_swords", 46).Object;
        _trophyCount = row.Literal(TextRole.Heading).FontSize(30).Right().Width(80);
    }

    public void Setup(
        string memberName,
        ClanShortInfo clanInfo,
        int trophyOrWinCount,
        string playerDbKey,
        ClanMemberRole role,
        ClanMemberRole roleOfLocalPlayer,
        bool showWins
    )
    {
        // Has to come before the click handler is added below, because Show clears the handlers.
        Show(memberName, trophyOrWinCount, showWins, isSimple: false);
        TrophyCount = trophyOrWinCount;
        Role = role;
        _memberRoleText.ShowRole(role);
        // Sets one picture or the other each time, since a reused row may have been the player's
        // own before.
        _button.Face().Object.Get<UiImage>()!.SetArt(playerDbKey == LocalPlayer.PlayerId ? "panel_highlight" : "panel_paper");
        _button.OnClick.Add(() => InspectPlayerModal.Open()?.Setup(memberName, playerDbKey, role, clanInfo, roleOfLocalPlayer));
    }

    /// <summary>A name and its wins, and nothing to press.</summary>
    public void SetupSimple(string memberName, int wins)
    {
        Show(memberName, wins, showWins: true, isSimple: true);
        // Show doesn't touch the inactivity tag, so it is hidden here.
        _inactivityBox.SetShown(false);
    }

    public void SetPlayerIconAndFrame(PlayerIconId iconId, PlayerIconFrameId frameId) => _playerIcon.Setup(iconId, frameId);

    /// <param name="time">Unix seconds; 0 or less if unknown.</param>
    public void SetLastLogin(long time)
    {
        // An unknown time counts as no absence, which hides the tag. Six and a half days are
        // 561,600 seconds and lie between the limits of 432,000 and 1,209,600, so the gold tag
        // appears and the division by Day rounds down to 6. From exactly 14 days on, the red one
        // is used.
        var elapsed = time > 0 ? LocalPlayer.ServerTimeRaw - time : 0;
        _inactivityBox.SetShown(elapsed >= InactiveAfter);
        if (elapsed < InactiveAfter)
            return;
        var isLong = elapsed >= LongInactiveAfter;
        _lastLoginText
            .Show(AppTexts.General("ui:number_days"), (int)(elapsed / Day))
            .Tinted(isLong ? InactivityRedTextColor : InactivityYellowTextColor);
        _inactivityBox.SelectSpriteByIndex(isLong ? 1 : 0);
    }

    public void AssignListNumber(int number) => _memberNumberText.Text = number.ToString();

    private void Show(string name, int count, bool showWins, bool isSimple)
    {
        _nameText.Text = name;
        _trophyCount.Text = count.ToString();
        WinCount = count;
        _trophyImage.SetActive(!showWins);
        _winsImage.SetActive(showWins);
        _playerIcon.SetShown(!isSimple);
        _memberRoleText.SetShown(!isSimple);
        // Without this, pressing a reused row would also open the profiles of the members it
        // showed before.
        _button.OnClick.Clear();
        _button.Interactable = !isSimple;
    }
}
