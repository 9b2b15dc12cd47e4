/*
 * Shows a spell's card, texts and stats in a modal and requests its level-up. After Open, one of
 * the SetSpell overloads must fill it; the one that takes a list node also enables paging and
 * passes on to the other. A click on upgrade goes through OnClickUpgrade, with a confirmation if
 * an unlock boost would be lost, to PerformUpgradeAction, which sends the spell and takes over the
 * inventory from the reply. Inventory changes trigger RefreshVisuals, which runs SetSpell again.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static StatsOutputTools.StatsOutputData;
using Spell = Proto.Player.Inventory.Types.Spell;

/// <summary>Shows a spell with its numbers, and levels it up.</summary>
public class InspectSpellModal : Modal, ITemplate, IDebugModalContext<CheatPage>
{
    /// <summary>
    /// The stats are filtered by this list, so a stat type needs an entry here to get a row.
    /// </summary>
    private static readonly StatType[] s_rows =
    [
        StatType.Damage,
        StatType.DamageType,
        StatType.Dps,
        StatType.Healing,
        StatType.Hps,
        StatType.Target,
        StatType.Angle,
        StatType.Targets,
        StatType.Radius,
        StatType.KnockBackDist,
        StatType.Duration,
        StatType.SideEffect,
        StatType.SummonCount,
        StatType.SummonLevel,
        StatType.SummonDuration,
        StatType.ChargeGain,
        StatType.Armor,
    ];

    public SceneObject UncollectedOverlay = null!;
    public CardsPanelCard PortraitCard = null!;
    public LocalizedRichText Name = null!;
    public LocalizedRichText Description = null!;
    public LocalizedRichText Rarity = null!;
    public LocalizedRichText Power = null!;
    public ScalingButton PreviousSpellButton = null!;
    public ScalingButton NextSpellButton = null!;

    private UiRect _statRows = null!;
    private UnlockBoostLine _unlockBoostParent = null!;
    private UpgradeArea _upgrade = null!;
    private Spell? _stats;
    /// <summary>
    /// Stays null if the modal was only ever given a bare spell; both page arrows are then hidden,
    /// and a refresh works from _stats.
    /// </summary>
    private LinkedListNode<CardSetup>? _cardSetupNode;
    private InspectModalViewMode _viewMode;

    public ScalingButton UpgradeButton => _upgrade.Button;

    private static Player Player => Init.Instance.Player;

    private static MetaGameTools Rules => Player.MetaGame;

    public static InspectSpellModal Open() => OpenModal<InspectSpellModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out Name, height: 840, tone: Tone.Blue).Spacing(Theme.Gap);
        CloseButton!.Marker(UIElementId.ElementModalGenericClose);
        UncollectedOverlay = body.UncollectedOverlay();

        var header = body.Row(Theme.GapLarge, Anchor.TopLeft).Padding(16, 0, 16, 0);
        PortraitCard = header.Widget<CardsPanelCard>().Sized(190, 274);
        var facts = header.Column(4).Grow();
        Rarity = facts.Fact("icon_crystal", out _).Outlined();
        // Sets the text with a 0 to begin with; ShowDetails later replaces only the argument.
        Power = facts.Fact("icon_fist", out _).Show(UI_POWER_NUMBER, 0);
        Description = facts.Body().FontSize(27).Fitted().Aligned(TextAlign.TopLeft).Height(166);

        _unlockBoostParent = body.Widget<UnlockBoostLine>();
        body.ScrollList(out _statRows, 0, PanelStyle.Inset);
        _upgrade = UpgradeArea.Add(body, this, UI_LEVEL_UP, OnClickUpgrade);
        (PreviousSpellButton, NextSpellButton) = body.PageArrows(
            180,
            () => SetSpell(_cardSetupNode?.Previous),
            () => SetSpell(_cardSetupNode?.Next)
        );
    }

    /// <summary>Shows a card of a sequence, through which the player can then page.</summary>
    public void SetSpell(LinkedListNode<CardSetup>? cardSetupNode)
    {
        // Covers both the end of the sequence and a card that is not a spell. The modal then keeps
        // its current spell and node, so paging does not jump over such a card.
        if (cardSetupNode?.Value is not SpellCardSetup card)
            return;
        _cardSetupNode = cardSetupNode;
        // A spell missing from the inventory is shown as one created at level 1, in the NotOwned
        // mode that rules out upgrading.
        var owned = card.SpellId.GetInventorySpell();
        SetSpell(
            owned ?? InspectModalTools.CreateSpell(card.SpellId, 1),
            owned is null ? InspectModalViewMode.NotOwned : InspectModalViewMode.Owned
        );
    }

    public InspectSpellModal SetSpell(Spell stats, InspectModalViewMode viewMode)
    {
        // Both fields are set before ShowDetails runs, because it reads _viewMode to choose the
        // card.
        _stats = stats;
        _viewMode = viewMode;
        var isOwned = viewMode == InspectModalViewMode.Owned;
        UncollectedOverlay.SetActive(viewMode == InspectModalViewMode.NotOwned);
        var boost = isOwned ? Player.Inventory.GetUnlockSpellBoost(stats.TypeId) : null;
        _unlockBoostParent.Show(boost?.LevelsBoosted ?? 0, boost?.ExpireAt ?? 0);

        var canLevelUp = isOwned && Rules.CanSpellLevelUp(stats);
        ShowDetails(stats, canLevelUp);
        // An owned spell below the top level gets an offer even if it cannot level up yet; the
        // flags passed along tell the upgrade area what is lacking.
        if (isOwned && !Rules.IsMaxSpellLevel(stats.Level))
            _upgrade.Offer(
                Rules.GetGoldRequiredForLevelingUpCard(stats.Level, stats.TypeId),
                Rules.CanAffordSpellLevelUp(stats),
                Rules.CalcXpFromSpellLevelUp(stats.Level),
                canLevelUp
            );
        else
            _upgrade.OfferNothing();

        PreviousSpellButton.Object.SetActive(_cardSetupNode?.Previous is not null);
        NextSpellButton.Object.SetActive(_cardSetupNode?.Next is not null);
        // The check keeps redraws from reporting the same spell again once it is no longer listed
        // as new.
        if (isOwned && Player.Inventory.NewItems?.Spells.Contains(stats.TypeId) == true)
            Rules.ConsumeNewItems(new() { Spells = { stats.TypeId } });
        return this;
    }

    /// <summary>
    /// With a node, SetSpell reads the inventory itself. Without one, an owned spell is fetched
    /// afresh, since _stats may hold an outdated level, and _stats serves only if the inventory has
    /// no such spell.
    /// </summary>
    public void RefreshVisuals()
    {
        if (_cardSetupNode is not null)
            SetSpell(_cardSetupNode);
        else if (_stats is not null)
            SetSpell(_viewMode == InspectModalViewMode.Owned ? _stats.TypeId.GetInventorySpell() ?? _stats : _stats, _viewMode);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnWake() => Player.InventoryChangedEvent += RefreshVisuals;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Without this the player's event would keep the closed modal reachable and redraw it. The
        // null checks allow for Init or the player being gone before the modal.
        Init.Instance?.Player?.InventoryChangedEvent -= RefreshVisuals;
    }

    private void ShowDetails(Spell spell, bool showGains)
    {
        var asset = spell.TypeId.GetSpellAsset()!;
        // An owned card is built from the inventory; in other modes the type and level of the
        // given spell are enough.
        var card = (
            _viewMode == InspectModalViewMode.Owned
                ? CardSetup.CreateSpellCardFromInventory(spell.TypeId)
                : CardSetup.CreateSpellCard(spell.TypeId, spell.Level, 0)
        )!;
        PortraitCard.Setup(card, CardLayoutOption.ShowCardName(false));
        PortraitCard.SetMode(_viewMode == InspectModalViewMode.NotOwned ? CardsPanelCard.Mode.Uncollected : CardsPanelCard.Mode.Collected);
        PortraitCard.SetEnableButtons(false);
        Name.Show(asset.LocalizedName);
        Description.Show(asset.LocalizedDescription);
        Rarity.ShowRarity(card.Rarity);
        Power.SetArguments(MetaGameTools.CalcSpellPower(asset.Def, spell.Level, 0).ToString("0"));

        // The rows are added anew on each call, so old ones must go first or they would pile up.
        _statRows.ClearChildren();
        foreach (
            var pair in StatsOutputTools
                .CreateStatsOutput(asset.Def, spell.Level, spell.Level, null, null, false)
                .Filter(s_rows)
                .StatValues.Values
        )
            StatRow.Add(_statRows, pair, showGains);
    }

    private void OnClickUpgrade()
    {
        // Checked again at the click, because the state may have changed since the button was
        // drawn.
        if (_stats is not { TypeId: var id } || !Rules.CanSpellLevelUp(_stats))
            return;

        // Here the upgrade is handed over as a callback and the method returns, so nothing is sent
        // until the dialog invokes it.
        if (WillLoseBoostIfSpellLevelUp(_stats))
        {
            UnlockBoostLine.ConfirmLoss(MSG_LOSE_SPELL_BOOST_INFO, PerformUpgradeAction, () => ProductFinder.GetUnlockBoostProductInfo(id));
            return;
        }

        UpgradeArea.PlayPurchaseSounds();
        AudioWrapper.Instance?.PostEvent("play_ui_progress_spell_levelup");
        PerformUpgradeAction();
    }

    /// <summary>
    /// True only for the single step that reaches the configured level: with DisabledAtSpellLevel
    /// at 5, a spell at level 4. Without a boost configuration the comparison with null is false. A
    /// boost still on offer counts as well as one the player has.
    /// </summary>
    private static bool WillLoseBoostIfSpellLevelUp(Spell spell) =>
        spell.Level + 1 == Player.MetaGameSetup.UnlockSpellBoost?.DisabledAtSpellLevel
        && (
            Player.Inventory.UnlockSpellBoosts.Any(boost => boost.SpellId == spell.TypeId)
            || ProductFinder.GetUnlockBoostProductInfo(spell.TypeId).Product is not null
        );

    private void PerformUpgradeAction()
    {
        // Spell and card cost are captured before the request, so the callbacks still refer to the
        // upgraded spell if the player pages on or the inventory is replaced meanwhile. A cost of
        // 20 cards is shown as -20.
        var spell = _stats!;
        var cardsUsed = Rules.CalcSpellCardRequirementForNextLevel(spell.Level);
        _upgrade.Send(
            Player.SessionClient.HandleSpellLevelUp(new SpellLevelUpRequest { Spell = spell }),
            reply =>
            {
                // The inventory is updated before saving, so that the save follows the new state.
                Player.UpdateInventoryByServer(reply.NewInventory, "Spell level up");
                Player.SaveGame.Save();
            },
            () => CardSetup.CreateSpellCardFromInventory(spell.TypeId, -cardsUsed, CardSetup.PrefixType.Cross)
        );
    }

    /// <summary>A debug menu opened over this gets an empty context page.</summary>
    bool IDebugModalContext<CheatPage>.AddElements(DebugModalBase<CheatPage>.DebugPage page) => true;
}
