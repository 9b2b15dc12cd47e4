/*
 * Builds the battle's on-screen controls and accepts the calls that the battle scene makes on
 * them, many of which do nothing. Each template's Build creates its widgets and must run before
 * their fields are read, since those start out null. LevelUiMaster holds the top buttons and makes
 * two further widgets on first request, while BottomLayoutDef marks out the area that screen
 * points are tested against.
 */
using Brightoak.UI;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

// TODO: the battle HUD's widgets, as far as the battle scene calls them.
public sealed class BottomLayoutDef : Component, ITemplate
{
    public UiRect CameraArea = null!;
    public bool IsDraggingSpell => false;
    public bool IsDraggingFromPortrait => false;

    /// <summary>
    /// IsScreenPointInMapArea tests against this box, so a changed inset also changes where a touch
    /// counts as on the map.
    /// </summary>
    public void Build(UiRect root) => CameraArea = root.Box().Stretch(0, 0, 0, 300);

    public void SetCanvasInfo(
        Camera worldCamera,
        UiRaycaster canvasRaycaster,
        Func<Vec2, Vec2> screenToRootPointConverter,
        LevelUi.LevelUiMaster levelUi,
        UiCanvas canvas
    ) { }

    public void AssignPlayer(PlayerGo playerGo) { }

    public void UpdateUi(Tutorial.TutorialStep? currentTutorialStep, bool interactionsEnabled, bool isObserver) { }

    public void SetEnabled(bool enable) { }

    public void FlashDeathOverlay() { }

    public void OnOpenSettingsModal() { }

    public void CleanupAfterGameplayContinue() { }

    public bool IsScreenPointInMapArea(Vec2 screenPoint) => CameraArea.Contains(screenPoint, Init.Instance.UICamera);
}

public sealed class EmoteSelector : Component, ITemplate
{
    public ScalingButton ShowHideButton = null!;
    /// <summary>
    /// Both accessors are empty, so a handler is neither kept nor called, and removing one has no
    /// effect.
    /// </summary>
    public event Action<Proto.EmoteId>? EmoteSelected
    {
        add { }
        remove { }
    }

    public void Build(UiRect root) => ShowHideButton = root.Tappable(null).Hidden();

    public void ShowTopEmote(Proto.EmoteId id) { }

    public void ShowBottomEmote(Proto.EmoteId id) { }
}

public class StateButton<T> : ScalingButton
    where T : struct
{
    /// <summary>
    /// Starts at the default of T, so false for AutoPlayButton, until SetWithoutInvoke stores a
    /// value.
    /// </summary>
    public T CurrentStateIndex { get; private set; }

    public void SetWithoutInvoke(T value) => CurrentStateIndex = value;
}

namespace LevelUi
{
    public class LevelUiBase : Component;

    public sealed class FogOfWarUi
    {
        public void UpdateVfx() { }
    }

    public sealed class RaceIntroPlayerUi : LevelUiBase
    {
        public void Setup(string playerName, string clanName, string clanBanner, bool hideClan) { }
    }

    public sealed partial class EncounterUi
    {
        public void SetupEncounterDots(List<LevelData.EncounterInfo> encounters) { }
    }

    public sealed partial class LevelUiMaster : Component, ITemplate
    {
        private PlaybackSpeedButton? _playbackSpeed;
        private ConnectionQualityUi? _connectionQuality;
        public ScalingButton SettingsButton = null!;
        public ScalingButton SkipTutorialButton = null!;
        public StateButton<bool> AutoPlayButton = null!;
        public StateButton<GameSpeedMode> GameSpeedButton = null!;
        public FogOfWarUi FogOfWarUi { get; } = new();
        /// <summary>
        /// Shares the skip button's object, so showing or hiding it does the same to
        /// SkipTutorialButton.
        /// </summary>
        public SceneObject StagedFightUiGo => SkipTutorialButton.Object;
        public SceneObject SettingsButtonGo => SettingsButton.Object;

        public void Build(UiRect root)
        {
            SettingsButton = root.IconButton("icon_pause", ButtonRole.Neutral, 72).At(Anchor.TopRight, -12, -12);
            SkipTutorialButton = root.Tappable(null);
            AutoPlayButton = root.Tappable<StateButton<bool>>().Sized(60, 60).At(Anchor.TopLeft);
            // The offset of 70 leaves a gap of 10 after the 60 wide autoplay button.
            GameSpeedButton = root.Tappable<StateButton<GameSpeedMode>>().Sized(60, 60).At(Anchor.TopLeft, 70);
        }

        public void UpdateFadeOverlay() { }

        /// <summary>
        /// Creates the widget under this object on the first call and returns the same one
        /// afterwards.
        /// </summary>
        public PlaybackSpeedButton PlaybackSpeedButton() => _playbackSpeed ??= Object.Rect.Widget<PlaybackSpeedButton>();

        public ConnectionQualityUi ConnectionQualityUi() => _connectionQuality ??= Object.Rect.Widget<ConnectionQualityUi>();

        /// <summary>
        /// Empty whatever the count, so callers should loop over the list and not index up to
        /// count.
        /// </summary>
        public List<RaceIntroPlayerUi> RaceIntroPlayerUis(int count) => [];
    }
}
