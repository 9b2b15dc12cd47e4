/*
 * Checks TutorialHelper.IsTriggerTrue against a veteran account, for conditions on the player's
 * state and for places in the menu. The first test takes pairs of a condition and a change from
 * the case methods, and wants the condition false before the change and true after it. The changes
 * edit the live account and are not undone between cases, so the order of the pairs is part of the
 * test. The second test opens the menu, a loadout window and a message box over each other, and
 * checks which places still count at each stage.
 */
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Proto;
using Proto.Player.Progress;
using CardsTab = Proto.MainMenuScene.Types.CardsPanelTabs;
using EventState = Proto.SpecialEventStateTrigger.Types.SpecialEventState;
using ExpeditionState = Proto.RunningExpeditionTrigger.Types.ExpeditionState;
using Panel = Proto.MainMenuScene.Types.Panel;
using PassiveState = Proto.PassiveStateTrigger.Types.PassiveState;
using State = Proto.Trigger.Types.State;

public sealed class TriggerTests : AppTest
{
    private const CharacterTypeId Hero = CharacterTypeId.Otho;
    private const EventCurrencyType Coins = EventCurrencyType.Generic;

    /// <summary>
    /// Both fields hold the objects that the client itself reads, not copies. The event cases edit
    /// them and expect the next IsTriggerTrue to notice.
    /// </summary>
    private readonly SpecialEvents.Types.Event _event;
    private readonly SpecialEventProgress.Types.SpecialEvent _progress;

    public TriggerTests()
    {
        Start(SampleAccount.Veteran);
        // Needs a sample account with an event under way. Without one this would be null, and the
        // next line would throw on its Id.
        _event = Root.MetaGame.GetCurrentSpecialEvents()!;
        _progress = Root.MetaGame.GetEventProgress(_event.Id)!;
    }

    /// <summary>Each condition fails at first and holds after its change. The changes add up.</summary>
    [Fact]
    public void A_condition_holds_only_once_the_player_meets_it()
    {
        // The whole list is built before the first condition is tested, so the preparations of all
        // six case methods are already in force for the first pair. A preparation added to a later
        // method can therefore upset an earlier case. The changes, in contrast, run one at a time,
        // in the order of the list.
        foreach (
            var (state, change) in (List<(State, Action)>)
                [.. PlayerCases(), .. PassiveCases(), .. ProgressCases(), .. RewardCases(), .. EventCases(), .. EventTimeCases()]
        )
        {
            var trigger = new Trigger { State = { state } };
            // This check proves that the change is what makes the condition true. It also guards
            // the sample account: if the account met a condition from the start, the case would
            // stop here.
            Assert.False(TutorialHelper.IsTriggerTrue(trigger), $"too early: {state}");
            change();
            Assert.True(TutorialHelper.IsTriggerTrue(trigger), $"not met: {state}");
        }
    }

