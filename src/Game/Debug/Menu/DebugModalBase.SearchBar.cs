/*
 * Keeps the query, the tolerance and the tags, and answers from them which pages and elements may
 * be shown. The constructor adds the controls to the body, and Bind connects them to two callbacks
 * of the menu. A change is stored first and the callback runs after it, so the menu can ask
 * IsSearching, Search and IsAllowed for the new state. SetTags has to run before the tag filter
 * can give a useful answer.
 */
using Brightoak.UI;

public abstract partial class DebugModalBase<TPage>
{
    /// <summary>Narrows what the menu shows: by tags to what belongs to this place, and by a query to elements with a similar title.</summary>
    private sealed class SearchBar
    {
        private readonly record struct SearchResult(float Priority, DebugPage.DebugElement Element);

        private readonly InputField _searchField;
        private readonly Slider _searchToleranceSlider;
        private readonly Label _searchToleranceText;
        private readonly ScalingButton _filterToggle;
        private readonly Label _filterStringText;
        private readonly HashSet<string> _tags = [];
        private bool _useFilters = true;
        private float _searchTolerance = 0.6f;
        private string _searchString = "";

        public SearchBar(UiRect body)
        {
            _searchField = body.Input(DevText.Of("Search"));
            var tolerance = body.Row();
            _searchToleranceText = tolerance.Literal(TextRole.Caption, "").Width(240);
            _searchToleranceSlider = tolerance.Slider().Grow();
            var filter = body.Row();
            _filterToggle = filter.ToggleButton(DevText.Of("Filter on"), DevText.Of("Filter off"));
            _filterStringText = filter.Literal(TextRole.Caption, "").Grow();
        }

        /// <summary>
        /// Any text counts as a search, even a single space.
        /// </summary>
        public bool IsSearching => _searchString != "";

        /// <summary>
        /// Call it once. The handlers are added to those already there, so after a second call one
        /// click would flip the filter twice.
        /// </summary>
        public void Bind(Action onSearch, Action onFilter)
        {
            _searchField.ValueChanged.Add(text =>
            {
                var query = text.ToLowerInvariant();
                if (query == _searchString)
                    return;
                // Must be stored before the callback, which reads it through IsSearching and
                // Search.
                _searchString = query;
                onSearch();
            });
            _filterToggle.OnClick.Add(() =>
            {
                _useFilters = !_useFilters;
                ShowFilter();
                onFilter();
            });
            // Done silently and before the handler is added, so that the initial value doesn't
            // call onSearch.
            _searchToleranceSlider.SetSilently(_searchTolerance);
            SetSearchTolerance(_searchTolerance);
            _searchToleranceSlider.ValueChanged.Add(tolerance =>
            {
                SetSearchTolerance(tolerance);
                // Runs with an empty query too, so the callback must handle the case where nothing
                // is searched for.
                onSearch();
            });
        }

        /// <summary>
        /// Replaces the earlier tags and copies the given ones, so later changes to the caller's
        /// collection have no effect.
        /// </summary>
        public void SetTags(IEnumerable<string> tags)
        {
            _tags.Clear();
            _tags.UnionWith(tags);
            ShowFilter();
        }

        public bool IsAllowed(DebugFilterable filterable) => !_useFilters || filterable.FulfilsFilter(_tags);

        /// <summary>
        /// With the filter on, the page itself and at least one of its elements must pass. With it
        /// off, even a page without elements is allowed.
        /// </summary>
        public bool HasAllowedElements(DebugPage page) => !_useFilters || page.FulfilsFilter(_tags) && !page.AreAllChildrenFiltered(_tags);

        /// <summary>The hits of each page under its title, the best last.</summary>
        public List<DebugPage.DebugElement> Search(IEnumerable<DebugPage> pages)
        {
            var words = _searchString.Split();
            List<DebugPage.DebugElement> found = [];
            foreach (var page in pages)
            {
                // Each query word takes its best title word, and the average must exceed the
                // tolerance. Two words at 0.9 and 0.2 average 0.55, so the element is dropped at
                // 0.6 and kept at 0.5. Hidden and unsearchable elements aren't scored.
                var hits = page
                    .Elements.Where(element => element.ShowInSearch && IsAllowed(element))
                    .Select(element => new SearchResult(words.Average(word => BestMatch(element, word)), element))
                    .Where(result => result.Priority > _searchTolerance)
                    .OrderBy(static result => result.Priority)
                    .ToList();
                // A page without hits adds no title. The new title has no tags, so it passes the
                // filter when the results are shown.
                if (hits.Count > 0)
                    found.AddRange([new DebugPage.DebugTitle(page.PageTitle), .. hits.Select(static hit => hit.Element)]);
            }
            return found;
        }

        private static float BestMatch(DebugPage.DebugElement element, string word) =>
            element.TitleSearchStrings.Select(title => StringTools.LevenshteinDistance(title, word)).Aggregate(0f, MathF.Max);

        private void ShowFilter()
        {
            // The toggle and the text are set together, so that both follow _useFilters; with the
            // filter off no tags are listed.
            _filterToggle.SetToggle(_useFilters);
            _filterStringText.Text = "Current Filters: " + (_useFilters ? string.Join(',', _tags) : "");
        }

        private void SetSearchTolerance(float v)
        {
            _searchTolerance = v;
            _searchToleranceText.Text = $"Tolerance: {v}";
        }
    }
}
