/*
 * Ends the running game and shows a fatal error in its place. The Show methods put the error in
 * static fields, since the component that displays it only comes into being once the other scenes
 * are gone. ShowScene stops the game, destroys the scenes and loads the fatal-error scene, whose
 * OnStart copies the fields to the labels and clears them. While _msg is set, a further error
 * through Show or ShowWithErrorCode is only logged and returned as a double.
 */
using System.Globalization;

/// <summary>The fatal-error scene, and the static entry that tears the game down to show it. It works without a root and without sound.</summary>
public sealed partial class SomethingWentWrong : Component
{
    private const double BurstSeconds = 60;
    /// <summary>
    /// The third start in a burst hides the button: the counter is then 3, and 3 &lt; 3 is false.
    /// </summary>
    private const int MaxStartsInBurst = 3;

    /// <summary>The developer text of the pending error; null when none is pending.</summary>
    private static string? _msg;
    private static string? _errorCode;
    private static string? _friendlyMessage;
    private static Action? _retry;
    private static string _versionString = "";
    /// <summary>
    /// Static, so that it outlives the scene and the restarts it counts.
    /// </summary>
    private static int _showCounter;
    private static double _lastShown = double.NegativeInfinity;

    private ScalingButton _friendlyButton = null!;
    private Label _friendlyMsgText = null!;
    private Label _friendlyErrorCodeText = null!;
    private Label _friendlyDevMsgText = null!;
    private Label _versionText = null!;
    private Action _onButton = OnRestart;

    static SomethingWentWrong() =>
        EngineHost.OnReset(static () =>
        {
            ClearPending();
            _versionString = "";
            _showCounter = 0;
            _lastShown = double.NegativeInfinity;
        });

    /// <summary>Shows the scene for a coded error. The caller decides whether to throw the result.</summary>
    public static SomethingWentWrongException ShowWithErrorCode(string errorCode, string? friendlyMessage, string devMessage)
    {
        // An error is already on its way to the screen. The first one is kept, as the second may
        // only be a result of the teardown.
        if (_msg is not null)
        {
            Log.Init.Log(
                $"Double SWW. Second one called with params errorCode={errorCode}, friendlyMessage={friendlyMessage}, devMessage={devMessage}"
            );
            return new SomethingWentWrongDoubleException($"{devMessage} ({errorCode})", _msg);
        }
        // Set before ShowScene, which takes the code and the friendly message from these fields.
        _errorCode = errorCode;
        _friendlyMessage = friendlyMessage;
        return ShowScene(devMessage);
    }

    public static SomethingWentWrongException Show(string format, params object?[] args)
    {
        // Text from outside must come as an argument to "{0}", as the callers in the log handler
        // do; used as the format itself, a brace in it could make string.Format throw.
        var message = string.Format(CultureInfo.InvariantCulture, format, args);
        if (_msg is null)
            return ShowScene(message);
        Log.Init.Log($"Double SWW. Second one called with message devMessage={message}");
        return new SomethingWentWrongDoubleException(message, _msg);
    }

    /// <summary>Shows what keeps the game from starting. As there is nothing to restart yet, the button makes another attempt.</summary>
    public static void ShowBeforeStart(string problem, Action retry)
    {
        _friendlyMessage = problem;
        _retry = retry;
        ShowScene(problem);
    }

    public static void DestroyScene(Scene scene)
    {
        // Each root has its own try, so one that fails to be destroyed does not keep the others
        // alive.
        foreach (var root in scene.Roots.Reverse())
        {
            try
            {
                DestroyNow(root);
            }
            catch (Exception exception)
            {
                Log.Init.Log(
                    $"SWW: Trying to destroy object {root.Name} in scene {scene.Name} but failed with exception {exception.Message}, Stacktrace {exception.StackTrace}"
                );
            }
        }
    }

    public static void OnRestart() => Init.RestartGame(false);

