/*
 * Builds a help window about the dungeon's rewards, passives and weekly elements. Build lays out
 * the fixed texts and two empty grids, and OnStart fills the grids from a hero definition and the
 * player's dungeon information. Nothing is refreshed later, so the window keeps the state it was
 * opened with.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.ElementalType;

/// <summary>Explains the dungeon and shows which element each day of the week has.</summary>
public class ElementalDungeonInfoModal : Modal, ITemplate
{
    /// <summary>
    /// Used when the player's information holds no week. The entries run from Monday to Sunday in
    /// step with s_days, and Neutral marks a day without a tile.
    /// </summary>
    private static readonly ElementalType[] s_defaultWeek = [Aether, Water, Air, Fire, ElementalType.Morrowen, Earth, Neutral];
    private static readonly LocalizationGlobals.LocalizedKey[] s_days =
    [
        UI_MONDAY,
        UI_TUESDAY,
        UI_WEDNESDAY,
        UI_THURSDAY,
        UI_FRIDAY,
        UI_SATURDAY,
        UI_SUNDAY,
    ];

    private UiRect _passives = null!;
    private UiRect _week = null!;

    public static ElementalDungeonInfoModal Open() => OpenModal<ElementalDungeonInfoModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(UI_DUNGEON_INFO_TITLE, tone: Tone.Purple);
        var rewards = body.PanelRow(PanelStyle.Inset);
        rewards.Image(Globals.GetElementSpriteAddressByType(Earth, TokenType.Essence), 96);
        rewards.Body(UI_DUNGEON_INFO_COMPLETE).Left().Grow();
        var skills = body.Panel(PanelStyle.Inset);
        skills.Body(UI_DUNGEON_INFO_UPGRADE);
        _passives = skills.Grid(284, 84, 2, 10);
        body.Body(UI_DUNGEON_INFO_DAILY);
        _week = body.Grid(146, 124, 4, 10);
        body.Caption(UI_DUNGEON_INFO_GOING_DEEP);
    }

    public override void OnBackPressed() => Close();

    protected override void OnStart()
    {
        base.OnStart();
        // A missing hero definition counts as an empty list, which leaves the grid empty.
        foreach (var (index, passive) in (World.GetHeroDef(CharacterTypeId.Otho)?.Passives ?? []).Index())
        {
            var button = _passives.Widget<HeroPassiveAbilityButton>();
            button.Setup(passive, 0, index == 0, 0, 1, Earth);
            button.CanAffordNotificationBadge.SetActive(false);
        }

        IList<ElementalType> week = Init.Instance.Player.ElementalDungeonInfo.WeeksElementalTypes is { Count: > 0 } known
            ? known
            : s_defaultWeek;
        // Zip pairs by position and stops at the shorter list, so three known elements give tiles
        // for Monday to Wednesday at most. With the default week, Sunday is Neutral and six tiles
        // remain.
        foreach (var (day, element) in s_days.Zip(week).Where(static entry => entry.Second != Neutral))
        {
            var tile = _week.Panel(PanelStyle.Paper, 0).Padding(8);
            tile.Image(Globals.GetElementSpriteAddressByType(element, TokenType.Essence), 68);
            tile.Heading(day).FontSize(22);
        }
    }
}
