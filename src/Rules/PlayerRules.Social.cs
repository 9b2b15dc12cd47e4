/*
 * Answers questions about clan rights, leaderboard payouts, past interactions and reminder
 * cooldowns. Each answer joins a rule from Config with a record from Inventory or Progress, or
 * needs just one of them, and nothing is written. Missing data has a fixed meaning: a role without
 * a definition has no rights, and an interaction without a record counts as zero times at time 0.
 * Showing a reminder or recording an interaction must therefore be stored elsewhere before these
 * answers change.
 */
namespace Brightoak.Rules;

// Clan permissions, leaderboards and reminders.
public partial class PlayerRules
{
    /// <summary>
    /// A long, so that a whole number of hours is multiplied in 64 bits.
    /// </summary>
    private const long SecondsPerHour = 3600;

    /// <summary>
    /// Rights are explicit lists of target roles in the acting role's definition. A higher place in
    /// the clan hierarchy grants nothing by itself, so a new role must be added to the lists of
    /// those who may act on it.
    /// </summary>
    public bool CanKickMember(ClanMemberRole kickerRole, ClanMemberRole targetRole) =>
        FindRole(kickerRole)?.CanKick.Contains(targetRole) ?? false;

    public bool CanPromoteMember(ClanMemberRole promoterRole, ClanMemberRole targetRole) =>
        FindRole(promoterRole)?.CanPromote.Contains(targetRole) ?? false;

    public bool CanDemoteMember(ClanMemberRole demoterRole, ClanMemberRole targetRole) =>
        FindRole(demoterRole)?.CanDemote.Contains(targetRole) ?? false;

    public bool CanEditClanSettings(ClanMemberRole memberRole) => FindRole(memberRole)?.CanEditSettings ?? false;

    public bool CanChangeClanMessage(ClanMemberRole memberRole) => FindRole(memberRole)?.CanChangeMessage ?? false;

    public bool CanHandleJoinRequests(ClanMemberRole memberRole) => FindRole(memberRole)?.CanHandleJoinRequests ?? false;

    /// <summary>Returns the roles above a member's up to the promoter's own, lowest first. Ask <see cref="CanPromoteMember"/> first.</summary>
    public List<ClanMemberRole> GetPromotionRoles(ClanMemberRole currentRole, ClanMemberRole roleOfPromoter) =>
        [
            .. Config
                .ClanRules.ClanHierarchy.Reverse()
                .SkipWhile(role => role != roleOfPromoter)
                .TakeWhile(role => role != currentRole)
                .Reverse(),
        ];

    /// <summary>Returns the roles below a member's, lowest first, regardless of who demotes.</summary>
    public List<ClanMemberRole> GetDemotionRoles(ClanMemberRole currentRole, ClanMemberRole roleOfDemoter) =>
        [.. Config.ClanRules.ClanHierarchy.TakeWhile(role => role != currentRole)];

    public ClanRules.Types.TotalizerChest? GetClanTotalizerChest(int chestIndex) => Config.ClanRules.TotalizerChests.At(chestIndex);

    public LeaderBoardProgress.Types.Board? GetLeaderBoardProgress(string boardId) =>
        Progress.LeaderBoardProgress?.Boards.FindBy(static board => board.Id, boardId);

    /// <summary>A player stays in the payout tier of the level at which they first posted a score on the board.</summary>
    public LeaderBoards.Types.LeaderBoardPayout? GetLeaderBoardPayoutByType(
        string boardId,
        string boardPayoutId,
        LeaderBoards.Types.LeaderBoardType payoutType
    )
    {
        // A player who first posted at level 12 and is now at 20 is paid by level 12. Until a
        // board entry exists, the current level is used, so the payout shown can still change as
        // the player levels up.
        var level = GetLeaderBoardProgress(boardId)?.PlayerLevelAtFirstPost ?? Inventory.Player.Level;
        return Config.LeaderboardPayouts.GetPayoutsById(boardPayoutId)?.GetPayoutByType(payoutType, level);
    }

    public bool CurrentSeasonHasLeaderboard() => !string.IsNullOrEmpty(Config.Season.CurrentSeason?.TrophyLeaderboardPayoutId);

    public bool PreviousSeasonHasLeaderboard() => !string.IsNullOrEmpty(Config.Season.PreviousSeason?.TrophyLeaderboardPayoutId);

    public bool CurrentOrPreviousSeasonHasLeaderboard() => CurrentSeasonHasLeaderboard() || PreviousSeasonHasLeaderboard();

    /// <summary>
    /// A result of 0 means that no interaction is recorded, so elapsed time computed from it is
    /// huge rather than zero.
    /// </summary>
    public long TimeOfLastInteraction(PlayerInteraction interaction) => FindInteraction(interaction)?.LastInteraction ?? 0;

    public int TimesInteracted(PlayerInteraction interaction) => FindInteraction(interaction)?.Count ?? 0;

    public Inventory.Types.ReminderTracking.Types.Data? GetPlayerReminderData(string id) =>
        Inventory.ReminderTracking?.ReminderData.FindBy(static data => data.Id, id);

    /// <summary>
    /// A reminder without a record is not on cooldown. With 2 hours and a last showing at 10000,
    /// the cooldown covers times up to 17199 and is over at 17200.
    /// </summary>
    public bool IsReminderOnCooldown(Reminder reminder) =>
        GetPlayerReminderData(reminder.Id) is { } data && Now < data.LastShown + reminder.CooldownHours * SecondsPerHour;

    /// <summary>
    /// Returns null for a role that the config does not define; the permission checks turn that
    /// into false.
    /// </summary>
    private ClanRules.Types.RoleDefinition? FindRole(ClanMemberRole role) =>
        Config.ClanRules.RoleDefinitions.FindBy(static definition => definition.Role, role);

    private Inventory.Types.InteractionTracking? FindInteraction(PlayerInteraction id) =>
        Inventory.Interactions.FindBy(static tracking => tracking.Id, id);
}
