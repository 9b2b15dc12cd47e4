namespace Brightoak.Server;

internal static class NewAccount
{
    private static readonly int s_loadoutCount = (int)Enum.GetValues<LoadoutId>().Max() + 1;
    private static readonly int s_savedLoadoutCount = Enum.GetValues<SavedLoadout.Types.SavedLoadoutSlot>().Length;

    /// <summary>Clients read every sub-record without a test, so all of them are there from the start.</summary>
    public static DbPlayer EmptyRecord(GameConfiguration config) =>
        new()
        {
            Inventory = new()
            {
                Player = new() { Level = 1 },
                Wallet = new()
                {
                    GearUpgradeMaterial = new(),
                    EventCurrency =
                    {
                        config.EventCurrencies.CurrencyDefinitions.Select(currency => new EventCurrency { Type = currency.Type }),
                    },
                    TimedCurrency =
                    {
                        config.TimedCurrencies.CurrencyDefinitions.Select(ticket => new TimedCurrency
                        {
                            Type = ticket.Type,
                            RulesUsed = ticket.RulesId,
                            Amount = config.FindTimedCurrencyRules(ticket.RulesId)?.MaxCanOwn ?? 0,
                        }),
                    },
                },
                HeroSouls = new() { SoulSlotCap = config.DynamicMetaGameSetup.HeroSouls.StartingHeroSoulSlotCap },
                Customizations = new(),
                Rewards = new() { GameModeDailyTimers = new(), ArenaModeKeyPool = config.DynamicMetaGameSetup.KeyRewards.KeysInArenaPool },
                Expeditions = new(),
                NewItems = new(),
                ReminderTracking = new(),
                QuestInfo =
                {
                    Enum.GetValues<QuestCategory>().Skip(1).Select(category => new Inventory.Types.QuestInfo { Category = category }),
                },
                GearUidCounter = 1,
                LastSeasonId = config.Season.CurrentSeason.Id,
            },
            Progress = new()
            {
                DevProgress = new(),
                DailyBonusProgress = new(),
                LeaderBoardProgress = new(),
                Campaign = new(),
                ElementalDungeon = new(),
                SpecialEvent = new(),
                AdBanners = new(),
                SoulTier = new() { CurrentTier = 1 },
                MagicTower = new(),
                CastleConquest = new(),
                WaveChallenge = new(),
                RaceMode = new(),
                Pvp = new(),
            },
            // A slot that is named by its number counts as unnamed.
            SavedLoadouts = { Enumerable.Range(0, s_savedLoadoutCount).Select(slot => new SavedLoadout { GivenName = $"{slot}" }) },
            ShopData = new() { FirstPurchaseBonusState = PurchaseBonusState.Qualifies },
            RateTheGame = new(),
            ChatData = new(),
            AdPlacements = new(),
        };

    public static void Equip(PlayerRecord player)
    {
        var rules = player.Realm.Content.MetaGame;
        var party = player.Random.Pick(rules.StartingParties);
        var inventory = player.Inventory;

        // One card of each, or the client would reveal their next cards as new ones.
        player.Grant(
            new Prize(rules.CommonStartingResources)
            {
                HeroCards = { party.Heroes.Select(hero => new HeroCardStack { Id = hero, Count = 1 }) },
                SpellCards = { party.SpellIds.Select(spell => new SpellCardStack { TypeId = spell, Count = 1 }) },
                HeroUnlocks = { party.HeroesNotOwnedInPool },
                SpellIdUnlocks = { party.SpellIdsNotOwnedInPool },
                PlayerIcons = { rules.StartingPlayerIcons },
                PlayerIconFrames = { rules.StartingPlayerIconFrames },
            },
            ChestSource.Unknown
        );
        inventory.NewItems = new();
        inventory.Player.CurrentIcon = player.Random.Pick(rules.StartingPlayerIcons);
        inventory.Player.CurrentIconFrame = rules.StartingPlayerIconFrames[0];
        for (var id = 0; id < s_loadoutCount; id++)
            player.Progress.LoadoutsById.Add(new LevelLoadout { Heroes = { party.Heroes }, SpellIds = { party.SpellIds } });
        // A co-op team is smaller and takes the first of these, which must include the healer.
        var coop = player.Progress.LoadoutsById[(int)LoadoutId.CampaignCoop].Heroes;
        var healersFirst = coop.OrderByDescending(hero => player.Config.FindHero(hero)?.RoleType == HeroRoleType.RoleHealer).ToList();
        coop.Clear();
        coop.Add(healersFirst);
        if (!player.IsCpu)
            Inbox.Send(player, player.Realm.Content.WelcomeMail.Clone());
    }

    /// <summary>Content may have grown since the last login: catches up on what the player's levels unlock by now.</summary>
    public static void UnlockEarned(PlayerRecord player)
    {
        var party = player.Realm.Content.MetaGame.StartingParties[0];
        var earned = new Prize { HeroUnlocks = { party.Heroes }, SpellIdUnlocks = { party.SpellIds } };
        var soulSlots = player.Setup.HeroSouls.StartingHeroSoulSlotCap;
        foreach (var entry in player.Setup.PlayerLevel.LevelUpPrize.Where(entry => entry.PlayerLevel <= player.Level))
        {
            earned.HeroUnlocks.Add(entry.Prize.HeroUnlocks);
            earned.SpellIdUnlocks.Add(entry.Prize.SpellIdUnlocks);
            earned.FeaturesToUnlock.Add(entry.Prize.FeaturesToUnlock);
            soulSlots += entry.Prize.HeroSoulCap;
        }
        // Granted slots would be added again at each login.
        player.Inventory.HeroSouls.SoulSlotCap = Math.Max(player.Inventory.HeroSouls.SoulSlotCap, soulSlots);
        player.Grant(earned, ChestSource.PlayerLevelUp);
    }

    public static string MakeUpName(Realm realm) =>
        string.Concat(realm.Content.Bots.NameGenerator.Parts.Select(part => realm.Random.Pick(part.Strings)));
}
