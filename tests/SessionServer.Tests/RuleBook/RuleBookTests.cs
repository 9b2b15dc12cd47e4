using Proto.Config;
using Proto.Player;
using Proto.Player.Progress;

namespace Brightoak.Server.Tests;

/// <summary>
/// Compares what the rules answer to each question that screens and server can ask with RuleBook.txt: for three players, and again
/// later, without a call in between. After a change that is meant, run this class with ACCEPT=1 and check the lines that differ.
/// </summary>
public sealed class RuleBookTests : ServerTest
{
    [Fact]
    public void The_rules_answer_as_before()
    {
        // On a Thursday noon, while an event runs.
        Advance(15 * GameCalendar.Day);
        (string Name, TestClient Client)[] players =
        [
            ("The newcomer", Client(SampleAccount.AfterIntro)),
            ("The player in midgame, thirteen hours ahead", Client(SampleAccount.MidGame)),
            ("The veteran, nine hours behind", Client(SampleAccount.Veteran)),
        ];
        var realm = Server.Server.Realm;
        foreach (var (player, hours) in players.Zip([0, 13, -9]))
        {
            var offset = hours * GameCalendar.Hour;
            realm.Transact(() => realm.Db.Execute($"UPDATE accounts SET utc_offset = {offset} WHERE id = {player.Client.Id}"));
            player.Client.LogIn();
            Server.Edit(stored => Unsettle(stored, player.Client.GameConfiguration), player.Client.Id);
        }

        var books = players.Select(player => Ask(player.Client)).ToList();
        var common = books.Skip(1).Aggregate(books[0].AsEnumerable(), Enumerable.Intersect).ToHashSet();
        List<string> lines = ["Everybody", .. books[0].Where(common.Contains)];
        foreach (var ((name, _), book) in players.Zip(books))
            lines.AddRange(["", name, .. book.Where(line => !common.Contains(line))]);
        foreach (var (hours, later) in new[] { (14, "14 hours later"), (3 * 24, "Three days after that, when the event has just ended") })
        {
            Advance(hours * GameCalendar.Hour);
            foreach (var (index, (name, client)) in players.Index())
            {
                var book = Ask(client);
                lines.AddRange(["", $"{name}. {later}", .. book.Except(books[index])]);
                books[index] = book;
            }
        }
        AcceptedText.Check("RuleBook.txt", lines);
    }

    /// <summary>Puts a player between two states of as many things as there are.</summary>
    private void Unsettle(DbPlayer stored, GameConfiguration config)
    {
        var now = Server.Clock.UnixTime;
        var (inventory, progress) = (stored.Inventory, stored.Progress);
        // Just enough for the next level, and for the third hero's or spell's.
        inventory.Wallet.Xp = config.DynamicMetaGameSetup.PlayerLevel.LevelUpXpRequirements[inventory.Player.Level - 1];
        inventory.Wallet.Gold = config.DynamicMetaGameSetup.PlayerLevel.LevelUpCardGoldRequirements[inventory.Heroes[2].Level - 1];
        inventory.Wallet.Gems = 60;
        inventory.Wallet.Energy = 3;
        (inventory.EnergyTimerStarted, inventory.EnergyRefillTimer) = (1, now - 50);
        foreach (var tickets in inventory.Wallet.TimedCurrency)
            (tickets.Amount, tickets.TimerStarted, tickets.RefillTimer) = (0, 1, now - 50 * GameCalendar.Minute);
        inventory.Player.MaxTrophies += 40;
        // Each kind of essence is missing somewhere.
        foreach (var essence in inventory.ElementalTokens.Where(essence => (int)essence.ElementalType == 1 + (int)essence.TokenType))
            essence.NumberOwned = 0;
        foreach (var info in inventory.QuestInfo)
            info.RewardsCollected.Add(20);
        inventory.ReminderTracking.ReminderData.Add(
            config.Reminders.Select(reminder => new Inventory.Types.ReminderTracking.Types.Data { Id = reminder.Id, LastShown = now })
        );
        inventory.NewItems.HeroPowerUpgrades.Add(inventory.Heroes[0].Id);
        inventory.NewItems.Features = 0b1100;
        inventory.StoriesSeenBitmask.Clear();
        progress.ElementalDungeon.DeeperFloorsTimerResets = 1;
        progress.MagicTower.HighestReachedFloor = 13;
        foreach (var board in progress.LeaderBoardProgress.Boards)
            board.PlayerLevelAtFirstPost = 3;
        foreach (var waves in progress.SpecialEvent.Events.SelectMany(run => run.AreaProgress).Select(area => area.WaveChallenge))
            waves?.HighestReachedWave = 7;
        if (inventory.Player.Level < 5)
            progress.MiniEvent.Clear();
        // Some levels on hard, too.
        foreach (var level in progress.Campaign.UnlockedLevelProgress.Skip(3).Take(9))
            (level.BestDifficultyCompleted, level.AnalyticAttemptsMedium) = (3, 2);
    }

    private List<string> Ask(TestClient client) => new Questions(new Snapshot(client)).Ask();

    /// <summary>What a client knows, read once.</summary>
    private sealed class Snapshot(TestClient client) : IPlayerState
    {
        public GameConfiguration GameConfiguration { get; } = client.GameConfiguration;

        public Inventory Inventory { get; } = client.Inventory;

        public GameProgress GameProgress { get; } = client.GameProgress;

        public long ServerTimeRaw { get; } = client.ServerTimeRaw;

        public long UtcOffset => client.UtcOffset;

        public long CreateTimeUtc => client.CreateTimeUtc;

        public IReadOnlyList<SpecialEvents.Types.Event> CurrentSpecialEvents => client.CurrentSpecialEvents;

        public IReadOnlyList<Modifier> Modifiers => client.Modifiers;

        public ElementalDungeonInfo ElementalDungeonInfo => client.ElementalDungeonInfo;

        public IReadOnlyList<MegaBossProgress> ClanMegaBossProgress => client.Login.ClanMegaBossProgress;

        public IReadOnlyList<Proto.LiveOps.AdBanner> AdBanners => client.Login.AdBanners.AdBanners_;

        public ShopInventoryInfo ShopInventoryInfo => client.Login.ShopInventory;
    }
}
