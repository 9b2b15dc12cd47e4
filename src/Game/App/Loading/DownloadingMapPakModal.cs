using Brightoak.UI;

/// <summary>Holds the player until the map pack is there, and retries its download meanwhile.</summary>
public sealed class DownloadingMapPakModal : Modal, ITemplate
{
    private const float TimeBetweenAttempts = 10;
    private const float SpinnerSpeed = 60;

    private UiRect _spinner = null!;
    private float _reattemptTimer;

    public static DownloadingMapPakModal Open() => OpenModal<DownloadingMapPakModal>();

    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("app:map_pack_title"), tone: Tone.Blue);
        _spinner = body.Image("spinner", 140).Object.Rect;
        body.Body(AppTexts.General("app:map_pack_body"));
        SetShowCloseButton(false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var player = Init.Instance.Player;
        if (player.IsMapPakReady)
        {
            if (!IsClosing)
                Close();
            return;
        }
        _reattemptTimer -= Clock.Delta;
        _spinner.LocalRotation *= Rotation.FromDegrees(-SpinnerSpeed * Clock.UnscaledDelta);
        if (player.IsDownloadingMapPak || _reattemptTimer > 0)
            return;
        Run(player.ReDownloadMapPak(false, false));
        _reattemptTimer = TimeBetweenAttempts;
    }
}
