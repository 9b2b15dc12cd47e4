/*
 * Builds the widget tree of the player profile and stores each widget that changes later in a
 * field of the other half of the class. Build lays out a header, a block of statistics, the two
 * strongest cards, a clan row and a row of management buttons. It fills in no player data:
 * whatever depends on the viewer, the clan or the server's reply starts hidden, and Setup or the
 * reply handler reveals it.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class InspectPlayerModal : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("live:profile_title"), tone: Tone.Blue).Column();
        BuildHeader(body.PanelRow(PanelStyle.Violet, Theme.GapLarge));

        var stats = body.Panel(PanelStyle.Inset, 4);
        _campaignLevelsCompletedText = stats.Stat(AppTexts.General("live:levels_completed"), "icon_flag");
        _heroesUnlockedText = stats.Stat(UI_HEROES_UNLOCKED, "icon_helmet");
        _spellsUnlockedText = stats.Stat(UI_SPELLS_UNLOCKED, "icon_book");
        _playedSinceText = stats.Stat(UI_PLAYED_SINCE, "icon_leaf");
        var login = stats.Row(Theme.GapSmall);
        login.Image("icon_clock", 44);
        login.Body(UI_LAST_LOGIN).Left().Grow();
        _lastLoginText = login.Heading().FontSize(Theme.BodySize).Right();

        var strongest = body.Row();
        _strongestHeroCard = Showcase(strongest, UI_STRONGEST_HERO, out _heroGlow);
        _strongestSpellCard = Showcase(strongest, UI_STRONGEST_SPELL, out _spellGlow);

        var clan = body.PanelRow(PanelStyle.Inset).Padding(20, 8, 20, 8);
        _clanBannerImage = clan.Image(null, 70, 84);
        _clanNameText = clan.Heading().Left().Grow();
        // Clan names are shown as they come, so markup inside a name appears as plain characters
        // instead of styling the text.
        _clanNameText.RichText = false;
        _clanTrophiesParent = clan.Amount("icon_cup").Hidden();

        var actions = body.Row();
        // The three clan actions stay hidden unless the Setup overload that takes roles shows
        // them, because their handlers need the clan passed there.
        _promoteButton = actions.Button(ButtonRole.Confirm, UI_PROMOTE, OnPromoteButtonClicked, ButtonSize.Small).Hidden();
        _demoteButton = actions.Button(ButtonRole.Neutral, UI_DEMOTE, OnDemoteButtonClicked, ButtonSize.Small).Hidden();
        _kickButton = actions.Button(ButtonRole.Danger, UI_KICK, OnKickButtonClicked, ButtonSize.Small).Hidden();
    }

    /// <summary>
    /// Returns the card and hands out its glow, both hidden. ShowCard reveals the two together, so
    /// a player without such a card sees only the titled panel.
    /// </summary>
    private static CardBasic Showcase(UiRect parent, LocalizationGlobals.LocalizedKey title, out UiImage glow)
    {
        var panel = parent.Panel(PanelStyle.Inset, 4).Grow().Padding(8, 10, 8, 12);
        panel.Heading(title).FontSize(28);
        var stage = panel.Box("Stage").Height(214);
        glow = stage.Rays(250).Hidden();
        var card = stage.Card(150, CardParts.Unit).Hidden();
        card.SetEnableButtons(false);
        return card;
    }

    private void BuildHeader(UiRect header)
    {
        _playerIcon = header.Widget<PlayerIcon>().Sized(148, 148);
        // Stays hidden until a reply arrives for the local player, the only one whose icon can be
        // edited here.
        _editPlayerIconIndicatorImage = _playerIcon.Object.Rect.Image("dot_green", 52).At(Anchor.TopRight, 12, 8).Hidden();
        _editPlayerIconIndicatorImage.Object.Rect.Image("icon_edit", 32);

        var texts = header.Column(Theme.GapSmall, Anchor.Left).Grow();
        _playerNameText = texts.PlayerText(TextRole.Title).Left();
        _bannedText = texts.Text(TextRole.Number, UI_ACCOUNT_BANNED).Left().Tinted(Theme.BadBright).Hidden();
        var line = texts.Row();
        _playerTrophyCountText = line.Amount("icon_cup", 56).Label;
        line.Spacer();
        line.Button(ButtonRole.Neutral, UI_BATTLE_HISTORY, OpenArenaHistory, ButtonSize.Small).Width(230);
    }
}
