using Brightoak.UI;

/// <summary>Shows that the player has to wait. While any request is pending it blocks the pointer, and it fades in after a short delay.</summary>
public partial class BusySpinner : Component, ITemplate
{
    public const int SortingOrder = 20000;
    private const float FadeSpeed = 0.03f;
    private const float CobWebSeconds = 20;

    public UiRect VisibilityRoot = null!;
    public UiRect FocusStealer = null!;
    public SceneObject SpinnerImage = null!;
    public UiImage CobWeb = null!;

    private readonly List<string> _busySpinnerRequests = [];
    private readonly List<string> _dontAllowCobWeb = [];
    private UiGroup _canvasGroup = null!;

    // Below 0 is the delay before anything shows; 1 is fully shown.
    private float _fader;
    private float _showTime;

    public bool IsBusy => _busySpinnerRequests.Count > 0;

    /// <summary>Creates an idle spinner on a canvas of its own, above all modals.</summary>
    public static BusySpinner Create(Transform? parent, Camera? modalCamera)
    {
        var spinner = Objects.Build(nameof(BusySpinner), parent, static root => root.Add<BusySpinner>().Build(root.Rect), true);
        spinner.Get<UiCanvas>()!.Camera = modalCamera;
        spinner.SetActive(false);
        return spinner.Get<BusySpinner>()!;
    }

    public void Build(UiRect root)
    {
        root.MakeCanvas(Layers.UiModal).SortingOrder = SortingOrder;
        FocusStealer = root.Blocker().Object.Rect;
        VisibilityRoot = root.Box("Visible");
        _canvasGroup = VisibilityRoot.Group();
        VisibilityRoot.Wash(Theme.Ink.WithAlpha(0.6f));
        SpinnerImage = VisibilityRoot.Image("spinner", 160).Object;
        CobWeb = VisibilityRoot.Image("icon_web", 200).At(Anchor.Center, 50, 50);
    }

    /// <summary>An id that is already pending is ignored.</summary>
    public virtual void Show(string requestId, bool immediately = false, bool allowCobWeb = true)
    {
        if (_busySpinnerRequests.Contains(requestId))
            return;
        if (!allowCobWeb)
            _dontAllowCobWeb.Add(requestId);
        if (!IsBusy)
        {
            _fader = -0.35f;
            _showTime = 0;
            CobWeb.Enabled = false;
            _canvasGroup.Alpha = 0;
        }
        if (immediately)
            _fader = MathF.Max(_fader, 0.4f);

        _busySpinnerRequests.Add(requestId);
        Object.SetActive(true);
        FocusStealer.Object.SetActive(true);
    }

    public virtual void Hide(string requestId)
    {
        if (!_busySpinnerRequests.Remove(requestId))
            return;
        _dontAllowCobWeb.Remove(requestId);
        if (IsBusy)
            return;
        FocusStealer.Object.SetActive(false);
        PointerModule.AnswerPress();
    }

    protected override void OnUpdate()
    {
        _fader = IsBusy ? MathF.Min(_fader + FadeSpeed, 1) : MathF.Max(_fader - 0.3f, 0);
        var isShown = IsBusy || _fader > 0;
        VisibilityRoot.Object.SetActive(isShown);
        if (!isShown)
        {
            CobWeb.Enabled = false;
            _showTime = 0;
            Object.SetActive(false);
            return;
        }

        // The loading screen has a spinner of its own.
        var isCovered = Init.Instance.LoadingScreen.IsVisible;
        _canvasGroup.Alpha = isCovered ? 0 : 0.8f * Easing.CubicEaseInOut(Easing.CubicEaseInOut(MathF.Max(_fader, 0)));
        if (IsBusy)
            SpinnerImage.Transform.LocalRotation *= Rotation.FromEuler(0, 0, -60 * Clock.UnscaledDelta);

        _showTime += Clock.UnscaledDelta;
        if (_showTime <= CobWebSeconds)
            return;
        CobWeb.Color = CobWeb.Color.WithAlpha(MathF.Min(_showTime - CobWebSeconds, 1));
        CobWeb.Enabled = _dontAllowCobWeb.Count == 0;
    }
}
