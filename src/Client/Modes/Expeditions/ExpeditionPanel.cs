using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using Item = Proto.Expeditions.Types.Item;

/// <summary>The expeditions on offer. The running one moves to the top, and the empty slot takes its place in the list.</summary>
public class ExpeditionPanel : MainMenuPanelBase, ITemplate
{
    internal const float RowHeight = 190;
    private const int Slots = 3;

    private readonly List<ExpeditionButton> _expeditionButtons = [];
    private UiRect _runningSlot = null!;
    private UiRect _offers = null!;
    private UiRect _emptyExpedition = null!;
    private LocalizedRichText _emptyExpeditionText = null!;
    private BoostBadge _boostBadge = null!;
    private Modifier? _boost;

    public IReadOnlyList<ExpeditionButton> Buttons => _expeditionButtons;
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Expeditions;

    private static Player Player => Init.Instance.Player;
    private static Modifier? CurrentBoost => Player.MetaGame.GetActiveModifierByType(ModifierType.ExpeditionTimeScale);

    public static Item? GetExpedition(uint id) => Player.GameConfiguration.Expeditions?.Items.FirstOrDefault(item => item.Id == id);

    public static Item? GetStarterExpedition(uint id) =>
        Player.GameConfiguration.Expeditions?.FirstExpeditions.FirstOrDefault(item => item.Id == id);

    public void Build(UiRect root)
    {
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
        var body = Page(UI_EXPEDITIONS_TITLE, "bg_meadow", Tone.Green);
        body.Heading(ModeScreens.Text("under_way"));
        _runningSlot = body.Column();
        _emptyExpedition = _runningSlot.Panel(PanelStyle.Violet, 0).Height(RowHeight);
        _emptyExpedition.Image("icon_boot", 96);
        _emptyExpeditionText = _emptyExpedition.Body();
        body.Heading(ModeScreens.Text("choose_expedition"));
        _offers = body.Column().Marker(UIElementId.ElementExpeditionAvailableExpeditions);
        for (var i = 0; i < Slots; i++)
            _expeditionButtons.Add(_offers.Widget<ExpeditionButton>($"Expedition {i}"));
        _expeditionButtons[0].Marker(UIElementId.ElementExpeditionButton);
        _boostBadge = root.Widget<BoostBadge>().At(Anchor.TopRight, -16, -200);
    }

    public void RefreshVisuals()
    {
        var trips = Player.Inventory.Expeditions ?? new();
        var offered = trips
            .AvailableExpeditionIds.Select(static id => GetExpedition(id) ?? GetStarterExpedition(id))
            .OfType<Item>()
            .Take(Slots)
            .ToList();
        var running = offered.FindIndex(item => item.Id == trips.RunningExpeditionId);
        _emptyExpedition.SetParent(running < 0 ? _runningSlot : _offers, false);
        _emptyExpeditionText.Show(running < 0 ? UI_NO_EXPEDITION_STARTED : ModeScreens.Text("under_way"));
        foreach (var (index, button) in _expeditionButtons.Index())
        {
            button.Transform.SetParent(index == running ? _runningSlot : _offers, false);
            (index == running ? _emptyExpedition : button.Transform).SiblingIndex = index;
            button.SetShown(index < offered.Count);
            if (index < offered.Count)
                button.Setup(offered[index], this);
        }

        var isStarter = offered.Exists(static item => GetStarterExpedition(item.Id) is not null);
        _boost = CurrentBoost;
        _boostBadge.Setup(isStarter ? null : _boost);
        _boostBadge.Show(true, true);
    }

    public override void OnEnter() => RefreshVisuals();

    /// <summary>The boost of a day begins and ends at midnight, and changes how long expeditions take.</summary>
    protected override void OnUpdate()
    {
        if (IsVisible && _boost != CurrentBoost)
            RefreshVisuals();
    }
}
