/*
 * Presents one passive slot of a hero, with its texts, its ranks and the offer to buy the next
 * rank. Setup stores hero, slot and level, resets the offer, and then calls ShowTexts and
 * ShowOffer, which read those fields. The page arrows go through ShowSlot and a successful
 * purchase through the reply, and both come back to Setup. Since the modal is refilled in place,
 * whatever one slot switches on has to be reset for the next.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static LocalizationGlobals;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Shows one of a hero's passives with its ranks, and activates it or ranks it up for essences.</summary>
public class InspectPassiveAbilityModal : Modal, ITemplate
{
    /// <summary>
    /// The order is tied to the cost row: ShowCost zips these with the amounts from Build and with
    /// essence, pure and primal cost. A change here must be made there too.
    /// </summary>
    private static readonly TokenType[] s_tokens = [TokenType.Essence, TokenType.PureEssence, TokenType.PrimalEssence];

    public LocalizedRichText NameText = null!;
    public LocalizedRichText RankText = null!;
    public LocalizedRichText DescriptionText = null!;
    public LocalizedRichText UnlocksAtText = null!;
    public LocalizedRichText LevelUpTitleText = null!;
    public ScalingButton LevelUpButton = null!;
    public LocalizedRichText LevelUpButtonText = null!;
    public SceneObject CostParent = null!;
    public ScalingButton PreviousPassiveButton = null!;
    public ScalingButton NextPassiveButton = null!;

    private readonly List<UiAmount> _costs = [];

    private LocalizedRichText _sourceNote = null!;
    private AsyncImageLoader _icon = null!;
    private UiRect _rankLines = null!;
    /// <summary>
    /// Hero, passive, slot and level are set together in Setup. The arrows, the price and the
    /// request all read them, so changing one alone would mix two passives.
    /// </summary>
    private Hero _hero = new();
    private PassiveId _passiveId;
    private int _passiveIndex;
    private int _passiveLevel;

    private static Player Player => Init.Instance.Player;

    private static MetaGameTools Rules => Player.MetaGame;

    public static InspectPassiveAbilityModal Open() => OpenModal<InspectPassiveAbilityModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out NameText, height: 900, tone: Tone.Green).Spacing(Theme.Gap);
        CloseButton!.Marker(UIElementId.ElementModalGenericClose);
        var header = body.Row(Theme.GapLarge).Padding(20, 0, 20, 0);
        var emblem = header.Column(0).Width(150);
        _icon = emblem.AsyncImage(140);
        RankText = emblem.Heading().FontSize(30).Height(40);
        DescriptionText = header.Body().Fitted().Left().Height(190).Grow();
        _rankLines = body.Panel(PanelStyle.Inset, Theme.GapSmall).Padding(12).Grow().Marker(UIElementId.ElementInspectpassiveRanks);

        var price = body.Box("Price").Height(120);
        UnlocksAtText = price.Heading().FontSize(30).Tinted(Theme.Bad);
        var cost = price.Column(4, Anchor.Center);
        CostParent = cost.Object;
        LevelUpTitleText = cost.Caption();
        var amounts = cost.Row(Theme.GapLarge);
        _costs.AddRange(s_tokens.Select(_ => amounts.Amount("icon_potion", 60, plate: true)));
        _sourceNote = cost.Caption(InspectorTexts.EssenceSource);

        LevelUpButton = body.Button(ButtonRole.Confirm, UI_RANK_UP, OnLevelUpClicked)
            .Width(340)
            .Marker(UIElementId.ElementInspectpassiveActivateButton);
        LevelUpButtonText = LevelUpButton.CaptionLabel();
        (PreviousPassiveButton, NextPassiveButton) = body.PageArrows(
            130,
            () => ShowSlot(_passiveIndex - 1),
            () => ShowSlot(_passiveIndex + 1)
        );
    }

    /// <param name="passiveLevel">0 for a passive that is not activated.</param>
    public InspectPassiveAbilityModal Setup(int passiveIndex, int passiveLevel, bool previousPassiveHasBeenUnlocked, Hero hero)
    {
        _hero = hero;
        _passiveIndex = passiveIndex;
        _passiveLevel = passiveLevel;
        _passiveId = Rules.GetPassiveAtIndex(hero.Id, passiveIndex);
        // The arrows vanish at both ends, which keeps ShowSlot between 0 and PassivesPerHero - 1.
        // With 4 passives the next arrow is hidden at index 3.
        PreviousPassiveButton.Object.SetActive(passiveIndex > 0);
        NextPassiveButton.Object.SetActive(passiveIndex < Player.MetaGameSetup.PassiveRules.PassivesPerHero - 1);
        // The offer starts hidden and disabled, because the early returns here and in ShowOffer
        // rely on it.
        CostParent.SetActive(false);
        LevelUpButton.Interactable = false;
        // ShowTexts only appends lines, so without this the ranks of the previous slot would stay
        // above the new ones.
        _rankLines.ClearChildren();
        if (World.GetPassiveDef(_passiveId) is not { } passive)
            return this;

        ShowTexts(passive);
        ShowOffer(previousPassiveHasBeenUnlocked);
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// The first slot has no predecessor and counts as unlocked; the || also keeps index -1 from
    /// being looked up.
    /// </summary>
    private void ShowSlot(int index) =>
        Setup(index, Rules.GetPassiveLevel(_hero, index), index == 0 || Rules.GetPassiveLevel(_hero, index - 1) > 0, _hero);

    private void ShowTexts(PassiveDef passive)
    {
        var texts = new PassiveTexts(passive, _hero);
        if (passive.IconName != "")
            _icon.LoadSpriteByAddress(Globals.GetCharacterPassiveSpriteAddress(passive.IconName));
        NameText.Show(AppTexts.MetaGame(passive.LocalizedTitle));
        // A passive that is not activated has level 0, so its description is filled with the
        // numbers of rank 1.
        DescriptionText.Show(AppTexts.MetaGame(passive.LocalizedDescription), texts.InterpretDescriptionString(Math.Max(1, _passiveLevel)));
        RankText.Show(_passiveLevel > 0 ? UI_RANK_NUMBER.CopyWithArguments(_passiveLevel) : LocalizationEntries.EMPTY);

        // Ranks count from 1. At level 0 no line matches, so none is highlighted.
        for (var rank = 1; rank <= PassiveRanks.Count(_passiveId); rank++)
        {
            var line = _rankLines
                .PanelRow(rank == _passiveLevel ? PanelStyle.Highlight : PanelStyle.Paper)
                .Padding(20, 4, 16, 4)
                .Height(86);
            line.Heading().Show(UI_RANK_NUMBER, rank).FontSize(28).Left().Width(120);
            line.Literal(TextRole.Body, texts.GetRelevantPassiveLevelText(rank))
                .FontSize(26)
                .Fitted()
                .Left()
                .Height(78)
                .Grow()
                .Tinted(rank == _passiveLevel ? Theme.Text : Theme.Muted);
        }
    }

    /// <summary>
    /// Decides between showing a lock reason, a price or only the maximum rank. It counts on Setup
    /// having hidden the price and disabled the button, and turns them on only where an offer
    /// exists.
    /// </summary>
    private void ShowOffer(bool followsUnlocked)
    {
        var isActive = _passiveLevel > 0;
        var isMax = _passiveLevel >= PassiveRanks.Count(_passiveId);
        var unlockLevel = Rules.GetPassiveHeroLevelUnlockRequirement(_passiveIndex);
        // The hero level is checked first, so a hero who also lacks the previous passive is told
        // about the level. Null means that nothing blocks the purchase.
        var lockReason =
            _hero.Level < unlockLevel ? UI_UNLOCKS_AT_HERO_LEVEL.CopyWithArguments(unlockLevel)
            : !followsUnlocked ? UI_ACTIVATE_PREVIOUS_SKILL
            : null;
        UnlocksAtText.Show(isActive || lockReason is null ? LocalizationEntries.EMPTY : lockReason);
        LevelUpTitleText.Show(isActive ? UI_RANK_UP_COST : UI_ACTIVATION_COST);
        LevelUpButtonText.Show(
            isMax ? UI_MAX_RANK
            : isActive ? UI_RANK_UP
            : UI_ACTIVATE_SKILL
        );
        // && binds before ||, so this returns at the maximum rank, or when the passive is both
        // inactive and locked. An active passive with a lock reason goes on and shows its price,
        // but the last line keeps its button disabled.
        if (isMax || !isActive && lockReason is not null)
            return;

        CostParent.SetActive(true);
        var isAffordable = ShowCost();
        // The note on where essences come from appears only when the player is short of them.
        _sourceNote.SetShown(!isAffordable);
        LevelUpButton.Interactable = isAffordable && lockReason is null;
    }

    /// <summary>Returns whether the player can pay it.</summary>
    private bool ShowCost()
    {
        var element = World.GetHeroDef(_hero.Id)!.ElementalType;
        // The cost is that of the next rank: level 0 asks for rank 1, the activation.
        var (essence, pure, primal) = Rules.GetPassiveCost(_passiveLevel + 1, _passiveIndex);
        foreach (var (amount, token, cost) in _costs.Zip(s_tokens, [essence, pure, primal]))
        {
            var owned = Player.Inventory.GetTokensCountByType(element, token);
            // A token that costs nothing is hidden. With 12 owned and a cost of 30 the label reads
            // "12/30".
            amount.Object.SetActive(cost > 0);
            amount.Icon.SetArt(Globals.GetElementSpriteAddressByType(element, token));
            amount.Set(cost, owned >= cost).Label.Text = $"{owned}/{cost}";
        }
        // The answer comes from the same rule that sets the badge on HeroPassiveAbilityButton, so
        // the two agree on what is affordable.
        return Rules.CanAffordPassiveAtLevel(element, _passiveLevel + 1, _passiveIndex);
    }

    private void OnLevelUpClicked()
    {
        AudioWrapper.Instance?.PostEvent("play_ui_progress_skill_levelup");
        // Blocks input until the request is done; otherwise a second tap could ask for the same
        // rank again.
        InputEnabled = false;
        this.Send(
            Player.SessionClient.LevelUpPassive(
                new LevelUpPassiveRequest
                {
                    HeroId = _hero.Id,
                    NewLevel = _passiveLevel + 1,
                    PassiveId = _passiveId,
                }
            ),
            apply: reply => Player.UpdateInventoryByServer(reply.Inventory, "Passive unlocked / ranked up"),
            show: reply => Setup(_passiveIndex, reply.NewLevel, true, reply.Hero),
            done: () => InputEnabled = true
        );
    }
}
