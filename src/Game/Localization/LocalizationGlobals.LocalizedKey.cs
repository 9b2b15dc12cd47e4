public static partial class LocalizationGlobals
{
    /// <summary>Names a text. Keys are shared and never change.</summary>
    public partial class LocalizedKey(string? table, string? entry, IList<object>? arguments)
    {
        public string Table { get; } = table ?? "";
        public string Entry { get; } = entry ?? "";
        public IList<object>? Arguments { get; } = arguments;
    }
}