    /// <summary>What a window covers does not count.</summary>
    [Fact]
    public void A_lesson_about_a_place_waits_until_that_is_in_front()
    {
        var menu = new Trigger { MainMenu = new() { Panel = Panel.Any } };
        var heroes = new Trigger
        {
            MainMenu = new() { Panel = Panel.Heroes, CardsTab = CardsTab.TabAny },
        };
        var spells = new Trigger
        {
            MainMenu = new() { Panel = Panel.Heroes, CardsTab = CardsTab.TabSpells },
        };
        var loadout = new Trigger { ModalOpen = new() { Modal = ModalOpen.Types.Modal.Loadout } };
        // Gives the names of the places whose trigger holds now, in the order of the array and
        // parted by spaces, or an empty string for none. The fixed order is what lets the checks
        // below compare whole strings such as "menu heroes".
        string Holding() =>
            string.Join(
                ' ',
                new[] { (menu, "menu"), (heroes, "heroes"), (spells, "spells"), (loadout, "loadout") }
                    .Where(static place => TutorialHelper.IsTriggerTrue(place.Item1))
                    .Select(static place => place.Item2)
            );

        Until(() => Holding() == "menu");
        TutorialHelper.TryMoveToTriggerLocation(heroes);
        // Moving takes some frames, so this waits for the heroes panel alone. The exact comparison
        // after it then shows that the menu still counts, and that the spells tab does not count
        // while another tab is open.
        Until(() => Holding().Contains("heroes"));
        Assert.Equal("menu heroes", Holding());
        var squad = Player.GameProgress.GetLoadout(LoadoutId.CampaignEasy)!;
        var battle = new GameplayConfig
        {
            Mode = GameplayConfig.Types.GameModeType.Campaign,
            LevelRef = World.GetMainCampaign().Pois[0].Levels[0].FullLevelRef,
            DifficultyOfLevel = 1,
        };
        // The window gets the same squad and battle that the cases below are built from, so they
        // can name a hero, a spell and a level that are sure to match. The callback does nothing,
        // as the battle is never started here.
        Init.ClientInterface.ShowLevelLoadoutModal(squad, static (_, _, _) => { }, LoadoutId.CampaignEasy, battle, default);
        WaitForModal<LoadoutV2Modal>();
        // The menu and the heroes panel are still there beneath the window, but they no longer
        // count.
        Assert.Equal("loadout", Holding());

        (State State, bool Holds)[] cases =
        [
            (new() { LoadoutHasAllHeroes = new() }, true),
            (new() { LoadoutNotHasAllHeroes = new() }, false),
            (new() { LoadoutHasAllSpells = new() }, true),
            (
                new()
                {
                    LoadoutState = new() { HeroesInLoadout = { squad.Heroes[0] }, SpellsInLoadout = { squad.SpellIds[0] } },
                },
                true
            ),
            (new() { LoadoutState = new() { ExcludedHeroes = { squad.Heroes[0] } } }, false),
            (new() { LoadoutState = new() { ExcludedSpells = { squad.SpellIds[0] } } }, false),
            (new() { LoadoutGameplayConfig = new() { LevelRef = battle.LevelRef } }, true),
            (new() { LoadoutGameplayConfig = new() { LevelRef = "elsewhere" } }, false),
        ];
        // Has to run while the loadout window is in front, so before the message box opens.
        // Assert.All goes through every row and reports all that fail, not just the first.
        Assert.All(cases, row => Assert.Equal(row.Holds, TutorialHelper.IsTriggerTrue(new Trigger { State = { row.State } })));

        // The message box now covers the loadout window as well, so not one of the four places
        // holds.
        MessageBoxSmallModal.Open();
        Assert.Equal("", Holding());
    }

