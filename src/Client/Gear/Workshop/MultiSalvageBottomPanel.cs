/*
 * Collects the gear picked for salvage and keeps the total yield up to date. Adding, removing and
 * closing all change the one selection list and then call ShowTotal. The salvage button hands the
 * selection to a SalvageGearModal, and the panel closes itself only after that modal reports a
 * salvage.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>Replaces the menu's bottom bar while gear is selected for salvage, and shows what the selection yields.</summary>
public class MultiSalvageBottomPanel : Component, ITemplate
{
    public delegate void OnMultiSalvageBottomPanelClosed();

    private readonly List<GearInfo> _selectedGearForSalvage = [];
    private ShardAmounts _totalMaterial = null!;

    public event OnMultiSalvageBottomPanelClosed? WhenDone;

    public void Build(UiRect root)
    {
        root.Sized(Theme.ScreenWidth, Theme.BottomBarHeight)
            .At(Anchor.Bottom)
            .Background("tab_bar")
            .Stretch(-400, 0, -400, 0)
            .CatchesPointer = true;
        var row = root.Row(Theme.GapSmall).Stretch(16, 12, 16, 6);
        row.IconButton("icon_close", ButtonRole.Neutral, 84, Close);
        var yield = row.Column(2, Anchor.Center).Grow();
        yield.Text(TextRole.Number, UI_SALVAGE_RESULT).FontSize(24);
        _totalMaterial = ShardAmounts.Add(yield, 52);
        row.Button(ButtonRole.Danger, UI_SALVAGE, OnSalvagePressed).Width(210);
    }

    public bool IsSelected(uint uid) => _selectedGearForSalvage.Exists(entry => entry.GearPiece.Uid == uid);

    public void AddGearPieces(IEnumerable<GearInfo> entries)
    {
        // ToList finishes the check before AddRange changes the list that IsSelected reads.
        // Entries are compared with the earlier selection, not with one another, so a uid should
        // occur once per call.
        _selectedGearForSalvage.AddRange(entries.Where(entry => !IsSelected(entry.GearPiece.Uid)).ToList());
        ShowTotal();
    }

    public void AddGearPiece(GearInfo entry) => AddGearPieces([entry]);

    /// <summary>Pieces are told apart by uid, because the list makes new entries whenever its filter changes.</summary>
    public void RemoveGearPiece(GearInfo entry)
    {
        _selectedGearForSalvage.RemoveAll(selected => selected.GearPiece.Uid == entry.GearPiece.Uid);
        ShowTotal();
    }

    public void Close()
    {
        _selectedGearForSalvage.Clear();
        ShowTotal();
        // Raised after the list is emptied, so a listener that asks IsSelected gets false.
        WhenDone?.Invoke();
    }

    private void ShowTotal() => _totalMaterial.Show(SalvageGearModal.YieldOf(_selectedGearForSalvage.Select(entry => entry.GearPiece)));

    private void OnSalvagePressed()
    {
        if (_selectedGearForSalvage.Count == 0)
        {
            ZQFloatingTextManager.ShowToastText("multi_salvage", MSG_SALVAGE_NONE_SELECTED);
            return;
        }

        // Setup copies the pieces into a list of its own, so the modal can clear that list without
        // touching this selection.
        var modal = SalvageGearModal.Open().Setup(_selectedGearForSalvage);
        modal.OnClosedCallback += () =>
        {
            // A cancelled modal leaves the selection as it was. The panel may have been destroyed
            // while the modal was open, hence the Exists check.
            if (modal.GearWasSalvaged && Exists(this))
                Close();
        };
    }
}
