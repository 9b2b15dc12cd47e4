namespace Brightoak.UI;

// Lists whose rows are copied from a template and reused.
public static partial class Kit
{
    /// <summary>Shows one row for each item. Rows are copied from the template as needed, and surplus ones are hidden.</summary>
    public static void ShowRows<TRow, TItem>(this List<TRow> rows, TRow template, IEnumerable<TItem> items, Action<TRow, TItem> setUp)
        where TRow : Component
    {
        template.SetShown(false);
        var count = 0;
        foreach (var item in items)
            setUp(rows.Reuse(count++, template, template.Transform.Parent!), item);
        rows.HideFrom(count);
    }

    /// <summary>Returns a list's item, active. Items are copied from the template when the list is too short, and never destroyed.</summary>
    public static T Reuse<T>(this List<T> items, int index, T template, Transform parent)
        where T : Component
    {
        while (items.Count <= index)
            items.Add(Instantiate(template, parent));
        items[index].Object.SetActive(true);
        return items[index];
    }

    public static void HideFrom<T>(this List<T> items, int index)
        where T : Component
    {
        foreach (var item in items.Skip(index))
            item.Object.SetActive(false);
    }
}
