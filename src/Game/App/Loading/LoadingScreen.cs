using System.Collections;
using Brightoak.UI;
using CharacterAssets;

/// <summary>Covers every scene change. Its fade and its spinner count frames, because frames are long and uneven during a load.</summary>
public sealed partial class LoadingScreen : Component
{
    public sealed class StartArgs
    {
        public bool ShowHint { get; set; }
        public Hints.Hint? HintOverride { get; set; }

        /// <summary>The battle runs on a remote battle server.</summary>
        public bool IsCloudGame { get; set; }
    }

    private const float SpinnerSpeed = 0.008f;
    private const int FramesBeforeFade = 6,
        FramesPerWaitingLine = 100;
    private const float FadePerFrame = 0.2f;

    /// <summary>A scene load reports this much when only its activation is left.</summary>
    private const float LoadedProgress = 0.9f;

    private SceneObject _loadingSceneRoot = null!;
    private UiGroup _loadingSceneCanvasGroup = null!;
    private UiTexture _loadingSceneScreenShotRaw = null!;
    private UiImage _loadingSceneProgressBarImage = null!;
    private UiImage _initProgressBarImage = null!;
    private UiImage _spinner = null!;
    private UiImage _spinner2 = null!;
    private SceneObject _hintRoot = null!;
    private UiImage _hintIcon = null!;
    private UiImage _hintDivider = null!;
    private LocalizedRichText _hintTitle = null!;
    private LocalizedRichText _hintBody = null!;
    private SceneObject _cloudGameGroup = null!;
    private Hints _hints = new();
    private SpriteLoad? _hintIconLoad;
    private float _spinnerTimer;
    private bool _screenIsVisible;
    private int _showCount;

    public bool IsVisible => _screenIsVisible;

    public void ShowScreen() => Init.Instance.Run(ShowScreenAsync(new StartArgs()));

    /// <summary>If the screen is already up, only its hint and its cloud marker change.</summary>
    public IEnumerator ShowScreenAsync(StartArgs startArgs)
    {
        _showCount++;
        _cloudGameGroup.SetActive(startArgs.IsCloudGame);
        ShowHint(startArgs.HintOverride ?? (startArgs.ShowHint ? _hints.PickHint() : null));
        _loadingSceneCanvasGroup.Alpha = 1;
        if (_screenIsVisible)
            yield break;

        _screenIsVisible = true;
        _spinnerTimer = Rng.Value() * 20;
        GlobalAudioHandler.Instance?.SetTransitionState(onEnter: true, isFullscreen: true, loadingscreen: true);
        if (Scenes.All[^1].Path == Globals.START_SCENE_PATH)
        {
            yield return Wait.EndOfFrame;
            _loadingSceneScreenShotRaw.Texture = Texture.FromScreen();
            _loadingSceneScreenShotRaw.Texture.Name = "loading_screen_shot";
            yield return Wait.EndOfFrame;
            _loadingSceneScreenShotRaw.Enabled = true;
        }
        Fill(_loadingSceneProgressBarImage, 0);
        Fill(_initProgressBarImage, 0);
        _loadingSceneRoot.SetActive(true);
    }

    public IEnumerator LoadSceneAsyncWaitForLoader(Handle loader)
    {
        for (var frame = 0; !loader.Done; frame++)
        {
            if (frame % FramesPerWaitingLine == 0)
                Log.Init.Log($"LoadSceneAsync: waiting for loader.isDone {loader.Progress}");
            SetProgress(loader.Progress / LoadedProgress);
            yield return null;
        }
        SetProgress(1);
    }

    /// <summary>Fills the bar up to a share from 0 to 1. Until the screen is shown anew it never shrinks.</summary>
    public void SetProgress(float fill) => Advance(_loadingSceneProgressBarImage, fill);

    /// <summary>Fills the bar once more, in another color, while a scene that has loaded isn't ready yet.</summary>
    public void SetInitProgress(float fill) => Advance(_initProgressBarImage, fill);

