public static partial class World
{
    private static Formations? s_formations;

    /// <summary>Faulty formations are logged and left out.</summary>
    public static Formations Formations => s_formations ??= LoadFormations();

    /// <summary>
    /// Parsing errors end up as text in Errors, but Load throws if the resource is missing or
    /// empty. The field then stays null and the next read tries again.
    /// </summary>
    private static Formations LoadFormations()
    {
        var root = Load<FormationsRoot>("World/formations");
        var formations = new Formations(root.Configurations, root.Patterns);
        if (!string.IsNullOrEmpty(formations.Errors))
            EngineLog.Write(LogLevel.Error, "[world] Errors parsing hero formation setup, some formations ignored:\n" + formations.Errors);
        return formations;
    }
}
