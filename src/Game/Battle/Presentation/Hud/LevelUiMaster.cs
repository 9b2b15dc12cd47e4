/*
 * Gives the game modes access to HUD elements, controls their visibility and runs the screen fade.
 * Each element accessor goes through GetOrCreateInstance, which returns a stored instance or
 * builds one and stores it in the entry for its kind. SetVisible works on that same entry, so
 * hiding a kind also holds for instances built later. For a fade, BeginFade sets the goal, and
 * UpdateFadeOverlay has to be called repeatedly to move the overlay towards it. ClimbStairs adds
 * the stairs that show through the dark.
 */
using Brightoak.UI;

namespace LevelUi;

/// <summary>Owns the HUD's fixed widgets and builds its other elements on first use. A kind of element is visible while nobody hides it.</summary>
public sealed partial class LevelUiMaster : Component
{
    public enum Element
    {
        EncounterDots = 0,
        CastleConquest = 1,
        RaceMode = 2,
        LevelTimer = 3,
        InteractionAreas = 4,
        RaceIntroPlayerName = 5,
        LevelInfo = 6,
        PlaybackSpeedButton = 7,
        CharacterSpeechBubble = 8,
        ConnectionQuality = 9,
    }

    public sealed class ElementEntry
    {
        /// <summary>
        /// The position in the list is the index passed to GetOrCreateInstance. All instances of a
        /// kind share one type, because they are cast to it when fetched.
        /// </summary>
        public List<LevelUiBase> Instances { get; } = [];

        /// <summary>Open while anybody hides the kind.</summary>
        public FaucetStr Cloak { get; } = new();
    }

    private readonly Dictionary<Element, ElementEntry> _elements = [];
    private readonly TimedInterpolator _fadeInterpolator = new();
    private UiImage _fadeOverlay = null!;
    private TowerStairs? _stairs;
    private UiRect _safeAreaParent = null!;
    private StagedFightUi _stagedFightUi = null!;

    public UiRect TopPanel { get; private set; } = null!;
    public SmartButton SettingsButton { get; private set; } = null!;
    public StateButtonBool AutoPlayButton { get; private set; } = null!;
    public StateButtonSpeed GameSpeedButton { get; private set; } = null!;
    public ScalingButton SkipTutorialButton { get; private set; } = null!;
    public FogOfWarUi FogOfWarUi { get; private set; } = null!;
    public SceneObject SettingsButtonGo => SettingsButton.ScaledRoot!;
    public SceneObject StagedFightUiGo => _stagedFightUi.Object;

    /// <summary>
    /// The staged fight is outside the element table, so SetVisible has no effect on it.
    /// </summary>
    public StagedFightUi EnableStagedFightUi() => ShowStagedFightUi(true);

    public StagedFightUi DisableStagedFightUi() => ShowStagedFightUi(false);

    public CastleConquestUi CastleConquestUi() => GetOrCreateInstance<CastleConquestUi>(Element.CastleConquest);

    public EncounterUi EncounterUi() => GetOrCreateInstance<EncounterUi>(Element.EncounterDots);

    public RaceModeUi RaceModeUi() => GetOrCreateInstance<RaceModeUi>(Element.RaceMode);

    public LevelTimerUi LevelTimerUi() => GetOrCreateInstance<LevelTimerUi>(Element.LevelTimer);

    public InteractionAreas InteractionAreas() => GetOrCreateInstance<InteractionAreas>(Element.InteractionAreas);

    public LevelInfoUi LevelInfoUi() => GetOrCreateInstance<LevelInfoUi>(Element.LevelInfo);

    public PlaybackSpeedButton PlaybackSpeedButton() => GetOrCreateInstance<PlaybackSpeedButton>(Element.PlaybackSpeedButton);

    public CharacterSpeechBubble CharacterSpeechBubble() => GetOrCreateInstance<CharacterSpeechBubble>(Element.CharacterSpeechBubble);

    public ConnectionQualityUi ConnectionQualityUi() => GetOrCreateInstance<ConnectionQualityUi>(Element.ConnectionQuality);

    /// <summary>
    /// Indexes rise from 0, so missing instances are appended in order. With one instance stored
    /// and a count of 3, index 0 is reused and 1 and 2 are built. A smaller count later returns
    /// fewer but removes none.
    /// </summary>
    public List<RaceIntroPlayerUi> RaceIntroPlayerUis(int count) =>
        [.. Enumerable.Range(0, count).Select(index => GetOrCreateInstance<RaceIntroPlayerUi>(Element.RaceIntroPlayerName, index))];

