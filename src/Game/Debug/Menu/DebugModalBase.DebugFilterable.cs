public abstract partial class DebugModalBase<TPage>
{
    /// <summary>The tags that decide where a page or an element is shown. Without tags it is shown everywhere.</summary>
    public class DebugFilterable
    {
        private readonly HashSet<string> _mustTags = [];
        private readonly HashSet<string> _anyTags = [];
        private readonly HashSet<string> _noneTags = [];

        public DebugFilterable MustTags(params IEnumerable<string> tags) => Add(_mustTags, tags);

        public DebugFilterable AnyTags(params IEnumerable<string> tags) => Add(_anyTags, tags);

        public DebugFilterable NoneTags(params IEnumerable<string> tags) => Add(_noneTags, tags);

        public bool FulfilsFilter(HashSet<string> tags) =>
            _mustTags.IsSubsetOf(tags) && !_noneTags.Overlaps(tags) && (_anyTags.Count == 0 || _anyTags.Overlaps(tags));

        /// <summary>The none tags are not passed on.</summary>
        private protected void PassTagsTo(DebugFilterable other) => other.MustTags(_mustTags).AnyTags(_anyTags);

        private DebugFilterable Add(HashSet<string> set, IEnumerable<string> tags)
        {
            set.UnionWith(tags);
            return this;
        }
    }
}
