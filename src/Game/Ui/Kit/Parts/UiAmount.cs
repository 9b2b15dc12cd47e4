namespace Brightoak.UI;

/// <summary>An icon with a number beside it.</summary>
public sealed class UiAmount : Component
{
    public UiImage Icon { get; internal set; } = null!;
    public Label Label { get; internal set; } = null!;

    /// <summary>An amount that the player can't afford is written in red.</summary>
    public UiAmount Set(long amount, bool affordable = true)
    {
        Label.Text = amount.ToString();
        Label.Color = affordable ? Color.White : Theme.BadBright;
        return this;
    }
}