    /// <summary>
    /// Besides building the list this prepares the account, by adding an interaction that is one
    /// second too young for its case. The lambdas keep hold of the same soul, interaction and
    /// inventory that the account uses, so what they change is seen by the trigger.
    /// </summary>
    private static List<(State, Action)> PlayerCases()
    {
        var inventory = Player.Inventory;
        // Throws if the account has no soul in this state. The first case also needs that no such
        // soul is special yet, or its condition would hold too early.
        var soul = inventory.HeroSouls.SoulsOwned.First(soul => soul.State == SoulState.Collecting);
        var kind = Enum.GetValues<PlayerInteraction>()[1];
        // Two hours are 7200 seconds, and this lies 7199 back. The case for HoursSinceInteraction
        // = 2 lowers LastInteraction by one, which makes it exactly 7200 and meets the condition.
        // Count is left at 0, so that the case for "!= 0" fails until its change raises it to 1.
        var interaction = new Proto.Player.Inventory.Types.InteractionTracking { Id = kind, LastInteraction = Player.ServerTimeRaw - 7199 };
        // Goes in at the front, ahead of any entry that the account may already have for the same
        // kind.
        inventory.Interactions.Insert(0, interaction);
        var reward = Player.GameConfiguration.TrophyProgress.Items[0].Id;
        // The two trophy cases build on each other. The first takes the reward off the consumed
        // list, which makes it available. OnlyWithId still fails then, as other rewards are open
        // too, until its change marks all but the first item as consumed. That the reward starts
        // out consumed is a demand on the sample account.
        return
        [
            (
                new()
                {
                    HeroSoulStateTrigger = new() { State = SoulState.Collecting, OnlySpecial = true },
                },
                () => soul.IsSpecial = true
            ),
            (
                new() { HeroSoulStateTrigger = new() { Id = Enum.GetValues<HeroSoulId>()[^1] } },
                () => soul.Id = Enum.GetValues<HeroSoulId>()[^1]
            ),
            (
                new()
                {
                    TimeSinceInteraction = new() { Type = kind, HoursSinceInteraction = 2 },
                },
                () => interaction.LastInteraction--
            ),
            (
                new()
                {
                    TimesInteracted = new()
                    {
                        Type = kind,
                        Operator = "!=",
                        Value = 0,
                    },
                },
                () => interaction.Count++
            ),
            (new() { TrophyRoadRewardAvailableState = new() { Id = (int)reward } }, () => inventory.ConsumedTrophyRewardIds.Remove(reward)),
            (
                new()
                {
                    TrophyRoadRewardAvailableState = new() { Id = (int)reward, OnlyWithId = true },
                },
                () => inventory.ConsumedTrophyRewardIds.Add(Player.GameConfiguration.TrophyProgress.Items.Skip(1).Select(item => item.Id))
            ),
            (
                new() { AppConfigState = new() { MustHaveConfigKeys = { "short" } } },
                () => Player.AppConfiguration!.Client.TutorialConfigKeys.Add("short")
            ),
            (
                new()
                {
                    EventCurrencyOwned = new()
                    {
                        Type = Coins,
                        Operator = "==",
                        Amount = 0,
                    },
                },
                inventory.Wallet.EventCurrency.Clear
            ),
        ];
    }

    // The hero is at the level cap and owns the first two passives.
    private static List<(State, Action)> PassiveCases()
    {
        var hero = Player.Inventory.FindHero(Hero)!;
        var tokens = Player.Inventory.ElementalTokens;
        // A copy is needed, because the first change clears the token list itself and the second
        // puts these tokens back.
        var owned = tokens.ToList();
        // The same condition as in the first case, except for CanAfford. The flag is matched both
        // ways: without it the condition fails as long as the hero has the tokens, and with it the
        // condition fails as long as they are gone.
        var affordable = Passive(2, PassiveState.UnlockedNotActivated);
        affordable.PassiveState.CanAfford = true;
        // Index 2 is the third passive, the first one not owned. It goes from too dear to
        // affordable, then to locked as the level drops to 8, and last to activated. The level is
        // still 8 at that point, so a passive that is owned counts as activated whatever the level
        // says. Insert(2) throws if the hero has fewer than two passives.
        return
        [
            (Passive(2, PassiveState.UnlockedNotActivated), tokens.Clear),
            (affordable, () => tokens.Add(owned)),
            (Passive(2, PassiveState.Locked), () => hero.Level = 8),
            (Passive(2, PassiveState.Activated), () => hero.PassivesOwned.Insert(2, new() { Level = 1 })),
        ];

        static State Passive(int index, PassiveState state) =>
            new()
            {
                PassiveState = new()
                {
                    Hero = Hero,
                    PassiveIndex = index,
                    PassiveLevel = 1,
                    State = state,
                },
            };
    }

