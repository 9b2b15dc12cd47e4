using static GameOverProperties;

/// <summary>What the game modes share when they build their battle events.</summary>
public static class AnalyticsToolsForGameplay
{
    public static PlayerGo? FindFirstOpponentPlayer(IClientLevelScene scene) =>
        scene.Registry.AllPlayers.Find(player => player != scene.LocalPlayer);

    public static List<CharacterGo> SortHeroListForAnalytics(IEnumerable<CharacterGo> heroes) =>
        [.. heroes.OrderBy(static hero => hero.Def.CharTypeId, StringComparer.InvariantCultureIgnoreCase)];

    public static string CreateHeroKeyStringForAnalytics(IEnumerable<CharacterGo> sortedHeroes) =>
        string.Join(',', sortedHeroes.Select(static hero => hero.Def.CharTypeId));

    public static string GetAnalyticsBattleResultStr(bool didWin, ReasonType reason) =>
        reason switch
        {
            ReasonType.Completed => didWin ? "won" : "lost",
            ReasonType.Aborted => "abort",
            ReasonType.Forfeited => didWin ? "won_forfeit" : "lost_forfeit",
            ReasonType.Unknown => "unknown",
            _ => throw new ArgumentOutOfRangeException(nameof(reason), reason, null),
        };
}