    /// <summary>Fades the screen out. Gives up if the screen is shown again meanwhile.</summary>
    public IEnumerator HideScreenAsync()
    {
        var showCount = _showCount;
        for (var frame = 0; frame < FramesBeforeFade; frame++)
            yield return null;
        for (var alpha = 1f; alpha > 0 && showCount == _showCount; )
        {
            alpha = MathF.Max(alpha - FadePerFrame, 0);
            _loadingSceneCanvasGroup.Alpha = alpha;
            yield return null;
        }
        if (showCount != _showCount)
            yield break;
        _loadingSceneRoot.SetActive(false);
        _screenIsVisible = false;
        GlobalAudioHandler.Instance?.SetTransitionState(onEnter: false);
        ReleaseImages();
    }

    public void ShowRandomHint() => ShowHint(_hints.PickHint());

    public void ShowHint(Hints.Hint? hint)
    {
        ReleaseHintIcon();
        _hintRoot.SetActive(hint is not null);
        var title = hint?.LocalizedTitle;
        var catalogue = NewCharacterAssets.Instance;
        if (hint is { CharacterId: not 0 })
        {
            SetHintIcon(catalogue?.GetCharacterPortrait(hint.CharacterId, true));
            title = catalogue?.GetCharacterAsset(hint.CharacterId, true)?.LocalizedName;
        }
        else if (hint is { SpellId: not 0 })
        {
            SetHintIcon(catalogue?.GetSpellCardFront(hint.SpellId, true));
            title = catalogue?.GetSpellAsset(hint.SpellId)?.LocalizedName;
        }
        else if (hint is { Icon.Length: > 0 })
        {
            SetHintIcon(null, isLoading: true);
            _hintIconLoad = new SpriteLoad(hint.Icon);
            _hintIconLoad.Then(load => SetHintIcon(load.Sprite));
        }
        var hasTitle = title?.IsValid() == true;
        _hintDivider.Object.SetActive(hasTitle && hint?.LocalizedBody?.IsValid() == true);
        _hintTitle.SetLocalizationReference(hasTitle ? title : LocalizationEntries.EMPTY);
        _hintBody.SetLocalizationReference(hint?.LocalizedBody ?? LocalizationEntries.EMPTY);
    }

    protected override void OnUpdate()
    {
        if (!_screenIsVisible)
            return;
        _spinner.Transform.LocalRotation = Rotation.FromDegrees(_spinnerTimer * -330);
        _spinner2.Transform.LocalRotation = Rotation.FromDegrees(_spinnerTimer * -150);
        _spinner.Color = _spinner.Color with { a = 0.3f + 0.5f * Easing.ExpoEaseOut(Easing.Sine01(_spinnerTimer * 0.31f, 1)) };
        _spinnerTimer += SpinnerSpeed;
    }

    protected override void OnDestroyed() => ReleaseImages();

    private static void Advance(UiImage bar, float fill)
    {
        if (fill > bar.Object.Rect.AnchorMax.x)
            Fill(bar, fill);
    }

    private static void Fill(UiImage bar, float fill)
    {
        bar.Object.Rect.AnchorMax = new Vec2(fill, 1);
        bar.Enabled = fill > 0;
    }

    /// <summary>An icon that still loads keeps its place, or the hint would jump when it comes.</summary>
    private void SetHintIcon(Sprite? sprite, bool isLoading = false)
    {
        _hintIcon.Sprite = sprite;
        _hintIcon.Enabled = sprite is not null;
        _hintIcon.Object.SetActive(sprite is not null || isLoading);
    }

    private void ReleaseHintIcon()
    {
        SetHintIcon(null);
        _hintIconLoad?.Release();
        _hintIconLoad = null;
    }

    private void ReleaseImages()
    {
        ReleaseHintIcon();
        _loadingSceneScreenShotRaw.Enabled = false;
        Destroy(_loadingSceneScreenShotRaw.Texture);
        _loadingSceneScreenShotRaw.Texture = null;
    }
}
