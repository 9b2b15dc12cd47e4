/*
 * Shows the soul tier with its affinity bar and the player's souls as tiles in three groups, or a
 * locked view instead. After an inventory change OnPlayerInventoryChanged updates the tier and the
 * tiles, then chooses between the two views. PopulateHeroSoulsList divides the souls, and
 * SetupSouls fills one group at a time from that group's own tiles. A group without souls hides
 * its whole section, and the empty note is decided from the sections afterwards.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>The player's soul tier, and the souls in three groups: the regular slots, the activated and the special ones.</summary>
public class HeroSoulsPanel : InventorySubPanelBase, ITemplate
{
    /// <summary>
    /// Section is the part that gets hidden, heading included. Grid is the parent of the tiles, and
    /// Tiles keeps them for the next redraw.
    /// </summary>
    private sealed record SoulGroup(UiRect Section, UiRect Grid)
    {
        public List<HeroSoulsPanelItem> Tiles { get; } = [];
    }

    private SoulGroup _heroSoulsOwned = null!;
    private SoulGroup _heroSoulsActivated = null!;
    private SoulGroup _heroSoulsSpecial = null!;
    private HeroSoulsPanelItem _heroSoulItemTemplate = null!;
    private LocalizedRichText _soulTierText = null!;
    private UiBar _affinityBar = null!;
    private SceneObject _content = null!;
    private SceneObject _emptyNote = null!;
    private SceneObject _featureLocked = null!;

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// At least 1, even with no soul tier or a stored 0, because ShowTier subtracts 1 to get an
    /// index.
    /// </summary>
    private static int CurrentTier => Math.Max(1, Player.GameProgress.SoulTier?.CurrentTier ?? 1);

    public void Build(UiRect root)
    {
        var body = root.Column();
        _content = body.Object;
        var header = body.PanelRow(PanelStyle.Violet);
        header.IconButton("icon_info", onClick: ShowRules);
        var tier = header.Column(4).Grow();
        _soulTierText = tier.Heading(UI_SOUL_TIER.CopyWithArguments(""));
        var affinity = tier.Row(Theme.GapSmall);
        affinity.Caption(UI_SOUL_AFFINITY).Hug();
        _affinityBar = affinity.Bar(Tone.Purple, 280);
        // The lambda reads CurrentTier at the time of the tap, so the modal gets the tier the
        // player has by then.
        header.IconButton("icon_search", onClick: () => SoulTierInfoModal.OpenModal()?.Setup(CurrentTier, CurrentTier + 1, false));

        body.ScrollList(out var list);
        list.Padding(0);
        _heroSoulsOwned = Group(UI_HERO_SOULS);
        _heroSoulsActivated = Group(UI_ACTIVATED_SOULS);
        _heroSoulsSpecial = Group(UI_SPECIAL_SOULS);
        _emptyNote = list.EmptyNote(UI_NO_SOULS_OWNED, "icon_flame").Object;
        _heroSoulItemTemplate = root.Widget<HeroSoulsPanelItem>().Hidden();
        _featureLocked = PanelLockedView.Create(root, FeatureId.SpecialSouls, "icon_orb").Object;

        SoulGroup Group(LocalizationGlobals.LocalizedKey title)
        {
            var section = list.Panel(PanelStyle.Shade).Padding(8, 12, 8, 20);
            section.Heading(title);
            return new SoulGroup(section, section.Grid(164, 220, 4));
        }
    }

    public override int GetBadgeNewCount() => Inventory.NewItems?.HeroSouls.Count ?? 0;

    public override int GetBadgeInfoCount() => Inventory.HeroSouls?.SoulsOwned.Sum(Inventory.HeroSoulInfoCount) ?? 0;

    public override void OnPlayerInventoryChanged()
    {
        ShowTier();
        PopulateHeroSoulsList();
        // SpecialSouls locks the page as a whole, while DeeperDungeons, tested in
        // PopulateHeroSoulsList, governs just the regular group.
        var isLocked = !Inventory.HasUnlockedFeature(FeatureId.SpecialSouls);
        _featureLocked.SetActive(isLocked);
        _content.SetActive(!isLocked);
    }

    private static void ShowRules() =>
        MessageBoxLargeModal
            .Open()
            .SetLocalizedTitle(UI_DEEPER_DUNGEON_INFO_TITLE)
            .SetLocalizedMessage(UI_INFO_DEEPER_DUNGEONS)
            .SetScrollable(true);

    private void ShowTier()
    {
        var tiers = Player.GameConfiguration.SoulTiers.Tiers;
        // Tiers count from 1, so tier 3 is the entry at 2. A tier beyond the list falls back to
        // the last entry, and an empty list gives null.
        var tier = tiers.ElementAtOrDefault(CurrentTier - 1) ?? tiers.LastOrDefault();
        // Null counts as the maximum, so the other branch below can rely on a tier being there.
        var isMax = tier is null or { HasIsMaxLevel: true };
        _soulTierText.SetArguments(isMax ? "" : CurrentTier);
        if (isMax)
            _affinityBar.Set(1, 1).Label.Text = UI_MAX_TIER.GetLocalizedString();
        else
            _affinityBar.Set(Player.GameProgress.SoulTier?.AffinityCollected ?? 0, tier!.AffinityTillNextTier);
    }

    private void PopulateHeroSoulsList()
    {
        var souls = Inventory.HeroSouls?.SoulsOwned ?? [];
        // Splits the souls that are not activated into special (true) and regular (false). A
        // lookup gives an empty sequence for a missing key, so neither group needs a check.
        var waiting = souls.Where(soul => soul.State != SoulState.Activated).ToLookup(soul => soul.IsSpecial);
        List<HeroSoul> regular = [];
        if (Inventory.HasUnlockedFeature(FeatureId.DeeperDungeons))
        {
            regular.AddRange(waiting[false]);
            // Fills the free slots with blank souls: 2 souls and a cap of 5 add 3. Souls above the
            // cap are kept. Without HeroSouls the comparison with null is false, and nothing is
            // added.
            while (regular.Count < Inventory.HeroSouls?.SoulSlotCap)
                regular.Add(new HeroSoul());
        }

        SetupSouls(regular, _heroSoulsOwned);
        // An activated soul needs at least 1 unit left: at server time 1000 one that expires at
        // 1001 is listed, and one that expires at 1000 is not.
        SetupSouls(
            [.. souls.Where(soul => soul.State == SoulState.Activated && soul.ExpiresAt - Player.ServerTimeRaw >= 1)],
            _heroSoulsActivated
        );
        SetupSouls([.. waiting[true]], _heroSoulsSpecial);
        // Has to follow the three SetupSouls calls, which set the state that is read here.
        _emptyNote.SetActive(
            !new[] { _heroSoulsOwned, _heroSoulsActivated, _heroSoulsSpecial }.Any(group => group.Section.Object.ActiveSelf)
        );
    }

    private void SetupSouls(List<HeroSoul> souls, SoulGroup group)
    {
        group.Section.Object.SetActive(souls.Count > 0);
        foreach (var (index, soul) in souls.Index())
        {
            var tile = group.Tiles.Reuse(index, _heroSoulItemTemplate, group.Grid);
            // The blank souls that stand for free slots arrive in this state and are drawn as
            // empty tiles.
            if (soul.State == SoulState.Invalid)
                tile.SetEmpty();
            else
                tile.Setup(soul);
        }
        // Tiles left over from a longer list are hidden but stay in Tiles for later use.
        group.Tiles.HideFrom(souls.Count);
    }
}
