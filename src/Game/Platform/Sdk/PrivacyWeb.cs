namespace Vantor;

public static class PrivacyWeb
{
    /// <summary>Opens the server's privacy page in the browser. The page is the same for every locale and takes no arguments.</summary>
    public static void Open(Session session, string locale, Dictionary<string, string>? args = null)
    {
        ArgumentNullException.ThrowIfNull(session);
        App.OpenUrl(PageUrl(session, "privacy"));
    }

    internal static string PageUrl(Session session, string page) => $"{session.Parameters.ServerUrl.TrimEnd('/')}/{page}";
}
