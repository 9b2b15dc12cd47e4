/*
 * Turns a level's hero statistics into rows of cards, one row per role. Open stores the
 * statistics, and OnStart calls Rebuild, which filters, sorts and groups them before AddRoleGroup
 * draws each row.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session.Campaign.V2;

/// <summary>Shows, for each role, the heroes that other players use most on a level.</summary>
public class MostUsedHeroesListModal : Modal, ITemplate
{
    private readonly record struct HeroWithScore(CharacterTypeId Hero, float Score);

    private const int HeroesPerRole = 3;

    private static readonly HeroRoleType[] s_roles =
    [
        HeroRoleType.RoleTank,
        HeroRoleType.RoleDamage,
        HeroRoleType.RoleHealer,
        HeroRoleType.RoleSupport,
    ];

    private UiRect _listContent = null!;
    private LevelHeroStats? _stats;

    public static MostUsedHeroesListModal Open(LevelHeroStats? stats)
    {
        var modal = OpenModal<MostUsedHeroesListModal>();
        modal.SetHeroStats(stats);
        return modal;
    }

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(LocalizationEntries.UI_MOST_USED, tone: Tone.Blue);
        body.Caption(LoadoutTexts.MostUsedHint);
        body.ScrollList(out _listContent, style: PanelStyle.Inset).FitContent(820);
        EnterButton = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, OnClosePressed);
    }

    /// <summary>
    /// Only stores the value; once the list has been built, call Rebuild to show new statistics.
    /// </summary>
    public void SetHeroStats(LevelHeroStats? stats) => _stats = stats;

    public void Rebuild()
    {
        _listContent.ClearChildren();
        // Ids and scores are parallel lists, and Zip stops at the shorter one. Null statistics
        // give an empty list. Sorting before ToLookup matters, as each group keeps that order.
        var byRole = (_stats?.CharacterIds.Zip(_stats.Scores, (id, score) => new HeroWithScore(id, score)) ?? [])
            .Where(entry => entry.Score > 0 && entry.Hero.GetHeroCharacterAsset() is not null)
            .OrderByDescending(entry => entry.Score)
            .ToLookup(entry => World.GetHeroDef(entry.Hero)?.RoleType);
        // Roles without heroes are dropped before numbering, so the first row shown has index 0
        // and no divider above it. A hero without a definition lands under a null role and is not
        // shown.
        foreach (var (index, role) in s_roles.Where(role => byRole.Contains(role)).Index())
        {
            if (index > 0)
                _listContent.Divider();
            AddRoleGroup(role, byRole[role]);
        }
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        Rebuild();
    }

    private void AddRoleGroup(HeroRoleType role, IEnumerable<HeroWithScore> heroes)
    {
        var row = _listContent.Row(Theme.Gap, Anchor.Left);
        row.Heading(LocalizationGlobals.GetLocalizedKey(role)).Width(140);
        // Takes the best three, since the group is already sorted by falling score.
        foreach (var entry in heroes.Take(HeroesPerRole))
            row.Card(128, CardParts.Name | CardParts.Emblems).Setup(CardSetup.CreateHeroCardFromInventory(entry.Hero));
    }
}
