public abstract partial class DebugModalBase<TPage>
{
    public sealed partial class DebugPage(TPage pageId, string pageTitle, bool showOptionText) : DebugFilterable
    {
        public TPage PageId => pageId;
        public string PageTitle => pageTitle;
        public bool ShowOptionText => showOptionText;
        public List<DebugElement> Elements { get; } = [];

        public DebugTitle AddTitle(string title) => AddElement(new DebugTitle(title));

        /// <summary>
        /// Returns the button as its own type, so that a caller can go on with SetColor.
        /// </summary>
        public DebugButton AddButton(string title, Action onClick) => AddElement(new DebugButton(title, onClick));

        public DebugCheckButton AddButtonCheck(DebugCheckButton button) => AddElement(button);

        public DebugCheckButton AddButtonCheck(string title, bool current, Action<bool> onClick) =>
            AddElement(new DebugCheckButton(title, current, onClick));

        /// <summary>
        /// A null state counts as false. The button still flips its own state on each click, but
        /// the action isn't told the new value.
        /// </summary>
        public DebugCheckButton AddButtonCheck(string title, bool? current, Action onClick) =>
            AddButtonCheck(title, current ?? false, _ => onClick());

        /// <summary>
        /// Without hide arguments the button steps through all values of the enum.
        /// </summary>
        public DebugEnumButton<T> AddEnumButton<T>(Func<T, string> titleFunc, T enumVal, Action<T> onChange, params T[] hide)
            where T : struct, Enum => AddElement(new DebugEnumButton<T>(titleFunc, enumVal, onChange, hide));

        public DebugSlider AddSlider(
            Func<float, string> titleFunc,
            float minValue,
            float maxValue,
            float startValue,
            Action<float> onChange,
            bool onContinuousChange
        ) => AddElement(new DebugSlider(titleFunc, minValue, maxValue, startValue, onChange, onContinuousChange));

        /// <summary>Also true for a page without elements.</summary>
        public bool AreAllChildrenFiltered(HashSet<string> tags) => !Elements.Exists(element => element.FulfilsFilter(tags));

        private T AddElement<T>(T element)
            where T : DebugElement
        {
            // The tags are copied at this moment, so give a page its must and any tags before
            // adding elements; later ones don't reach the elements already added. An element can
            // still add tags of its own afterwards.
            PassTagsTo(element);
            // The order of adding is the order of display.
            Elements.Add(element);
            return element;
        }
    }
}
