namespace Vantor;

/// <summary>The notice of a scheduled erasure of the player's data. The publisher holds no data, so none is ever scheduled.</summary>
public sealed class ErasureDialog(Session session, string locale)
{
    public enum ErrorCode
    {
        NetworkError = 0,
        NotScheduledError = 1,
        AlreadyErasedError = 2,
        OtherError = 3,
    }

    public string Locale { get; } = Session.ResolveLocale(locale);

    public void Initialize(Action onSuccess, Action<ErrorCode, string> onError)
    {
        ArgumentNullException.ThrowIfNull(onSuccess);
        ArgumentNullException.ThrowIfNull(onError);
        Application.Post(session, () => onError(ErrorCode.NotScheduledError, "Not scheduled"));
    }

    public void Show(Action callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        Log.Vantor.Log("Attempt to show without prior init");
        Application.Post(session, callback);
    }
}
