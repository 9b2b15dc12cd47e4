/*
 * Draws a rank number on a coloured disc. Show picks the colour from the rank and can be called
 * again whenever a row is reused.
 */
namespace Brightoak.UI;

/// <summary>A rank on a disc, which is gold, silver or bronze for the first three.</summary>
internal sealed class RankBadge : Component, ITemplate
{
    private static readonly Color[] s_medals = [Theme.Gold, Color.FromHex("C9D3E3"), Color.FromHex("DE8E4E")];

    private UiImage _rim = null!;
    private UiImage _disc = null!;
    private Label _rankText = null!;

    public void Build(UiRect root)
    {
        _rim = root.Sized(68, 68).Image("circle", 68).Tinted(Theme.Ink);
        _disc = root.Image("circle", 60);
        _rankText = root.Number().Stretch(7, 4, 7, 4);
    }

    public void Show(int rank, bool medalColors)
    {
        // The range check also guards the array: ranks 1 to 3 become indexes 0 to 2. Other ranks
        // get the violet disc without a rim.
        var hasMedal = medalColors && rank is >= 1 and <= 3;
        _rim.Enabled = hasMedal;
        _disc.Color = hasMedal ? s_medals[rank - 1] : Theme.Violet;
        _rankText.Text = rank.ToString();
    }
}
