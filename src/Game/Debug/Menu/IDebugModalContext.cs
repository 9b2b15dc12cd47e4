/// <summary>A modal or scene root that adds a page of its own to a debug menu opened over it.</summary>
public interface IDebugModalContext<TPage>
    where TPage : struct, Enum
{
    /// <summary>Fills the context page. Returning false drops the page.</summary>
    bool AddElements(DebugModalBase<TPage>.DebugPage page);
}
