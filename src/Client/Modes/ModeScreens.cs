using Proto;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>What the screens of all game modes do alike.</summary>
internal static class ModeScreens
{
    /// <summary>Takes the colour out of locked art.</summary>
    public static Material GreyOut { get; } = CreateGreyOut();

    public static LocalizedKey Text(string name) => AppTexts.General("modes:" + name);

    public static LocalizedKey MetaGameText(string entry) => new(LOC_METAGAME_TEXTS, entry);

    public static string Duration(long seconds) =>
        ToLocalizedTimeFormat(seconds, out var arguments).CopyWithArguments(arguments).GetLocalizedString();

    public static string EnergyCostText(GameplayConfig? config) =>
        config?.GetEnergyLevelCost() is > 0 and var cost ? $"{cost} <sprite=1>" : "";

    public static void StartBattle(GameplayConfig config, bool pickLoadout = true) =>
        Init.Instance.GameModeList.GetDescriptor(config.Mode)?.TriggerStartFlow(pickLoadout, config);

    public static void SetShown(this Component widget, bool shown) => widget.Object.SetActive(shown);

    public static void SetShown(this Transform widget, bool shown) => widget.Object.SetActive(shown);

    /// <summary>Shows one row for each item. Rows are copied from the template as needed, and surplus ones are hidden.</summary>
    public static void ShowRows<TRow, TItem>(this List<TRow> rows, TRow template, IEnumerable<TItem> items, Action<TRow, TItem> setUp)
        where TRow : Component
    {
        template.SetShown(false);
        var count = 0;
        foreach (var item in items)
        {
            if (count == rows.Count)
                rows.Add(Instantiate(template, template.Transform.Parent));
            rows[count].SetShown(true);
            setUp(rows[count++], item);
        }
        foreach (var surplus in rows.Skip(count))
            surplus.SetShown(false);
    }

    /// <summary>An icon button with a caption across its lower edge.</summary>
    public static ScalingButton CaptionedButton(
        this UiRect parent,
        string icon,
        LocalizedKey caption,
        Action onClick,
        ButtonRole role = ButtonRole.Neutral
    )
    {
        var button = parent.IconButton(icon, role, 96, onClick);
        button.Face().Text(TextRole.Number, caption).FontSize(24).Stretch(-14, 76, -14, -14);
        return button;
    }

    private static Material CreateGreyOut()
    {
        var material = new Material("Sprite") { Name = "Grey out" };
        material.SetKeyword("GREYSCALE", true);
        return material;
    }
}
