/*
 * Shows a line of clan news, such as a level gained or a hero received, with an icon. Setup stores
 * the message, and ShowText turns it into a localized sentence through Sentence, both at setup and
 * after a player is renamed. The same stored message decides whether the box can be tapped and, in
 * OnClicked, which modal opens.
 */
using Brightoak.UI;
using Proto.Plinx;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>News of what a member has achieved or found.</summary>
public class ChatInfoMessageBox : ChatMessage, ITemplate
{
    /// <summary>
    /// Types without an entry here show no icon, so a new type needs an entry here as well as an
    /// arm in Sentence.
    /// </summary>
    private static readonly Dictionary<InfoMessageType, string> _iconAddresses = new()
    {
        [InfoMessageType.PlayerLevelUp] = "player_level_icon",
        [InfoMessageType.AreaCompleted] = "area_icon",
        [InfoMessageType.DungeonFloorCompleted] = "elemental_icon",
        [InfoMessageType.HeroReceived] = "epic_rare_card_icon",
        [InfoMessageType.SpellReceived] = "epic_rare_card_icon",
        [InfoMessageType.TrophyMilestoneReached] = "trophy_road_icon",
        [InfoMessageType.ProductBonusForClan] = "chat_gift_icon",
    };

    private ScalingButton _button = null!;
    private LocalizedRichText _messageText = null!;
    private UiImage _messageIcon = null!;
    private ChatInfoMessage _infoMessage = new();

    public override float SpacingY => 15;

    public void Build(UiRect root)
    {
        _button = root.Sized(BoxWidth, 70).At(Anchor.Top).Tappable(OnClicked).Sized(BoxWidth, 70);
        var row = _button.Face().AsRow(10, Anchor.Left).Backed(PanelStyle.Violet).Padding(14, 2, 16, 6);
        _messageIcon = row.Image(null, 54);
        _messageText = row.Body().FontSize(25).Left().Fitted().Height(60).Grow();
    }

    public ChatInfoMessageBox Setup(ChatInfoMessage info)
    {
        _infoMessage = info;
        Describe(new ChatPlayerInfo(info.PlayerId, info.PlayerName));
        ShowText();
        // Switches the icon off when the type has no entry, so a reused box doesn't keep the
        // picture of its last message.
        _messageIcon.Enabled = _iconAddresses.TryGetValue(info.Type, out var icon);
        if (icon is not null)
            Init.Instance.LoadSpriteFromAddress(_messageIcon, Globals.GetChatInfoMessageIcon(icon), releaseAfterLoad: true);
        return this;
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo)
    {
        // ShowText reads the name from the message, so the new one is written there first. It is
        // stored unescaped, because ShowText escapes it each time.
        _infoMessage.PlayerName = newInfo.displayName;
        ShowText();
    }

    private static string Word(Proto.Rarity rarity) => LocalizationGlobals.GetLocalizedKey(rarity).GetLocalizedString();

    /// <summary>Null if the news is about something that this version of the game doesn't know.</summary>
    private static (LocalizationGlobals.LocalizedKey Key, object[] Details)? Sentence(ChatInfoMessage info) =>
        info.Type switch
        {
            InfoMessageType.PlayerLevelUp => (UI_CLAN_MESSAGE_REACHED_LEVEL, [info.PlayerLevel]),
            InfoMessageType.AreaCompleted when World.GetAreaDef(info.Area) is { } area => (
                UI_CLAN_MESSAGE_COMPLETED_AREA,
                [area.LocalizedTitle.GetLocalizedString(), LocalizationGlobals.GetLocalizedDifficulty(info.Difficulty)]
            ),
            InfoMessageType.DungeonFloorCompleted => (UI_CLAN_MESSAGE_COMPLETED_FLOOR, [info.DungeonFloor]),
            InfoMessageType.HeroReceived when info.Hero.GetHeroDef() is { } hero && info.Hero.GetHeroCharacterAsset() is { } asset => (
                UI_CLAN_MESSAGE_GOT_HERO,
                [Word(hero.Rarity), asset.LocalizedName.GetLocalizedString()]
            ),
            InfoMessageType.SpellReceived when World.GetSpellDef(info.Spell) is { } spell && info.Spell.GetSpellAsset() is { } asset => (
                UI_CLAN_MESSAGE_GOT_SPELL,
                [Word(spell.Rarity), asset.LocalizedName.GetLocalizedString()]
            ),
            InfoMessageType.TrophyMilestoneReached => (UI_CLAN_MESSAGE_REACHED_TROPHIES, [info.Trophies]),
            InfoMessageType.ProductBonusForClan => (UI_CLAN_MESSAGE_CLAN_WIDE_REWARD_GENERIC, []),
            _ => null,
        };

    private void ShowText()
    {
        // Arms of Sentence with a "when" guard fall through to null if the area, hero or spell
        // can't be found, and the general "unknown_news" text is shown instead.
        var sentence = Sentence(_infoMessage);
        var (key, details) = sentence ?? (ClanText("unknown_news"), []);
        // The player's name is the first argument and the details follow: level 12 reached by
        // "Foo" gives ["Foo", 12]. Translations depend on this order.
        _messageText.Show(key, [_infoMessage.PlayerName.EscapeRichText(), .. details]);
        // The "or" parts form a single pattern, so the null check applies to all three types. A
        // hero or spell that Sentence couldn't resolve therefore can't be tapped.
        _button.Interactable =
            sentence is not null
            && _infoMessage.Type is InfoMessageType.HeroReceived or InfoMessageType.SpellReceived or InfoMessageType.ProductBonusForClan;
    }

    /// <summary>
    /// Handles the same three types that ShowText makes tappable; keep the two lists in step. The
    /// hero or spell is created at level 1, since the message is used only for its id.
    /// </summary>
    private void OnClicked()
    {
        if (_infoMessage.Type == InfoMessageType.HeroReceived)
            InspectHeroModal
                .OpenRespectingStickyFlags()
                .SetHero(InspectModalTools.CreateHero(_infoMessage.Hero, 1), Modal.InspectModalViewMode.Examine);
        else if (_infoMessage.Type == InfoMessageType.SpellReceived)
            InspectSpellModal.Open().SetSpell(InspectModalTools.CreateSpell(_infoMessage.Spell, 1), Modal.InspectModalViewMode.Examine);
        else if (_infoMessage.Type == InfoMessageType.ProductBonusForClan)
            InboxModal.Open();
    }
}
