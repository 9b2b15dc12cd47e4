using Brightoak.UI;
using Morrowen.Utils.Runtime;
using Proto;
using static LocalizationGlobals;
using static SortingTools;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using GearType = Proto.GearPiece.Types.GearType;

/// <summary>Lists all gear that the player owns, worn or not. In its second mode taps select pieces for salvage.</summary>
public partial class GearPanel : InventorySubPanelBase
{
    public enum GearTypeFilter
    {
        All = 0,
        Attack = 1,
        Defense = 2,
        Magic = 3,
    }

    public enum GearRarityFilter
    {
        All = 0,
        Common = 1,
        Rare = 2,
        Epic = 3,
    }

    private const int BarsPerRow = 4;
    private const float CompactPitch = 177;

    private static GearTypeFilter _gearTypeFilter;
    private static GearRarityFilter _gearRarityFilter;

    private List<GearInfo> _shownGear = [];
    private UiRect _noGearOwnedText = null!;
    private ScrollView _gearScrollView = null!;
    private RecyclingList _scrollController = null!;
    private ScalingButton _listViewButton = null!;
    private ScalingButton _smallViewButton = null!;
    private ScalingButton _typeFilterButton = null!;
    private ScalingButton _rarityFilterButton = null!;
    private ScalingButton _gearSortButton = null!;
    private UiImage _fadeDownImage = null!;
    private ScalingButton _multiSalvageButton = null!;
    private ScalingButton _multiSalvageSelectAllButton = null!;
    private ShardAmounts _gearMaterial = null!;
    private SortGears _gearSort;
    private bool _showCompact;

    // Set only while pieces are being selected.
    private MultiSalvageBottomPanel? _multiSalvageBottomPanel;

    static GearPanel() =>
        EngineHost.OnReset(static () =>
        {
            _gearTypeFilter = GearTypeFilter.All;
            _gearRarityFilter = GearRarityFilter.All;
        });

    private static GearType? FilteredType => _gearTypeFilter == GearTypeFilter.All ? null : (GearType)(_gearTypeFilter - 1);

    private int RowCount => _showCompact ? (_shownGear.Count + BarsPerRow - 1) / BarsPerRow : _shownGear.Count;

