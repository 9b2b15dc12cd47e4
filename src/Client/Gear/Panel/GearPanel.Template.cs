using Brightoak.UI;
using static LocalizationEntries;

public partial class GearPanel : ITemplate
{
    public void Build(UiRect root)
    {
        var controls = root.AsColumn(Theme.GapSmall).Row(Theme.GapSmall).Named("Controls").Padding(0, 22, 0, 0);
        _typeFilterButton = controls.CycleButton(UI_SORT_BY_TYPE, TypeFilterButtonPressed, 188);
        _rarityFilterButton = controls.CycleButton(UI_SORT_BY_RARITY, RarityFilterButtonPressed, 188);
        _gearSortButton = controls.CycleButton(UI_SORT_BY, SortButtonPressed, 188);
        _listViewButton = controls.IconButton("icon_menu", size: 68, onClick: () => GearViewButtonPressed(false));
        _smallViewButton = controls.IconButton("icon_cards", size: 68, onClick: () => GearViewButtonPressed(true));
        _listViewButton._dimIfNotInteractable = false;
        _smallViewButton._dimIfNotInteractable = false;

        // The recycling list places the rows and sizes the content itself.
        _gearScrollView = root.ScrollList(out var content);
        DestroyNow(content.Object.Get<SizeFitter>());
        DestroyNow(content.Object.Get<VerticalLayout>());
        _scrollController = _gearScrollView.Object.Add<RecyclingList>();
        _scrollController.Row = Objects.Build("Row", content, BuildRow);
        _scrollController.HeightOf = static _ => MenuGearBar.Height;
        _scrollController.Fill = OnFill;
        _fadeDownImage = _gearScrollView.Object.Rect.Wash(Theme.Bad.WithAlpha(0.35f)).Hidden();
        _fadeDownImage.Transform.SiblingIndex = 0;
        _noGearOwnedText = _gearScrollView.Object.Rect.EmptyNote(new("GeneralTexts", "ui:no_gear_listed"), "icon_vest");

        var footer = root.Row().Named("Footer");
        _gearMaterial = ShardAmounts.Add(footer).Hug();
        footer.Spacer();
        _multiSalvageButton = footer.Button(ButtonRole.Danger, UI_SALVAGE, StartMultiSalvage, ButtonSize.Small, "icon_hammer").Width(220);
        _multiSalvageSelectAllButton = footer
            .Button(ButtonRole.Neutral, UI_MULTI_SALVAGE_SELECT_ALL, SelectAll, ButtonSize.Small)
            .Width(220)
            .Hidden();
    }

    private static void BuildRow(SceneObject row)
    {
        row.Rect.Sized(736, MenuGearBar.Height);
        for (var i = 0; i < BarsPerRow; i++)
            row.Rect.Widget<MenuGearBar>($"Bar {i}");
    }
}
