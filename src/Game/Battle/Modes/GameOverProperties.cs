/// <summary>How a battle ended.</summary>
public sealed class GameOverProperties
{
    public enum ReasonType
    {
        Completed = 0,
        Aborted = 1,
        Forfeited = 2,
        Unknown = 3,
    }

    /// <summary>A mask of teams.</summary>
    public CombatMaths.TeamId WinningTeam;

    /// <summary>Always false on a client.</summary>
    public bool canContinue;
    public ReasonType Reason;
}
