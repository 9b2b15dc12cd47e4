/*
 * Shows a player's name with one of three clan lines: the clan's name, a "no clan" text or
 * nothing. Build creates all of the parts once, and Setup then fills them and switches each on or
 * off, so it can be called again for another player.
 */
using Brightoak.UI;

namespace LevelUi;

/// <summary>A player's name and clan on the banner that opens a match.</summary>
public sealed class RaceIntroPlayerUi : LevelUiBase, ITemplate
{
    private Label _playerName = null!;
    private Label _clanNameText = null!;
    private Label _noClanNameText = null!;
    private UiImage _clanBanner = null!;

    public void Build(UiRect root)
    {
        root.Sized(440, 110).AsRow(Theme.Gap);
        _clanBanner = root.Image(null, 75, 90);
        var names = root.Column(0, Anchor.Center);
        _playerName = names.PlayerText(TextRole.Title).Outlined();
        _clanNameText = names.PlayerText(TextRole.Number).FontSize(28).Tinted(Theme.Gold);
        _noClanNameText = names.Text(TextRole.Number, LocalizationEntries.UI_NO_CLAN).FontSize(28).Tinted(Theme.MutedOnDark);
    }

    public void Setup(string playerName, string? clanName, string? clanBannerIcon, bool hideClan)
    {
        // A null or empty clan name brings up the "no clan" text, unless hideClan suppresses both
        // lines. The banner needs a visible clan as well as an icon, and its sprite is loaded just
        // in that case.
        var showsClan = !hideClan && !string.IsNullOrEmpty(clanName);
        var showsBanner = showsClan && !string.IsNullOrEmpty(clanBannerIcon);
        _playerName.Text = playerName;
        _clanNameText.Text = clanName ?? "";
        _clanNameText.Object.SetActive(showsClan);
        _noClanNameText.Object.SetActive(!hideClan && !showsClan);
        _clanBanner.Object.SetActive(showsBanner);
        if (showsBanner)
            Init.Instance.LoadSpriteFromAddress(_clanBanner, Globals.GetClanBannerImageAddress(clanBannerIcon));
    }
}
