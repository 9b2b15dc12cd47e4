/*
 * Answers a request for consents with one fixed entry whose only section links to the terms page.
 * Both outcomes are queued and arrive during Application.Update, while null callbacks and a
 * disposed service throw at once. The session supplies the page address and also owns the
 * successful reply.
 */
namespace Vantor;

/// <summary>The player's consents. Nothing is collected, so there is none to give; the one entry only carries the address of the terms page.</summary>
public sealed class Consents(Session session) : AsyncService
{
    public enum Answer
    {
        NotAnswered = 0,
        Obsolete = 1,
        Yes = 2,
        No = 3,
    }

    public enum ErrorCode
    {
        NetworkError = 0,
        InvalidParameters = 1,
        OtherError = 2,
    }

    public sealed record Section(string Id, string Text, string Locale, string Url);

    public sealed class Consent
    {
        public string Id { get; init; } = "";
        public string Version { get; init; } = "";
        /// <summary>
        /// GetConsents leaves this unset, so its entry reads as NotAnswered, the zero value.
        /// </summary>
        public Answer Answer { get; init; }
        public List<Section> Sections { get; init; } = [];
        public Dictionary<string, string> Properties { get; init; } = [];
        public List<string> Grants { get; init; } = [];
        public long Modified { get; init; }
    }

    private readonly Session _session = session ?? throw new ArgumentNullException(nameof(session));

    public void GetConsents(string locale, Action<List<Consent>?> onSuccess, Action<ErrorCode, string> onError)
    {
        ThrowIfDisposed();
        ArgumentNullException.ThrowIfNull(onSuccess);
        ArgumentNullException.ThrowIfNull(onError);
        // A disposed session is reported through onError, unlike a disposed service, which throws.
        if (_session.IsDisposed)
        {
            const string message = "Can't perform request - session was disposed!";
            Log.Vantor.Log(message);
            Post(() => onError(ErrorCode.OtherError, message));
            return;
        }
        var page = new Section("button-tos", "Terms", Session.ResolveLocale(locale), PrivacyWeb.PageUrl(_session, "terms"));
        // Queued under the session, so disposing the session before the next update drops the
        // reply, whereas disposing only this service does not.
        Application.Post(
            _session,
            () =>
                onSuccess([
                    new Consent
                    {
                        Id = "tos",
                        Version = "1",
                        Sections = [page],
                    },
                ])
        );
    }
}