    public void DisplaySpeechBubble(string text, float duration, CharacterGo speaker) =>
        CharacterSpeechBubble().Display(text, duration, speaker);

    /// <summary>
    /// Each call builds a new widget under the anchor and keeps no reference to it here.
    /// </summary>
    public void AddInGamePlayerInfo(PlayerGo playerGo, UiRect anchor) => anchor.Widget<InGamePlayerInfo>().AssignPlayer(playerGo);

    /// <summary>
    /// Hiding is counted per requester: if two requesters hide a kind, it stays hidden until both
    /// have asked for it to be visible. Use the same requester string to hide and to show.
    /// </summary>
    public void SetVisible(Element element, bool visible, string requester)
    {
        var entry = GetOrCreateEntry(element);
        var wasHidden = entry.Cloak.IsOpen();
        if (visible)
            entry.Cloak.Close(requester);
        else
            entry.Cloak.TurnOn(requester);
        // Nothing is sent to the instances unless the overall state has flipped.
        if (entry.Cloak.IsOpen() == wasHidden)
            return;

        // The state has just flipped, so "was hidden" equals "is visible now" and can be passed on
        // as the new visibility.
        foreach (var instance in entry.Instances)
            instance.PropagateVisibilityFromMaster(wasHidden);
    }

    /// <summary>
    /// Creates the entry even when no instance exists yet, so a kind can be hidden before it is
    /// first built.
    /// </summary>
    public ElementEntry GetOrCreateEntry(Element element) =>
        _elements.TryGetValue(element, out var entry) ? entry : _elements[element] = new ElementEntry();

    /// <param name="targetFadeValue">0 is black, 1 clear and 2 white. An overlay that is partly visible keeps its colour.</param>
    public void BeginFade(float targetFadeValue, float time)
    {
        // The colour can change only while the overlay is fully clear; otherwise black would jump
        // to white in the middle of a fade.
        if (_fadeOverlay.Color.a == 0)
            _fadeOverlay.Color = (targetFadeValue < 1 ? Color.Black : Color.White).WithAlpha(0);
        _fadeInterpolator.SetPosition(_fadeOverlay.Color.a);
        // The distance from 1 is the goal's alpha: 0 gives 1 on black, 1 gives 0, and 2 gives 1 on
        // white.
        _fadeInterpolator.SetDestination(MathF.Abs(targetFadeValue - 1), time);
    }

    /// <summary>Shows the heroes on their way to another floor whenever the screen is dark.</summary>
    public void ClimbStairs(int floor, IEnumerable<CharacterGo> heroes)
    {
        // The stairs are a child of the overlay, so they go inactive with it.
        _stairs ??= _fadeOverlay.Object.Rect.Widget<TowerStairs>();
        _stairs.Climb(floor, heroes);
    }

    public void FadeFloorNumber() => _stairs?.FadeFloorNumber();

    /// <returns>How clearly the scene that fills the dark is seen, from 0 to 1.</returns>
    public float UpdateFadeOverlay()
    {
        // Unscaled time keeps the fade independent of the game's speed.
        if (!_fadeInterpolator.Arrived())
            _fadeInterpolator.Update(Clock.UnscaledDelta);
        _fadeOverlay.Color = _fadeOverlay.Color.WithAlpha(_fadeInterpolator.X);
        _fadeOverlay.Object.SetActive(_fadeInterpolator.X > 0.001f);
        // Returns 0 until ClimbStairs has been called once. After that, an alpha of 0.7 gives (0.7
        // - 0.4) / 0.6 = 0.5.
        return _stairs?.Follow(_fadeInterpolator.X) ?? 0;
    }

    private StagedFightUi ShowStagedFightUi(bool show)
    {
        StagedFightUiGo.SetActive(show);
        return _stagedFightUi;
    }

    private T GetOrCreateInstance<T>(Element element, int index = 0)
        where T : LevelUiBase, ITemplate, new()
    {
        var entry = GetOrCreateEntry(element);
        if (index < entry.Instances.Count)
            return (T)entry.Instances[index];

        var instance = _safeAreaParent.Widget<T>();
        entry.Instances.Add(instance);
        // A new instance takes on the kind's current state, so one built while its kind is hidden
        // starts hidden.
        instance.PropagateVisibilityFromMaster(!entry.Cloak.IsOpen());
        return instance;
    }
}