    private static List<(State, Action)> ProgressCases()
    {
        var inventory = Player.Inventory;
        // Kept from before any change, since the level cases count from it and the last of them
        // returns to it.
        var level = inventory.Player.Level;
        inventory.Wallet.Xp = 0;
        // Plenty of gold, so that only experience and cards decide whether something can level up.
        // Experience was set to 0 above and the loop below takes the cards of every hero, which
        // makes both level-up conditions fail at first.
        inventory.Wallet.Gold = 1_000_000;
        foreach (var hero in inventory.Heroes)
            hero.CardsOwned = 0;
        // Both pieces have to be picked before the list is cleared. They differ in id, so that the
        // case that asks for the second one still fails when only the first is back.
        var piece = inventory.GearOwned[0];
        var other = inventory.GearOwned.First(gear => gear.Id != piece.Id);
        var kind = World.GetGearDef(piece.Id)!;
        inventory.GearOwned.Clear();
        Player.ClanInfo!.ClanDbKey = "";
        var levels = World.GetMainCampaign().Pois[0].Levels;
        var won = Root.MetaGame.GetLevelProgress(levels[1].FullLevelRef)!;
        // Kept so that the second level case can put it back. With 0 here the level counts as not
        // won, which locks the level after it; with the old value that next level is unlocked
        // again.
        var difficulties = won.BestDifficultyCompleted;
        // The mask has one bit for each feature, at the place of its number: an id of 3 would give
        // 0b1000. The changes clear and set just this bit and leave the other features alone.
        const ulong Shop = 1UL << (int)FeatureId.Shop;
        // With L for the starting level, the first change reaches L + 1, the next L + 2, which is
        // the lower end of its range, and the third goes back to L, the upper end of the range
        // from 1. Both ends of a range thus count as inside.
        return
        [
            (
                new()
                {
                    LevelIsUnlocked = new() { LevelRef = levels[1].FullLevelRef, NotUnlockedLevelRef = levels[2].FullLevelRef },
                },
                () => won.BestDifficultyCompleted = 0
            ),
            (new() { LevelIsUnlocked = new() { LevelRef = levels[2].FullLevelRef } }, () => won.BestDifficultyCompleted = difficulties),
            (new() { FeatureUnlockedState = new() { Id = FeatureId.Shop } }, () => inventory.FeaturesMask &= ~Shop),
            (
                new()
                {
                    FeatureUnlockedState = new() { Id = FeatureId.Shop, IsUnlocked = true },
                },
                () => inventory.FeaturesMask |= Shop
            ),
            (new() { PlayerCanLevelUp = new() }, () => inventory.Wallet.Xp = 1_000_000),
            (new() { PlayerAtLevel = new() { Level = level + 1 } }, () => inventory.Player.Level++),
            (
                new()
                {
                    PlayerAtLevelRange = new() { MinLevel = level + 2, MaxLevel = level + 3 },
                },
                () => inventory.Player.Level++
            ),
            (
                new()
                {
                    PlayerAtLevelRange = new() { MinLevel = 1, MaxLevel = level },
                },
                () => inventory.Player.Level = level
            ),
            (new() { AnyHeroCanLevelUp = new() }, () => (inventory.Heroes[^1].Level, inventory.Heroes[^1].CardsOwned) = (1, 1000)),
            (
                new()
                {
                    GearOwned = new() { Type = kind.Type, ElementalType = kind.ElementalType },
                },
                () => inventory.GearOwned.Add(piece)
            ),
            (new() { GearOwned = new() { Id = other.Id } }, () => inventory.GearOwned.Add(other)),
            (new() { PlayerIsInClan = new() { IsInClan = true } }, () => Player.ClanInfo.ClanDbKey = "clan"),
        ];
    }

