/*
 * Lists a soul's stat bonuses in reused boxes. Setup takes the values from the soul's own stats,
 * and uses the fixed bonuses of its definition just to learn which stat type goes first.
 */
using Brightoak.UI;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>Lists a soul's stats, beginning with the one that all souls of its kind have.</summary>
public class HeroSoulStatsPanel : Component, ITemplate
{
    private readonly List<HeroSoulStatItem> _instantiatedBoxes = [];
    private HeroSoulStatItem _statTemplate = null!;
    private UiRect _statItemRoot = null!;
    private SceneObject _additionalEffectBox = null!;

    public void Build(UiRect root)
    {
        _statItemRoot = root.AsColumn(4).Backed(PanelStyle.Inset).Column(4);
        _statTemplate = _statItemRoot.Widget<HeroSoulStatItem>().Hidden();
        _additionalEffectBox = root.Caption(new("GeneralTexts", "ui:soul_critical_effect")).Object;
    }

    public void Setup(HeroSoul? heroSoul)
    {
        // A null soul leaves the panel as it was.
        if (heroSoul is null)
            return;
        // Done before the early return below, so a soul without a fixed stat type does not show
        // the previous soul's stats.
        _instantiatedBoxes.HideFrom(0);
        var bonuses = new StatBonusDef(heroSoul.Stats ?? new());
        _additionalEffectBox.SetActive(bonuses.OnCriticalHitPower.Length > 0);

        var fixedBonuses = new StatBonusDef(Init.Instance.MetaGame.GetHeroSoulDef(heroSoul.Id)?.FixedBonuses ?? new());
        if (StatsOutputTools.CreateStatsOutput(fixedBonuses, null).StatValues.Values.LastOrDefault()?.StatType is not { } fixedType)
        {
            Log.MainMenu.Warning($"didnt find fixed stattype for herosoul {heroSoul.Id}");
            return;
        }

        var stats = StatsOutputTools.CreateStatsOutput(bonuses, null);
        // This is logged but does not stop the list; special souls may lack the fixed stat.
        if (!stats.HasValue(fixedType) && !heroSoul.IsSpecial)
            Log.MainMenu.Warning($"Unable to find fixed stat type for hero soul {heroSoul}");
        // False sorts before true, and the sort is stable: with B fixed, the stats A, B, C come
        // out as B, A, C.
        foreach (var (index, pair) in stats.StatValues.Values.OrderBy(pair => pair.StatType != fixedType).Index())
            _instantiatedBoxes.Reuse(index, _statTemplate, _statItemRoot).Setup(pair);
    }
}
