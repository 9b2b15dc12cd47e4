public abstract partial class DebugModalBase<TPage>
{
    public const string MainMenuSceneTag = "MainMenu";
    public const string LevelSceneTag = "Level";

    private readonly record struct SearchResult(float Priority, DebugPage.DebugElement Element);

    private readonly HashSet<string> _tags = [];
    private bool _useFilters = true;
    private float _searchTolerance = 0.6f;
    private string _searchString = "";

    /// <summary>
    /// Each call adds its handlers again, so a second one would make a click on the filter flip it
    /// twice.
    /// </summary>
    private void BindSearchControls()
    {
        _searchField.ValueChanged.Add(text => OnSearch(text, false));
        _filterToggle.OnClick.Add(ToggleFilters);
        // The slider is set silently and before its handler is added, so showing the initial
        // tolerance starts no search.
        _searchToleranceSlider.SetSilently(_searchTolerance);
        SetSearchTolerance(_searchTolerance);
        _searchToleranceSlider.ValueChanged.Add(tolerance =>
        {
            SetSearchTolerance(tolerance);
            // The query is the same as before, so without force OnSearch would return early and
            // the new tolerance would have no effect on the results.
            OnSearch(_searchString, true);
        });
    }

    private void ToggleFilters()
    {
        _useFilters = !_useFilters;
        _filterToggle.SetToggle(_useFilters);
        // The tabs go first because this may change the current page, which Rebuild then shows.
        FilterTabs();
        Rebuild();
        SetFilterText();
    }

    private void BuildFilteringTags()
    {
        // Tags from an earlier place must go, or their pages would still pass the filter.
        _tags.Clear();
        _tags.Add(Scenes.Active.Name);
        if (ModalBelow() is { } modal)
            _tags.Add(modal.ModalName);
    }

    private bool IsAllowed(DebugFilterable filterable) => !_useFilters || filterable.FulfilsFilter(_tags);

    /// <summary>Hides the tabs that the filter leaves empty. If the current one is among them, the next shown tab is selected, if there is one.</summary>
    private void FilterTabs()
    {
        foreach (var (id, tab) in _pageTabs)
            tab.Object.SetActive(!_useFilters || _pages[id].FulfilsFilter(_tags) && !_pages[id].AreAllChildrenFiltered(_tags));

        var pages = Enum.GetValues<TPage>();
        // A page that isn't a value of the enum has index -1, which becomes 0. With pages A, B, C,
        // D and C current, the order tried is C, D, A, B, so a current page that is still visible
        // wins.
        var current = Math.Max(Array.IndexOf(pages, _currentPage), 0);
        foreach (var page in pages[current..].Concat(pages[..current]))
        {
            // Also skips a page that has no tab.
            if (_pageTabs.GetValueOrDefault(page)?.Object.ActiveSelf != true)
                continue;
            SetPage(page, true);
            return;
        }
    }

    private void SetFilterText() => _filterStringText.Text = "Current Filters: " + (_useFilters ? string.Join(',', _tags) : "");

    private void SetSearchTolerance(float v)
    {
        _searchTolerance = v;
        _searchToleranceText.Text = $"Tolerance: {v}";
    }

    private void OnSearch(string searchString, bool force)
    {
        var query = searchString.ToLowerInvariant();
        // Compares the lowered text, so changing only the case of a letter starts no new search.
        if (!force && query == _searchString)
            return;
        _searchString = query;
        _tabGroup.Object.SetActive(query == "");
        _searchInProgressText.Object.SetActive(query != "");
        if (query == "")
            Rebuild();
        else
            ShowElements(Search(query.Split()));
    }

    /// <summary>The hits of each page under its title, the best last.</summary>
    private List<DebugPage.DebugElement> Search(string[] words)
    {
        List<DebugPage.DebugElement> found = [];
        foreach (var page in _pages.Values)
        {
            // An element's score is the average, over the query words, of the best match among its
            // title words. Scores of 1 and 0.4 average 0.7 and pass a tolerance of 0.6; a score
            // equal to the tolerance doesn't.
            var hits = page
                .Elements.Where(element => element.ShowInSearch && IsAllowed(element))
                .Select(element => new SearchResult(words.Average(word => BestMatch(element, word)), element))
                .Where(result => result.Priority > _searchTolerance)
                .OrderBy(static result => result.Priority)
                .ToList();
            if (hits.Count > 0)
                found.AddRange([new DebugPage.DebugTitle(page.PageTitle), .. hits.Select(static hit => hit.Element)]);
        }
        return found;
    }

    /// <summary>
    /// The result is used as a likeness, where more is better. The maximum starts at 0, so a score
    /// is never negative.
    /// </summary>
    private static float BestMatch(DebugPage.DebugElement element, string word) =>
        element.TitleSearchStrings.Select(title => StringTools.LevenshteinDistance(title, word)).Aggregate(0f, MathF.Max);
}
