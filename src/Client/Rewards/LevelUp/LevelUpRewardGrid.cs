/*
 * Shows a heading and below it a grid of cards copied from one hidden template. The Setup
 * overloads set the heading, turn what they are given into CardSetup objects where needed, and end
 * in AddCard. Heroes and spells pass through ShowUnits and gear through ShowGear, and both attach
 * OnCardClickCallback, while a ready list of cards goes in without it. Cards are added to those
 * already in the grid, so each list takes its own instance.
 */
using Proto;
using static CardLayoutOption;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>A heading over a grid of cards, in a list of rewards.</summary>
public class LevelUpRewardGrid : Component, ITemplate
{
    private const float CardWidth = 120;

    private UiRect _gridContent = null!;
    private LocalizedRichText _rewardText = null!;
    private CardBasic _basicCardTemplate = null!;

    public void Build(UiRect root)
    {
        root.AsColumn(Theme.GapSmall).Backed(PanelStyle.Paper);
        _rewardText = root.Heading().FontSize(30);
        _gridContent = root.Grid(CardWidth, CardBasic.HeightFor(CardWidth), 4);
        _basicCardTemplate = _gridContent.Card(CardWidth).Hidden();
    }

    /// <summary>
    /// A plain string is a text id that is looked up in LOC_GENERAL_TEXTS, so the Setup overloads
    /// with a string expect an id and not display text.
    /// </summary>
    public void SetTextKey(string textKey) => SetTextKey(LocalizedKey.FromFullId(textKey, LOC_GENERAL_TEXTS));

    public void SetTextKey(LocalizedKey textKey) => _rewardText.Show(textKey);

    public void Setup(string text, IEnumerable<CharacterTypeId> heroesId) =>
        ShowUnits(text, heroesId.Select(id => CardSetup.CreateHeroCardFromInventory(id)));

    /// <summary>
    /// OfType drops nulls, so a spell id for which no card is created is left out and does not
    /// reach AddCard.
    /// </summary>
    public void Setup(string text, IEnumerable<SpellTypeId> spellsId) =>
        ShowUnits(text, spellsId.Select(id => CardSetup.CreateSpellCardFromInventory(id)).OfType<CardSetup>());

    public void Setup(string text, IEnumerable<GearPiece> gearPieces, Vec2? cellSize = null)
    {
        SetTextKey(text);
        ShowGear(gearPieces.Select(piece => piece.Id), cellSize);
    }

    public void Setup(LocalizedKey text, IEnumerable<GearDef> gearPieces, Vec2? cellSize = null)
    {
        SetTextKey(text);
        ShowGear(gearPieces.Select(def => def.Id), cellSize);
    }

    /// <summary>These cards show their toast instead of an inspector.</summary>
    public void Setup(string text, List<CardSetup> cards, Vec2? cellSize = null)
    {
        SetTextKey(text);
        SetCellSize(cellSize);
        foreach (var card in cards)
            AddCard(card, CardUtils.GetDefaultCardLayoutOption(card.CardType, ShowAmount(false), ShowToastOnClick(true)));
    }

    public void OnCardClickCallback(CardBasic card)
    {
        // A card of another type, or one without a setup, ignores the tap.
        if (card.CardSetup is { CardType: CardType.Hero or CardType.Spell or CardType.Gear or CardType.Chest } setup)
            setup.OpenInspectModalInExamineMode();
    }

    private void ShowUnits(string text, IEnumerable<CardSetup> cards)
    {
        SetTextKey(text);
        foreach (var card in cards)
            AddCard(card, [ShowAmount(false), LevelUpArrowMode(ELevelUpArrowMode.Hidden)]).SetOnClickCallback(OnCardClickCallback);
    }

    private void ShowGear(IEnumerable<GearPiece.Types.GearId> ids, Vec2? cellSize)
    {
        SetCellSize(cellSize);
        foreach (var id in ids)
            AddCard(CardSetup.CreateGearCard(id, 1), CardUtils.GetDefaultCardLayoutOption(CardType.Gear))
                .SetOnClickCallback(OnCardClickCallback);
    }

    private void SetCellSize(Vec2? cellSize)
    {
        // Null keeps the cell size that Build worked out from CardWidth.
        if (cellSize is { } size)
            _gridContent.Object.Get<GridLayout>()!.CellSize = size;
    }

    private CardBasic AddCard(CardSetup card, CardLayoutOption[] options)
    {
        var widget = Instantiate(_basicCardTemplate, _gridContent);
        // The template is hidden, so its copy has to be activated before it can be seen.
        widget.Object.SetActive(true);
        widget.Setup(card, options);
        return widget;
    }
}