    private static List<(State, Action)> RewardCases()
    {
        var inventory = Player.Inventory;
        // The cases need the main menu to be open with its game mode panel, as the scratch boxes
        // belong to that panel and not to the account.
        var boxes = ((GameModePanel)MainMenuScene.Instance!.GetPanel(Panel.Gamemode)!).ScratchPanel!;
        var keysPerChest = Player.MetaGameSetup.KeyRewards.KeysPerChest;
        // One key short of a chest, so that a single added key completes it.
        inventory.Rewards.DailyModeKeys = keysPerChest - 1;
        var trip = inventory.Expeditions;
        // Despite its name the field acts as the time when the trip is done: while it lies ahead
        // the trip is running, once it is reached the reward can be collected, and 0 means that
        // there is no trip. The three trip cases go through these states in the order collect,
        // none, running.
        trip.RunningExpeditionStartTime = Player.ServerTimeRaw + 100;
        var dungeon = Player.ElementalDungeonInfo;
        Scratch(0);
        // The dungeon cases show that 0 for TodaysDungeon closes it, and that it is open again
        // once the time stamp for tomorrow is reached, though TodaysDungeon is still 0.
        return
        [
            (Trip(ExpeditionState.CanCollect), () => trip.RunningExpeditionStartTime -= 100),
            (Trip(ExpeditionState.NotRunning), () => trip.RunningExpeditionStartTime = 0),
            (Trip(ExpeditionState.Running), () => trip.RunningExpeditionStartTime = Player.ServerTimeRaw + 100),
            (new() { ElementalDungeonOpenState = new() }, () => dungeon.TodaysDungeon = 0),
            (new() { ElementalDungeonOpenState = new() { IsOpen = true } }, () => dungeon.TomorrowTimeStamp = Player.ServerTimeRaw),
            (new() { KeyChestAvailable = new() }, () => inventory.Rewards.DailyModeKeys++),
            (new() { DailyBonusAvailable = new() { Count = 2 } }, () => Scratch(0b1)),
            (new() { NoScratchesLeft = new() }, () => Scratch(0b111)),
            (new() { DailyBonusAvailable = new() }, () => Scratch(0)),
        ];

        static State Trip(ExpeditionState state) => new() { RunningExpedition = new() { State = state } };

        // Each set bit is a box already scratched, out of three. So 0b1 leaves two, which meets
        // Count = 2, and 0b111 leaves none. The panel is refreshed by hand, since the state is
        // written straight into the account.
        void Scratch(int state)
        {
            inventory.Rewards.ScratchBonusState = state;
            boxes.RefreshState();
        }
    }

