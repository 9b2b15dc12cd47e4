public partial class Modal
{
    /// <summary>
    /// The base is generic, so each page enumeration needs its own test.
    /// </summary>
    public bool IsDebugOptionsModal() => this is DebugModalBase<DebugOptionsPage> or DebugModalBase<CheatPage>;
}
