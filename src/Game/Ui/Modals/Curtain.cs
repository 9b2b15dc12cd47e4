namespace Brightoak.UI;

/// <summary>
/// Keeps a new modal off the screen for the few frames in which its sprites and glyphs are uploaded. All of them in its first frame would
/// hold that up.
/// </summary>
internal sealed class Curtain : Component
{
    private static readonly TimeSpan s_timePerFrame = TimeSpan.FromMilliseconds(8);

    private bool _hasBeenLaidOut;

    protected override void OnWake() => Get<UiCanvas>()!.Enabled = false;

    protected override void OnLateUpdate()
    {
        if (_hasBeenLaidOut && Get<Modal>()!.PrepareToShow(s_timePerFrame))
        {
            Get<UiCanvas>()!.Enabled = true;
            Destroy(this);
        }
        _hasBeenLaidOut = true;
    }
}
