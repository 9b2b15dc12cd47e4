namespace Vantor;

/// <summary>The system's permission to track. A desktop has no such prompt.</summary>
public sealed class TrackingAuthorization
{
    public enum Status
    {
        NotDetermined = 0,
        Restricted = 1,
        Denied = 2,
        Authorized = 3,
    }

    public static Status GetStatus() => Status.Authorized;

    public void RequestAuthorization(Action<Status> onComplete) => Application.Post(null, () => onComplete(GetStatus()));
}
