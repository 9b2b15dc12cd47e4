/// <summary>Holds the player until the map pack is there, and retries its download meanwhile.</summary>
public sealed partial class DownloadingMapPakModal : Modal
{
    private const float TimeBetweenAttempts = 10;
    private const float SpinnerSpeed = 60;

    private UiRect _spinner = null!;
    private float _reattemptTimer;

    public static DownloadingMapPakModal Open() => Init.Instance.OpenModal<DownloadingMapPakModal>(nameof(DownloadingMapPakModal), false);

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
        _spinner.LocalRotation *= Rotation.Z(-SpinnerSpeed * Clock.UnscaledDelta);
        if (player.IsDownloadingMapPak || _reattemptTimer > 0)
            return;
        Run(player.ReDownloadMapPak(false, false));
        _reattemptTimer = TimeBetweenAttempts;
    }
}