    public static bool CanDisplayWithCurrentFilters(GearPieceData piece) =>
        piece.IsShowable()
        && (FilteredType is null || piece.Def().Type == FilteredType)
        && (_gearRarityFilter == GearRarityFilter.All || piece.Def().Rarity == (Rarity)_gearRarityFilter);

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        _gearSort = (SortGears)(Init.Instance.Player.SaveGame.Options?.GearSortIndex ?? 0);
        SetTypeFilterText();
        SetRarityFilterText();
        SetSortFilterText();
        ShowViewButtons();
    }

    public override int GetBadgeNewCount() => Init.Instance?.Player?.Inventory?.NewItems?.GearUids.Count ?? 0;

    public override void OnPlayerInventoryChanged()
    {
        PopulateGearList();
        _gearMaterial.Show(Inventory.Wallet.GearUpgradeMaterial);
    }

    public override bool CloseInnermost()
    {
        var isSelecting = _multiSalvageBottomPanel is not null;
        _multiSalvageBottomPanel?.Close();
        return isSelecting;
    }

    public void GearViewButtonPressed(bool showCompact)
    {
        _showCompact = showCompact;
        ShowViewButtons();
        _scrollController.Init(RowCount);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _gearScrollView.Content!.AnchoredPosition = Vec2.Zero;
    }

    protected override void OnDestroyed()
    {
        _multiSalvageBottomPanel?.WhenDone -= OnMultiSalvageDone;
        base.OnDestroyed();
    }

    private void TypeFilterButtonPressed()
    {
        _gearTypeFilter = EnumTools.CycleOne(_gearTypeFilter);
        SetTypeFilterText();
        PopulateGearList();
    }

    private void RarityFilterButtonPressed()
    {
        _gearRarityFilter = EnumTools.CycleOne(_gearRarityFilter);
        SetRarityFilterText();
        PopulateGearList();
        _gearScrollView.Content!.AnchoredPosition = Vec2.Zero;
    }

    private void SortButtonPressed()
    {
        _gearSort = EnumTools.CycleOne(_gearSort);
        var save = Init.Instance.Player.SaveGame;
        (save.Options ??= new()).GearSortIndex = (uint)_gearSort;
        save.Save();
        SetSortFilterText();
        SortGearBars();
        _scrollController.Refresh();
    }

    private void SetTypeFilterText() =>
        _typeFilterButton.CaptionLabel().Show(FilteredType is { } type ? GearDisplay.TypeKey(type) : LocalizationEntries.UI_ALL);

    private void SetRarityFilterText() =>
        _rarityFilterButton
            .CaptionLabel()
            .Show(_gearRarityFilter == GearRarityFilter.All ? LocalizationEntries.UI_ALL : GetLocalizedKey((Rarity)_gearRarityFilter));

    private void SetSortFilterText() => _gearSortButton.CaptionLabel().Show(GetLocalizedKey(_gearSort));

    private void ShowViewButtons()
    {
        _listViewButton.SetRole(_showCompact ? ButtonRole.Neutral : ButtonRole.Primary);
        _smallViewButton.SetRole(_showCompact ? ButtonRole.Primary : ButtonRole.Neutral);
        _listViewButton.Interactable = _showCompact;
        _smallViewButton.Interactable = !_showCompact;
    }

    private void PopulateGearList()
    {
        _shownGear = GearTools.CreatePlayerGearInfo(CanDisplayWithCurrentFilters, true);
        _shownGear.ForEach(entry => entry.IsSelected = _multiSalvageBottomPanel?.IsSelected(entry.GearPiece.Uid) == true);
        _noGearOwnedText.Object.SetActive(_shownGear.Count == 0);
        SortGearBars();

        // Rebuilding the list jumps to the top, which would be a nuisance after every look at a new piece.
        if (_scrollController.Count != RowCount)
            _scrollController.Init(RowCount);
        else
            _scrollController.Refresh();
    }

    private void SortGearBars()
    {
        var names = StringComparer.InvariantCultureIgnoreCase;
        var sorted = _gearSort switch
        {
            SortGears.Type => _shownGear.OrderBy(entry => entry.Type).ThenBy(entry => entry.Name, names),
            SortGears.Name => _shownGear.OrderBy(entry => entry.Name, names).ThenBy(entry => entry.Type),
            SortGears.Level => Descending(entry => entry.GearPiece.Level),
            SortGears.Rarity => Descending(entry => (int)entry.GearPiece.Def().Rarity),
            SortGears.New => Descending(entry => entry.IsNew ? 1 : 0),
            SortGears.Equipped => Descending(entry => (int)entry.Owner),
            _ => _shownGear.OrderBy(_ => 0),
        };
        _shownGear = [.. sorted.ThenBy(entry => entry.GearPiece.Id)];

        IOrderedEnumerable<GearInfo> Descending(Func<GearInfo, int> key) => _shownGear.OrderByDescending(key).ThenBy(entry => entry.Type);
    }

    private void OnFill(int row, SceneObject item)
    {
        for (var i = 0; i < BarsPerRow; i++)
        {
            var bar = item.Transform.Child(i).Object.Get<MenuGearBar>()!;
            var entry = _shownGear.ElementAtOrDefault(
                _showCompact ? row * BarsPerRow + i
                : i == 0 ? row
                : -1
            );
            bar.Object.SetActive(entry is not null);
            if (entry is null)
                continue;
            SetupMenuGearBar(bar, entry);
            bar.Object.Rect.AnchoredPosition = new Vec2(_showCompact ? (i - 1.5f) * CompactPitch : 0, 0);
        }
    }

    private void SetupMenuGearBar(MenuGearBar bar, GearInfo entry)
    {
        bar.SetGear(entry.GearPiece, -1, false);
        bar.SetNewSignVisibility(entry.IsNew);
        bar.SetOwner(entry.Owner);
        bar.SetSelected(entry.IsSelected);
        bar.SetSize(_showCompact);
        bar.Button.OnClick.Clear();
        bar.Button.OnClick.Add(() => OnBarTapped(bar, entry));
    }

    private void OnBarTapped(MenuGearBar bar, GearInfo entry)
    {
        if (_multiSalvageBottomPanel is not { } selection)
        {
            entry.IsNew = false;
            bar.SetNewSignVisibility(false);
            InspectCompactGearBarModal.Open().Setup(entry.GearPiece, entry.Owner, Modal.InspectModalViewMode.Owned);
            return;
        }

        bar.ToggleSelected();
        entry.IsSelected = bar.IsSelected;
        if (entry.IsSelected)
            selection.AddGearPiece(entry);
        else
            selection.RemoveGearPiece(entry);
    }

    internal void StartMultiSalvage()
    {
        _multiSalvageBottomPanel = ShowMultiSalvage(true);
        _multiSalvageBottomPanel.WhenDone += OnMultiSalvageDone;
    }

    internal void SelectAll()
    {
        _multiSalvageBottomPanel?.AddGearPieces(_shownGear);
        SetAllSelected(true);
    }

    private void OnMultiSalvageDone()
    {
        ShowMultiSalvage(false).WhenDone -= OnMultiSalvageDone;
        _multiSalvageBottomPanel = null;
        SetAllSelected(false);
    }

    private MultiSalvageBottomPanel ShowMultiSalvage(bool on)
    {
        _fadeDownImage.Object.SetActive(on);
        _multiSalvageButton.Object.SetActive(!on);
        _multiSalvageSelectAllButton.Object.SetActive(on);
        _menuScene!.LockToCurrentPanel(on);
        _menuScene.TopBar.Object.SetActive(!on);
        return _menuScene.ShowMultiSalvageBottomPanel(on);
    }

    private void SetAllSelected(bool selected)
    {
        _shownGear.ForEach(entry => entry.IsSelected = selected);
        _scrollController.Refresh();
    }
}
