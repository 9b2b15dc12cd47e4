/*
 * Loads the banner sprites by label and fills a grid with one tappable cell for each. A tap hands
 * the sprite and its name to the callback given to Setup, then closes the modal. The load handle
 * is kept as long as the modal lives and released in OnDestroyed.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>All clan banners, to pick one.</summary>
public class SelectBannerModal : Modal, ITemplate
{
    private UiRect bannerIconsRoot = null!;
    /// <summary>
    /// Null until Setup runs, which is why the release is conditional.
    /// </summary>
    private Handle<IReadOnlyList<Sprite>>? _bannersOperationHandle;

    public static SelectBannerModal Open() => OpenModal<SelectBannerModal>();

    public void Build(UiRect root) =>
        Frame(UI_SELECT_CLAN_BANNER, tone: Tone.Blue).ScrollGrid(out bannerIconsRoot, 136, 164, 4, style: PanelStyle.Inset).Height(562);

    public void Setup(string currentlySelected, Action<string, Sprite>? onSelected)
    {
        _bannersOperationHandle = Assets.LoadByLabel<Sprite>(Globals.ADDRESS_CLAN_BANNERS_LABEL);
        _bannersOperationHandle.Completed += load =>
        {
            // Loading can finish after the modal has been closed, when there is no grid left to
            // fill.
            if (!Exists(this))
                return;
            // A load without a result leaves the grid empty. The picture that stands for having no
            // banner is left out.
            foreach (var sprite in (load.Result ?? []).Where(static sprite => !sprite.Name.Contains(Globals.NO_CLAN_BANNER_IMAGE_NAME)))
                Objects.Build(sprite.Name, bannerIconsRoot, choice => BuildChoice(choice.Rect, sprite));
        };

        void BuildChoice(UiRect choice, Sprite sprite)
        {
            var button = choice.Tappable(() =>
            {
                onSelected?.Invoke(sprite.Name, sprite);
                Close();
            });
            var face = button.Stretch().Face().Wide();
            face.Background(sprite.Name == currentlySelected ? "panel_highlight" : "panel_paper");
            face.Image(null).Stretch(12).Tinted(Color.White).Sprite = sprite;
        }
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _bannersOperationHandle?.Release();
    }
}
