using LevelData;

/// <summary>Turns the events that concern the local player into level titles.</summary>
public sealed class LevelUiEvents(ClientLevelScene scene)
{
    private readonly ClientLevelScene _sceneRef = scene;
    private bool _canDisplayEvents = true;

    public void SetCanDisplay(bool canDisplay) => _canDisplayEvents = canDisplay;

    public bool ShouldDisplay(UiEvent e) =>
        _canDisplayEvents
        && e.Type == UiEvent.EventType.Game
        && Exists(_sceneRef)
        && _sceneRef.LocalPlayer is { } player
        && CombatMaths.IsTeamInMask(player.Team, e.Recipient);

    public void Display(UiEvent e)
    {
        if (!ShouldDisplay(e))
            return;
        if (e.Display != UiEvent.DisplayType.LevelTriggerTitleDefault)
            throw new ArgumentOutOfRangeException(nameof(e), e.Display, "Unrecognized UI event display type");
        _sceneRef.DisplayLevelTriggerTitle(
            new TriggerEffect
            {
                EffectType = EffectType.Title,
                DisplayTime = e.Duration,
                FontSize = 40,
                FontColor = "#ffffff",
                Text = e.ResolveToString(_sceneRef.LevelGo!),
                TransitionIn = TransitionType.Left,
                TransitionInTime = 0.6f,
                TransitionOut = TransitionType.Right,
                TransitionOutTime = 0.4f,
            }
        );
    }
}
