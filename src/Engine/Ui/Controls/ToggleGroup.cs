namespace Brightoak.Engine;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether the one that is on can be switched off by itself.</summary>
    public bool AllowNone { get; set; }

    public Toggle? Active => Members.Find(static member => member.IsOn);

    internal List<Toggle> Members { get; } = [];

    internal bool IsLastOn(Toggle toggle) => Members.TrueForAll(member => member == toggle || !member.IsOn);

    internal void KeepOnly(Toggle toggle, bool tell)
    {
        for (var i = 0; i < Members.Count; i++)
        {
            if (Members[i] == toggle || !Members[i].IsOn)
                continue;
            if (tell)
                Members[i].IsOn = false;
            else
                Members[i].SetSilently(false);
        }
    }
}
