/*
 * Shows one stat bonus as an icon, a name and a value. Build creates the three parts, and Setup
 * fills them from a stats pair, which writes its own localized name and value into the labels.
 */
using Brightoak.UI;
using static StatsOutputTools.StatsOutputData;

/// <summary>One bonus of a soul: a row 48 high.</summary>
public class HeroSoulStatItem : Component, ITemplate
{
    private AsyncImageLoader _statIconImage = null!;
    private LocalizedRichText _statNameText = null!;
    private LocalizedRichText _statEffectText = null!;

    public void Build(UiRect root)
    {
        root.AsRow(Theme.GapSmall).Height(48).Wide();
        _statIconImage = root.AsyncImage(44);
        _statNameText = root.Body().FontSize(27).Fitted().Left().Height(48).Grow();
        _statEffectText = root.Text(TextRole.Number).FontSize(30).Tinted(Theme.GoodBright).Right();
    }

    /// <summary>
    /// The icon is loaded by the address that belongs to the stat type; calling this again replaces
    /// all three parts.
    /// </summary>
    public void Setup(StatsPair statsPair)
    {
        _statIconImage.LoadSpriteByAddress(Globals.GetStatBonusSpriteAddress(statsPair.StatType));
        statsPair.SetupLocalizedName(_statNameText);
        statsPair.SetupLocalizedValue(_statEffectText);
    }
}
