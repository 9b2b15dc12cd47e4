namespace Vantor;

/// <summary>The terms-of-service dialog. A desktop has none, so initialization always fails and the game goes on.</summary>
public sealed class TosDialog(Session session, string locale)
{
    public enum TosState
    {
        TosStateUnknown = 0,
        TosStateNotAccepted = 1,
        TosStateAccepted = 2,
    }

    public enum ErrorCode
    {
        NetworkError = 0,
        OtherError = 1,
    }

    public string Locale { get; } = Session.ResolveLocale(locale);

    public void Initialize(Action<TosState> onSuccess, Action<ErrorCode, string> onError)
    {
        ArgumentNullException.ThrowIfNull(onSuccess);
        ArgumentNullException.ThrowIfNull(onError);
        Application.Post(session, () => onError(ErrorCode.OtherError, "Not supported"));
    }

    public void Show(Action<TosState> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        Log.Vantor.Log("Attempt to show without prior init");
        Application.Post(session, () => callback(TosState.TosStateUnknown));
    }
}
