/*
 * Builds one table line from labels and an optional icon, and keeps the value and gain labels for
 * later updates. One Add returns the row for the caller to fill; the other fills it from a
 * StatsPair at once.
 */
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

namespace Brightoak.UI;

/// <summary>A line of an inspector's table: name, value, and in green what the next upgrade adds.</summary>
internal sealed class StatRow : Component
{
    private LocalizedRichText _value = null!;
    private Label _gain = null!;

    public static StatRow Add(UiRect table, LocalizedKey name, string? icon = null, float fontSize = 27)
    {
        var line = table.Row(6).Height(fontSize * 1.55f).Padding(10, 0, 10, 0);
        if (table.Object.Get<VerticalLayout>() is not null && table.ChildCount % 2 == 1)
            line.Background("rounded").Tinted(Color.White.WithAlpha(0.35f));
        if (icon is not null)
            line.Image(icon, fontSize * 1.35f);
        var title = line.Body(name).FontSize(fontSize).Fitted().Left().Grow();
        // A long name shrinks, down to size 14, and stays on one line.
        title.Wrap = false;
        title.MinSize = 14;

        var row = line.Object.Add<StatRow>();
        row._value = line.Heading().FontSize(fontSize).Right();
        row._gain = line.Literal(TextRole.Heading).FontSize(fontSize).Tinted(Theme.Good).Right();
        row.SetGain("");
        return row;
    }

    /// <summary>
    /// Gains of "5" and "+5" both show as "+5". Without a benefit the gain label stays hidden.
    /// </summary>
    public static void Add(UiRect table, StatsPair pair, bool showBenefit)
    {
        var row = Add(table, pair.LocalizedNameText);
        pair.SetupLocalizedValue(row._value);
        // Some patterns bring a plus sign of their own.
        row.SetGain(showBenefit && pair.ShownBenefit is { HasValue: true } gain ? "+" + gain.GetLocalizedString().TrimStart('+') : "");
    }

    public void SetValue(string text) => _value.SetNonLocalizedText(text);

    public void SetValue(LocalizedKey key) => _value.Show(key);

    public void SetGain(string text)
    {
        _gain.Text = text;
        _gain.Object.SetActive(text != "");
    }
}
