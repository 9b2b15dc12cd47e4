using Brightoak.UI;
using Proto;
using Proto.Ui;
using ChestContents = Proto.Chest.Types.ChestContents;

/// <summary>A grid of cards that shows what a prize or a chest holds.</summary>
public class ProductContentArea : CardCollection, ITemplate
{
    private CheapGridLayout _contentRootRef = null!;
    private CardBasic _rewardCardTemplate = null!;
    private GridLayoutSetup? _gridLayout;

    public CheapGridLayout ContentRootRef => _contentRootRef;
    public IReadOnlyList<CardBasic> Cards => _cardObjects;

    public void Build(UiRect root) => Build(root, 110, 4, 2);

    public void Build(UiRect root, float cardWidth, int columns, int rows)
    {
        root.Stretch().Object.Get<LayoutValues>()!.Ignore = false;
        root.Wide();
        _contentRootRef = root.Box("Grid").Object.Add<CheapGridLayout>();
        _contentRootRef.ItemSize = new Vec2(cardWidth, CardBasic.HeightFor(cardWidth));
        _contentRootRef.CellSpacing = new Vec2(Theme.GapSmall, Theme.GapSmall);
        _contentRootRef.NominalColumnCount = columns;
        _contentRootRef.NominalRowCount = rows;
        // Beside the grid, which would give even a hidden child a cell.
        _rewardCardTemplate = root.Card(cardWidth).Hidden();
    }

    public int Fill(Prize? prize, GridLayoutSetup? gridLayout, bool showToastOnClick, CardSpriteSettings settings)
    {
        _cardSettings = settings;
        return Fill(prize, gridLayout, showToastOnClick);
    }

    /// <summary>Replaces the cards and returns their number.</summary>
    public int Fill(Prize? prize, GridLayoutSetup? gridLayout, bool showToastOnClick)
    {
        _gridLayout = gridLayout;
        return Fill(prize, showToastOnClick);
    }

    /// <inheritdoc cref="Fill(Prize?, GridLayoutSetup?, bool)"/>
    public int Fill(ChestContents? chestContents, GridLayoutSetup? gridLayout, bool showToastOnClick)
    {
        _gridLayout = gridLayout;
        return Fill(chestContents, showToastOnClick);
    }

    // The area is often filled before the layout around it has given it its size.
    protected override void OnRectChanged() => _contentRootRef.PerformLayout(_gridLayout);

    protected override void OnEnabled() => OnRectChanged();

    protected override int CreateCards(Prize prize, CardUtils.CardTemplateSettings settings) =>
        CreateCards(prize, CardUtils.GenerateCardsFromPrize, settings);

    protected override int CreateCards(ChestContents chestContents, CardUtils.CardTemplateSettings settings) =>
        CreateCards(chestContents, CardUtils.GenerateCardsFromChestContents, settings);

    protected override int CreateCards(ChestReward chestReward, CardUtils.CardTemplateSettings settings) =>
        CreateCards(chestReward, CardUtils.GenerateCardsFromChestReward, settings);

    private int CreateCards<T>(
        T source,
        Action<T, CardSpriteSettings, ICollection<CardSetup>> generate,
        CardUtils.CardTemplateSettings settings
    )
    {
        List<CardSetup> cards = [];
        generate(source, _cardSettings, cards);
        CardUtils.GenerateCardTemplates(cards, settings, GetCardTemplate, _cardObjects);
        _contentRootRef.PerformLayout(_gridLayout);
        return cards.Count;
    }

    private CardBasic GetCardTemplate()
    {
        var card = Instantiate(_rewardCardTemplate, _contentRootRef.Transform);
        card.Object.SetActive(true);
        return card;
    }
}