    protected override void OnStart()
    {
        // The gap is measured from the latest start, not from the first of the burst. Starts at 0,
        // 50 and 100 seconds count 1, 2 and 3, although they span more than 60 seconds. The
        // initial negative infinity makes the first start reset the counter.
        if (Clock.RealTime - _lastShown > BurstSeconds)
            _showCounter = 0;
        _showCounter++;
        _lastShown = Clock.RealTime;

        // Restarting has not helped twice in a row, so it is not offered a third time.
        var offersRestart = _showCounter < MaxStartsInBurst;
        _friendlyButton.Object.SetActive(offersRestart);
        _friendlyErrorCodeText.Text = string.IsNullOrEmpty(_errorCode) ? "" : $"Error Code: {_errorCode}";
        // The technical text is for developer accounts only; without a player it stays hidden.
        _friendlyDevMsgText.Enabled = Init.Instance?.Player is { Developer: true };
        _friendlyDevMsgText.Text = _friendlyDevMsgText.Enabled ? _msg ?? "" : "";
        // A message given by the caller wins. Otherwise the standard text is chosen to match
        // whether a restart is offered.
        _friendlyMsgText.Text = string.IsNullOrEmpty(_friendlyMessage)
            ? (offersRestart ? LocalizationEntries.UI_OH_NO_DESC : LocalizationEntries.UI_OH_NO_DESC_2).GetLocalizedString()
            : _friendlyMessage;
        _versionText.Text = _versionString;
        // The lambda keeps its own copy of the retry, because ClearPending empties the field just
        // below. This scene goes first, so that the new attempt doesn't run beneath it.
        if (_retry is { } retry)
            _onButton = () =>
            {
                DestroyScene(Object.Scene);
                retry();
            };
        // The error is now on screen and no longer pending, so a later one gets a scene of its own
        // instead of counting as a double.
        ClearPending();
    }

    protected override void OnDestroyed() => ClearPending();

    private static SomethingWentWrongException ShowScene(string msg)
    {
        // Local copies, because destroying an earlier fatal-error scene runs its OnDestroyed,
        // which clears the static fields.
        var errorCode = _errorCode;
        var friendlyMessage = _friendlyMessage;
        var retry = _retry;
        // Set before the teardown, so that an error raised by ShutDown or a destroyed object is
        // taken as a double and does not start a second teardown inside this one.
        _msg = msg;
        // Before the login it would be mostly question marks.
        _versionString = retry is null ? Init.Instance?.GetPrintableVersionString(true) ?? "" : "";
        Log.Init.Log($"Version string {_versionString}");
        if (FindFirst<ExceptionHandlerWindow>() is { } window)
        {
            Log.Init.Log("Removed ExceptionHandlerWindow from scene");
            // Comes before the error is logged and the scenes are destroyed, so that nothing
            // logged from here on re-enters the window's handler.
            window.Unhook();
        }
        Log.Init.Error($"SWW: {msg}");
        // With code "E1" the message "Load failed" becomes "Load failed (E1)".
        var exception = new SomethingWentWrongException(string.IsNullOrEmpty(errorCode) ? msg : $"{msg} ({errorCode})");
        CrashReports.Report(exception.Message);

        Init.Instance?.ShutDown();
        Scenes.CancelLoads();
        // False sorts before true, so the Init scene goes last and objects in the other scenes can
        // still reach it while they are destroyed. The list is fixed before the first scene is
        // touched.
        foreach (var scene in Scenes.All.OrderBy(static scene => scene.Path == Globals.INIT_SCENE_PATH).ToList())
            DestroyScene(scene);
        // Destroying an earlier fatal-error scene has cleared them.
        _msg = msg;
        _errorCode = errorCode;
        _friendlyMessage = friendlyMessage;
        _retry = retry;
        Scenes.Load(Globals.SWW_SCENE_PATH, true).FinishNow();
        return exception;
    }

    private static void ClearPending()
    {
        _msg = _errorCode = _friendlyMessage = null;
        _retry = null;
    }
}
