using Google.Protobuf.Collections;

namespace Brightoak.Server;

/// <summary>What a player has seen, and how they show to others.</summary>
internal static class ProfileCalls
{
    private const int MaskBits = 64;

    public static PendingNotificationsResponse Poll(PlayerRecord player, PendingNotificationsRequest request)
    {
        MatchBook.ForgetPractice(player);
        return new()
        {
            PendingNotifications = { MatchBook.ReportUnseen(player) },
            InboxItemCount = player.Doc.Inbox.Count,
            AdPlacementStatus = Ads.Status(player),
            ClanMegaBossProgress = { MegaBossCalls.ClanBosses(player) },
        };
    }

    public static StickyBitsResponse SetStickyBits(PlayerRecord player, StickyBitsRequest request)
    {
        var before = player.Inventory.ClientStickyBits;
        foreach (var bit in request.ClientBitsToSet)
            player.Inventory.ClientStickyBits |= Bit(bit, (int)bit);
        return new() { BitsSetBefore = before };
    }

    /// <summary>Grants no chest, which would make the onboarding funnel skip its first steps.</summary>
    public static CompletedTutorialResponse CompleteTutorial(PlayerRecord player, CompletedTutorialRequest request)
    {
        player.Inventory.TutorialsSeen |= Bit(request.Tutorial, (int)request.Tutorial);
        return new();
    }

    public static CompletedStoryResponse CompleteStories(PlayerRecord player, CompletedStoryRequest request)
    {
        foreach (var story in request.StoryIds)
            SetBit(player.Inventory.StoriesSeenBitmask, story, (int)story);
        return new();
    }

    public static DialogueDismissResponse DismissDialogue(PlayerRecord player, DialogueDismissRequest request)
    {
        SetBit(player.Inventory.DialoguesSeenBitmask, request.DialogueId, (int)request.DialogueId);
        return new();
    }

    public static ReminderDismissResponse DismissReminder(PlayerRecord player, ReminderDismissRequest request)
    {
        var id = request.ReminderId;
        Refusal.Unless(player.Config.Reminders.Any(reminder => reminder.Id == id), Error.InvalidItem);
        var tracking = player.Inventory.ReminderTracking;
        var data = tracking.ReminderData.GetOrAdd(data => data.Id == id, () => new() { Id = id });
        data.LastShown = player.Now;
        data.TimesShown++;
        tracking.GlobalCooldownEnds = CooldownFrom(player);
        return new();
    }

    /// <summary>Returns when reminders may show again after one that shows now.</summary>
    public static long CooldownFrom(PlayerRecord player) =>
        player.Now + player.Realm.Content.MetaGame.ReminderRules.GlobalCooldownHours * GameCalendar.Hour;

    public static ConsumeNewItemsResponse ConsumeNewItems(PlayerRecord player, ConsumeNewItemsRequest request)
    {
        if (request.ItemsToConsume is not { } seen)
            return new();
        var marks = player.Inventory.NewItems;
        marks.Features &= ~seen.Features;
        marks.Heroes.RemoveAll(seen.Heroes.Contains);
        marks.HeroPowerUpgrades.RemoveAll(seen.HeroPowerUpgrades.Contains);
        marks.Spells.RemoveAll(seen.Spells.Contains);
        marks.GearUids.RemoveAll(seen.GearUids.Contains);
        marks.HeroSouls.RemoveAll(seen.HeroSouls.Contains);
        marks.PendingNotifications.RemoveAll(seen.PendingNotifications.Contains);
        marks.NewSpecialEvents.RemoveAll(seen.NewSpecialEvents.Contains);
        marks.Offers.RemoveAll(seen.Offers.Contains);
        marks.Plans.RemoveAll(seen.Plans.Contains);
        return new();
    }

    public static RatedTheGameResponse RateTheGame(PlayerRecord player, RatedTheGameRequest request)
    {
        var record = player.Doc.RateTheGame;
        record.HasRated |= request.Rated;
        record.NumTimesAsked++;
        record.TotalLoginsAtLastAsk = player.Doc.TotalNumLogins;
        return new() { RateTheGame = record };
    }

    public static SetPlayerIconResponse SetIcon(PlayerRecord player, SetPlayerIconRequest request)
    {
        var inventory = player.Inventory;
        Refusal.Unless(
            inventory.OwnsPlayerIcon(request.PlayerIconId) && inventory.OwnsPlayerIconFrame(request.PlayerIconFrameId),
            Error.InvalidItem
        );
        inventory.Player.CurrentIcon = request.PlayerIconId;
        inventory.Player.CurrentIconFrame = request.PlayerIconFrameId;
        return new();
    }

    public static PlayerStatsResponse Inspect(PlayerRecord player, PlayerStatsRequest request)
    {
        var other = player.Realm.FindPlayer(request.PlayerKey) ?? throw Refusal.Unknown();
        var inventory = other.Inventory;
        var hero = inventory.Heroes.MaxBy(hero => hero.Level + hero.SpecialAbilityLevel)!;
        var spell = inventory.Spells.MaxBy(spell => spell.Level)!;
        return new()
        {
            Level = other.Level,
            Trophies = inventory.Player.Trophies,
            CreatedTimeUnix = other.CreateTimeUtc,
            LastLoginTime = other.LastLogin,
            CampaignLevelsCompleted = other
                .Config.Campaign.Pois.Where(area => !area.Hidden)
                .SelectMany(area => area.Levels)
                .Count(level => other.Rules.IsLevelCompletedOnAnyDifficulty(level.FullLevelRef, null)),
            StrongestHeroTypeId = hero.Id,
            StrongestHeroLevel = hero.Level,
            StrongestHeroPowerUpgradeLevel = hero.SpecialAbilityLevel,
            StrongestSpellTypeId = spell.TypeId,
            StrongestSpellLevel = spell.Level,
            HeroesUnlocked = inventory.Heroes.Count,
            SpellsUnlocked = inventory.Spells.Count,
            PlayerIcon = inventory.Player.CurrentIcon,
            PlayerIconFrame = inventory.Player.CurrentIconFrame,
            ClanInfo = request.AddClanInfo ? ClanStore.ClanOf(other)?.Info : null,
        };
    }

    private static ulong Bit<T>(T id, int number)
        where T : struct, Enum
    {
        Refusal.Unless(Enum.IsDefined(id), Error.RequestMalformed);
        return 1UL << number % MaskBits;
    }

    private static void SetBit<T>(RepeatedField<ulong> masks, T id, int number)
        where T : struct, Enum
    {
        var bit = Bit(id, number);
        while (masks.Count <= number / MaskBits)
            masks.Add(0);
        masks[number / MaskBits] |= bit;
    }
}
