/*
 * Shows the almanac as a row of section tabs above a scrolling list of article buttons. Build lays
 * out the page and keeps one button as the template; OnStart then takes the almanac from the
 * player's game configuration and has BuildUI make the tabs. SelectSection fills the list for one
 * section, and a press on a row opens AlmanacArticleModal with the same almanac.
 */
using Brightoak.UI;
using Proto.Config;
using SectionEntry = Proto.Config.Almanac.Types.Section.Types.SectionEntry;

/// <summary>The game's guide: a tab for each section, and a button for each of its articles.</summary>
public class AlmanacPanel : MainMenuPanelBase, ITemplate
{
    private readonly List<UiTab> _tabs = [];
    private readonly List<ScalingButton> _almanacButtons = [];
    private UiRect _tabRow = null!;
    private ScalingButton _articleButtonTemplate = null!;
    private Almanac _almanac = new();
    /// <summary>
    /// Kept across rebuilds, so BuildUI reopens the section selected last; at first that is 0.
    /// </summary>
    private int _currentSectionIndex;

    public void Build(UiRect root)
    {
        var body = Page(ModeScreens.Text("almanac"), tone: Tone.Blue);
        _tabRow = body.Row(6);
        body.ScrollList(out var list, style: PanelStyle.Dark);
        _articleButtonTemplate = list.Widget<ScalingButton>(
            static (button, rect) =>
            {
                button._downScale = 0.97f;
                var face = button.Face().AsRow().Backed(PanelStyle.Paper);
                rect.Height(190).Wide();
                face.AsyncImage(150);
                face.Heading().FontSize(Theme.TitleSize).Left().Grow();
                face.Image("icon_right", 48).Tinted(Theme.Violet);
            }
        );
    }

    public void BuildUI()
    {
        // The row and the list are emptied together, because SelectSection matches tabs to
        // sections by position.
        _tabRow.ClearChildren();
        _tabs.Clear();
        foreach (var (index, section) in _almanac.Sections.Index())
        {
            _tabs.Add(_tabRow.Tab(AlmanacArticleModal.KeyOf(section.Title)));
            _tabs[index].OnClick.Add(() => SelectSection(index));
        }
        SelectSection(_currentSectionIndex);
    }

    public void SelectSection(int sectionIndex)
    {
        _currentSectionIndex = sectionIndex;
        foreach (var (index, tab) in _tabs.Index())
            tab.SetSelected(index == sectionIndex);
        // An index without a section, as in an empty almanac, gives no rows instead of an
        // exception.
        _almanacButtons.ShowRows(
            _articleButtonTemplate,
            _almanac.Sections.ElementAtOrDefault(sectionIndex)?.Entries ?? [],
            (button, entry) =>
            {
                button.CaptionLabel().Show(AlmanacArticleModal.KeyOf(GetButtonText(entry)));
                button.Object.GetInChildren<AsyncImageLoader>(true)!.LoadSpriteByAddress(GetButtonImage(entry));
                button.SetOnClick(() => AlmanacArticleModal.Open().SetAlmanac(_almanac).SelectArticle(entry.ArticleId));
            }
        );
    }

    protected override void OnStart()
    {
        _almanac = Init.Instance.Player.GameConfiguration.Almanac ?? new();
        BuildUI();
    }

    /// <summary>
    /// The entry's own text wins unless it is null or blank. Otherwise the article's first block
    /// with a title supplies it, and an unknown article or one without titles gives an empty
    /// string.
    /// </summary>
    private string GetButtonText(SectionEntry entry) =>
        string.IsNullOrWhiteSpace(entry.ButtonText)
            ? AlmanacArticleModal
                .FindArticle(_almanac, entry.ArticleId)
                ?.Content.FirstOrDefault(static block => block.Title is not null)
                ?.Title.Text
                ?? ""
            : entry.ButtonText;

    /// <summary>
    /// Takes the first block that has an image, even if other blocks come before it. Without an
    /// article or an image the book icon stands in.
    /// </summary>
    private string GetButtonImage(SectionEntry entry) =>
        AlmanacArticleModal
            .FindArticle(_almanac, entry.ArticleId)
            ?.Content.FirstOrDefault(static block => block.Image is not null)
            ?.Image.Address
        ?? UiArt.Address("icon_book");
}
