/*
 * Holds one performance figure and mirrors it on the shared debug overlay. SetEnabled adds or
 * removes the graph, the Add methods feed it, and UpdateLabel writes a text from the values the
 * overlay reports for that graph. GraphId ties the two together and is INVALID_DRAWER_ID after
 * Destroy. The instances share one static builder for their labels, so labels have to be built one
 * after another and not from several threads.
 */
using System.Text;
using Morrowen.DebugDraw;
using Morrowen.Utils.Runtime.Extensions;
using Drawer = Morrowen.DebugDraw.Drawer;

/// <summary>One statistic with a graph and a label on the debug overlay. Without an overlay it only records the last value.</summary>
public sealed class PerformanceTrackerStat(
    int size,
    Color color,
    Drawer.GraphType graphType,
    int decimalPlaces,
    int decimalAt,
    float primaryMarking,
    float gridSpacing,
    float initialPeak,
    bool adjustPeak,
    string title,
    string unitName = "",
    string statName = ""
)
{
    private static readonly StringBuilder s_label = new(200);

    /// <summary>
    /// Formatted once, since the marking can't change after construction while the label is rebuilt
    /// again and again.
    /// </summary>
    private readonly string _primaryMarkingStr = StringTools.FloatToNewString(primaryMarking, decimalPlaces, 0);
    private uint _textDebugId;
    /// <summary>
    /// Set by the first Add with two values and not cleared again; from then on a Value graph's
    /// label shows the second number too.
    /// </summary>
    private bool _useShadow;

    public string Name { get; } = statName == "" ? title : statName;
    public float PrimaryMarking => primaryMarking;
    public uint GraphId { get; set; }
    public float Last { get; private set; }

    /// <summary>
    /// Looked up at each use, so a stat may be created before the overlay exists and takes it up
    /// later.
    /// </summary>
    private static Drawer? Overlay => Exists(Init.Instance) ? Init.Instance.DebugScreen : null;

    public void SetEnabled(bool enable)
    {
        // The id check keeps a repeated enable from adding a second graph. Without an overlay
        // nothing is added and the id stays invalid, so SetEnabled has to be called again once
        // there is one.
        if (!enable)
            Destroy();
        else if (GraphId == Drawer.INVALID_DRAWER_ID && Overlay is { } overlay)
            GraphId = overlay.AddGraph(graphType, 0, 0, 100, 100, color, size, initialPeak, primaryMarking, gridSpacing, adjustPeak);
    }

    public void Add(float value)
    {
        Last = value;
        Overlay?.AddSampleToGraph(GraphId, value, 0);
    }

    public void Add(float value, float value2)
    {
        Last = value;
        _useShadow = true;
        Overlay?.AddSampleToGraph(GraphId, value, value2);
    }

    /// <summary>
    /// Has to be called every frame for the label to stay up. Edge graphs show the title alone; a
    /// graph type not handled here throws.
    /// </summary>
    public void UpdateLabel(float x, float y)
    {
        s_label.Clear().Append(title);
        if (graphType is Drawer.GraphType.Value or Drawer.GraphType.Delta)
            AppendValues(s_label);
        else if (graphType != Drawer.GraphType.Edge)
            throw new ArgumentOutOfRangeException(nameof(graphType), graphType, null);

        // A cached view of the shared builder never looks changed; the timeout of 0 makes it a new text in every frame.
        Overlay?.AddOrUpdateText(ref _textDebugId, 0, ReadOnlyString.CreateRef(s_label), true, x, y);
    }

    public void AppendUnitName(StringBuilder label)
    {
        if (unitName != "")
            label.Append(' ').Append(unitName);
    }

    public void Destroy()
    {
        Overlay?.RemoveGraph(GraphId);
        // Marks the graph as gone, which lets SetEnabled add a new one.
        GraphId = Drawer.INVALID_DRAWER_ID;
    }

    private void AppendValues(StringBuilder label)
    {
        // Without an overlay both values are 0. A Value graph titled Frame with the unit ms gives
        // a label of the form "Frame 12 ms / 4 ms [16 ms]", where the number in brackets is the
        // primary marking and the part after the slash needs a second value.
        var (value, shadow) = Overlay?.GetGraphValues(GraphId) ?? (0, 0);
        AppendUnitName(label.Append(' ').AppendNoAlloc(value, decimalPlaces, decimalAt));
        if (graphType == Drawer.GraphType.Value && _useShadow)
            AppendUnitName(label.Append(" / ").AppendNoAlloc(shadow, decimalPlaces, decimalAt));
        AppendUnitName(label.Append(" [").Append(_primaryMarkingStr));
        label.Append(']');
    }
}
