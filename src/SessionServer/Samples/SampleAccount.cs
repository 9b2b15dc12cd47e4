namespace Brightoak.Server;

/// <summary>
/// Ready-made players for tests and for looking at screens. From <see cref="AfterIntro"/> on, nothing opens by itself in their
/// menu: tutorials, stories and dialogues are seen, reminders rest, and today's login bonus is collected.
/// </summary>
public enum SampleAccount
{
    /// <summary>Has seen nothing yet.</summary>
    Fresh,

    /// <summary>Has just finished the school level.</summary>
    Newcomer,

    /// <summary>Level 2, with the intro area behind them.</summary>
    AfterIntro,

    /// <summary>Level 7, in the second area, without a clan. Only souls and deeper dungeons are still locked.</summary>
    MidGame,

    /// <summary>Level 14 with every feature, most of the collection, a clan, mail, and something to claim everywhere.</summary>
    Veteran,
}
