namespace Brightoak.Server;

/// <summary>The pages that the settings screen links to.</summary>
internal static class Pages
{
    public const string Terms = """
        Brightoak: terms

        This game runs on your own computer, or on that of a friend who started its server. There is no account service and no
        contract. Its shop is a test store: nothing is sold, and no money is charged.
        """;

    public const string Privacy = """
        Brightoak: what is stored where

        Your settings and your guest credentials are in the game's data folder on your computer.

        The server keeps your progress, your clan's chat, your scores and recordings of your last matches in its own data
        folder. Unless you connected to somebody else's server, that is the same folder. It keeps your guest code and any
        password only as hashes.

        Nothing is sent anywhere else. Deleting the data folder deletes everything.
        """;

    public static string Licenses
    {
        get
        {
            using var reader = new StreamReader(typeof(Pages).Assembly.GetManifestResourceStream("Licenses")!);
            return reader.ReadToEnd();
        }
    }
}
