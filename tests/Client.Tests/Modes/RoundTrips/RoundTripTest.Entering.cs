using Brightoak.Content.Configuration;
using Brightoak.UI;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

// The clicks that lead from the hub to each mode.
public abstract partial class RoundTripTest
{
    private static Vec2 ScreenCenter => new Vec2(Screen.Width, Screen.Height) / 2;

    private static GameModePanel Hub => Assert.IsType<GameModePanel>(TopPanel);

    protected void Press(string caption)
    {
        base.Press(caption);
        Seconds(1);
    }

    protected T Open<T>(Component button)
        where T : MainMenuPanelBase
    {
        DragTo(button);
        Click(button);
        Seconds(1);
        return Assert.IsType<T>(TopPanel);
    }

    private void EnterLevel(string areaId, bool coop = false)
    {
        var world = Open<CampaignPanel>(Hub.CampaignBanner);
        while (world.AreaButtons[0].Params!.Difficulty != MetaGameTools.DifficultyNormal)
            Click(world.DifficultyButton);
        Seconds(1);
        var map = Open<MapPanel>(world.AreaButtons.Single(area => area.Poi!.Id == areaId));
        if (coop)
            Click(map.CoOpButton);
        Click(map.LevelButtons[0].Button);
    }

    private void EnterDungeon()
    {
        var floor = Open<ElementalDungeonPanel>(Hub.Object.GetInChildren<DungeonNavigationButton>()!.Button).Floors[0];
        DragTo(floor);
        Click(floor);
    }

    private void ReplaySchoolLevel()
    {
        Press(LocalizationEntries.UI_SETTINGS.GetLocalizedString());
        Press(AppTexts.General("ui:replay_tutorial_level").GetLocalizedString());
    }

    private void EnterArena(GameModeType mode)
    {
        var arena = Open<ArenaModePanel>(Hub.ArenaButton);
        while (Player.ActivePvpModes.Take(2).All(active => active.GameMode != mode))
        {
            Server.Clock.Advance(TimeSpan.FromMinutes(61));
            Seconds(1);
        }
        Click(arena.Slots[Player.ActivePvpModes[0].GameMode == mode ? 0 : 1].StartButton);
    }

    private void EnterEventArea(uint areaId)
    {
        var banner = Hub.Object.GetInChildren<EventBanner>()!;
        // The banners take turns.
        Until(() => MathF.Abs(TestMouse.CenterOf(banner).x - ScreenCenter.x) < 1);
        var area = Open<EventPanel>(banner).AreaButtons[areaId];
        if (Root.IsModalOpen())
            Press(LocalizationEntries.UI_OK.GetLocalizedString());
        DragTo(area);
        Click(area);
    }

    private void EnterEventMode(uint areaId)
    {
        EnterEventArea(areaId);
        Click(WaitForModal<EventModeModal>().PlayButton);
    }

    private void EnterEventLevel()
    {
        EnterEventArea(EventTable.LevelsArea);
        Seconds(1);
        Click(Assert.IsType<MapPanel>(TopPanel).LevelButtons[0].Button);
    }

    /// <summary>Drags a map or a list until the widget can be clicked.</summary>
    private void DragTo(Component widget)
    {
        var reach = ScreenCenter / 2;
        for (var drags = 0; drags < 12 && !TestMouse.CanReach(widget); drags++)
        {
            Mouse.Press(ScreenCenter);
            Mouse.MoveTo(ScreenCenter + MathTools.Clamp(ScreenCenter - TestMouse.CenterOf(widget), -reach, reach));
            Seconds(0.5f);
            Mouse.Release();
            Seconds(0.5f);
        }
    }
}