    private List<(State, Action)> EventCases()
    {
        var origin = _event.OriginId;
        var product = _progress.Products[0];
        // The mission case needs the day that is valid now, and this throws if the event has none
        // for it.
        var day = _event.DailyMissions.First(day => day.TimeValidity.IsInRange(Player.ServerTimeRaw)).Day;
        var levels = _event.AreaScheduler.First(area => area.Id == EventTable.LevelsArea);
        var context = new GameModeContext
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = _event.Id, AreaId = levels.Id },
        };
        // Progress in an event is stored under the level's reference with a prefix made from the
        // event and the area. Without the prefix the record added below would belong to another
        // level reference, and the challenge would stay unmet.
        var levelRef = context.GetContextPrefix() + Root.MetaGame.GetAreaById(levels.GamePlay.LevelId)!.Levels[0].FullLevelRef;
        var window = levels.TimeValidity;
        // A window without length at the end of the real one keeps the area closed. It is a new
        // object, so the real window stays whole for the last case to put back.
        levels.TimeValidity = new() { From = window.To, To = window.To };
        _progress.EventCurrencyEarned.Clear();
        // The account has no matching progress for areas 90 to 92, so each change adds a record of
        // its own. The clan boss shares area 91 with the case before it and still fails at first:
        // a player's own boss progress does not count for the clan, whose records are found by a
        // BossId that begins with the event and the area.
        return
        [
            (
                new()
                {
                    SpecialEventEventCurrencyEarned = new()
                    {
                        OriginId = origin,
                        Type = Coins,
                        AmountEarned = 5,
                    },
                },
                () => _progress.EventCurrencyEarned.Add(new EventCurrency { Type = Coins, Amount = 5 })
            ),
            (
                new()
                {
                    SpecialEventProductPurchased = new() { OriginId = origin, ProductId = product.ProductId },
                },
                () => product.ProductStock = 0
            ),
            (
                new()
                {
                    SpecialEventDailyMissions = new()
                    {
                        OriginId = origin,
                        Day = day,
                        MissionsCompletedIndices = { 1 },
                    },
                },
                () => Root.MetaGame.GetQuestInfo(QuestCategory.Event)!.Quests[1].State = QuestState.RewardCollected
            ),
            (
                new()
                {
                    SpecialEventWaveChallenge = new()
                    {
                        OriginId = origin,
                        AreaId = 90,
                        HighestReachedWave = 3,
                    },
                },
                () =>
                    _progress.AreaProgress.Add(
                        new SpecialEventProgress.Types.AreaProgress
                        {
                            Id = 90,
                            WaveChallenge = new() { HighestReachedWave = 3 },
                        }
                    )
            ),
            (
                new()
                {
                    SpecialEventMegaBoss = new()
                    {
                        OriginId = origin,
                        AreaId = 91,
                        BossIndex = 1,
                    },
                },
                () =>
                    _progress.AreaProgress.Add(
                        new SpecialEventProgress.Types.AreaProgress
                        {
                            Id = 91,
                            MegaBoss = new() { BossId = "boss", CurrentBossIndex = 1 },
                        }
                    )
            ),
            (
                new()
                {
                    SpecialEventMegaBoss = new()
                    {
                        OriginId = origin,
                        AreaId = 91,
                        IsClan = true,
                    },
                },
                () => Player.ClanMegaBossProgress.Add(new MegaBossProgress { BossId = $"{_event.Id}:91_boss" })
            ),
            (
                new()
                {
                    SpecialEventBotBattle = new()
                    {
                        OriginId = origin,
                        AreaId = 92,
                        Wins = 2,
                    },
                },
                () =>
                    _progress.AreaProgress.Add(
                        new SpecialEventProgress.Types.AreaProgress
                        {
                            Id = 92,
                            BotBattle = new() { LevelProgress = { new BotBattleProgress.Types.LevelProgress { NumWins = 2 } } },
                        }
                    )
            ),
            // Won on two difficulties: the record is a set of bits, not a difficulty.
            (
                new()
                {
                    SpecialEventLevelChallenge = new() { OriginId = origin, AreaId = levels.Id },
                },
                () =>
                    Player.GameProgress.Campaign.UnlockedLevelProgress.Insert(
                        0,
                        new() { LevelRef = levelRef, BestDifficultyCompleted = 0b11 }
                    )
            ),
            (
                new()
                {
                    SpecialEventNodeState = new()
                    {
                        OriginId = origin,
                        AreaId = levels.Id,
                        IsOpen = true,
                    },
                },
                () => levels.TimeValidity = window
            ),
        ];
    }

    private List<(State, Action)> EventTimeCases()
    {
        // The conditions below name no event, so another one that is live or over could meet them.
        // The ToList is needed because a collection must not change while it is being enumerated.
        // Events are compared by reference, which works as _event comes from the same objects.
        foreach (var other in Player.CurrentSpecialEvents.Where(other => other != _event).ToList())
            Player.CurrentSpecialEvents.Remove(other);
        // Each change reads the clock when it runs, not when the list is built. The start moves to
        // one second ahead and then to 10 back, which makes the event live. The end moves to 1
        // back, so it is over, and then 100 on, to about 99 ahead, so it is live again. ComingSoon
        // comes last because it wins over a window that is still open.
        return
        [
            (In(EventState.StartsIn), () => _event.TimeValidity.From.Seconds = Player.ServerTimeRaw + 1),
            (In(EventState.Live), () => _event.TimeValidity.From.Seconds = Player.ServerTimeRaw - 10),
            (In(EventState.IsOver), () => _event.TimeValidity.To.Seconds = Player.ServerTimeRaw - 1),
            (In(EventState.Live), () => _event.TimeValidity.To.Seconds += 100),
            (In(EventState.ComingSoon), () => _event.ActiveState = SpecialEvents.Types.ActiveState.ComingSoon),
        ];

        static State In(EventState state) => new() { SpecialEventState = new() { State = state } };
    }
}
