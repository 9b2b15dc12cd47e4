/*
 * Declares the modals around hero souls and a stat row. The modals' static open methods return
 * null, so callers must check the result before they call Setup. The Setup methods and the stat
 * row's Build do nothing, so the row adds no visuals of its own.
 */
using Brightoak.UI;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

// TODO: the modals that the souls panel opens, and a row of a soul's stats.
public partial class SoulTierInfoModal : Modal
{
    /// <summary>
    /// Named OpenModal, unlike the Open methods of the other soul modals.
    /// </summary>
    public static SoulTierInfoModal? OpenModal() => null;

    public void Setup(int availableSoulsTier, int nextSoulTier, bool newTierReached) { }
}

public partial class CaptureHeroSoulModal : Modal
{
    public static CaptureHeroSoulModal? Open() => null;

    public void Setup(HeroSoul heroSoul) { }
}

public partial class InspectHeroSoulModal : Modal
{
    public static InspectHeroSoulModal? Open() => null;

    public void Setup(HeroSoul heroSoul, InspectModalViewMode viewMode) { }
}

public partial class InspectCapturedSoulModal : Modal
{
    public static InspectCapturedSoulModal? Open() => null;

    public void Setup(HeroSoul heroSoul, bool allowedHeroRedirect) { }
}

public partial class HeroSoulStatItem : Component, ITemplate
{
    public void Build(UiRect root) { }

    public void Setup(StatsOutputTools.StatsOutputData.StatsPair statsPair) { }
}
