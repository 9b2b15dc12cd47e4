/*
 * Builds a match from the tickets that were paired. Fill adds inhabitants to the free seats, makes
 * a start message with one seat for each player, and describes the same players for the match.
 * HumanSeat takes the squad from the ticket, while BotSeat asks BotTeam for an authored team at
 * about the host's strength. Tickets, players and seats are matched by index, so their order must
 * not change on the way. SquadOf cuts a stored loadout down to what the battle allows.
 */
using Proto.Api;
using Seat = Proto.Api.GameServerStartArgs.Types.Player;

namespace Brightoak.Server;

/// <summary>Makes a match of some players. Free seats go to inhabitants, who bring an authored team of the humans' strength.</summary>
internal static class Seating
{
    /// <summary>How many of the host's own heroes a bot brings, as long as there is a team with no more.</summary>
    private const int MostSharedHeroes = 3;

    /// <summary>
    /// Each mode but 2v2 has two seats, co-op included.
    /// </summary>
    public static int SeatsIn(GameplayConfig battle) => battle.Mode == GameModeType.Basic2V2 ? 4 : 2;

    /// <summary>Returns a copy of what the player has stored for such a battle, without what is beyond its size.</summary>
    public static LevelLoadout SquadOf(PlayerRecord player, GameplayConfig battle)
    {
        var stored = player.Progress.LoadoutsById[(int)LoadoutCalls.IdFor(battle.Mode)];
        var filter = LoadoutCalls.Filter(player, battle.LoadoutFilterId);
        var isCoop = battle.Mode == GameModeType.CoopCampaign;
        // Without a filter both counts are 0 and the squad comes out empty. A stored loadout
        // shorter than the limit is taken as it is.
        return new()
        {
            Heroes = { stored.Heroes.Take(filter?.GetHeroesCount(isCoop) ?? 0) },
            SpellIds = { stored.SpellIds.Take(filter?.GetSpellsCount(isCoop) ?? 0) },
            HeroLeader = stored.HeroLeader,
        };
    }

    /// <param name="players">Those of the tickets, in their order, and maybe an inhabitant.</param>
    public static Match Fill(List<Ticket> tickets, List<PlayerRecord> players)
    {
        // The first human is the host, whose level, wins and squad set the strength of the bots.
        // At least one player must be human, or First throws.
        var host = players.First(player => !player.IsCpu);
        var battle = tickets[0].Battle;
        var realm = host.Realm;
        // An inhabitant who is already among the players must not be seated twice.
        var inhabitants = Inhabitants.Ids(realm.Db).Where(id => players.All(player => player.Id != id)).ToArray();
        realm.Random.Shuffle(inhabitants);
        // A 2v2 with one player takes 4 - 1 = 3 inhabitants. They are appended, which keeps each
        // human at the index of their ticket. With too few inhabitants the match has fewer
        // players.
        players = [.. players, .. inhabitants.Take(SeatsIn(battle) - players.Count).Select(realm.Player)];

        var loadoutId = LoadoutCalls.IdFor(battle.Mode);
        // Humans only, so the inhabitants' trophies don't move the bonus.
        var trophies = players.Where(player => !player.IsCpu).Average(player => player.Inventory.Player.Trophies);
        // The battle is copied before the seed is set, which leaves the ticket's own unchanged.
        // The bonus is that of the last step reached, which relies on steps in rising order: with
        // steps at 0, 100 and 200, an average of 150 takes the one at 100. Steps without a bonus
        // are passed over.
        var args = new GameServerStartArgs
        {
            MatchId = Secrets.NewId(),
            ServerImageTag = tickets[0].Session.ServerTag,
            GameConfig = new(battle) { MapLoaderConfig = new() { Seed = realm.Random.Next() } },
            AvgTrophyBonus = realm
                .Config.TrophyProgress.Items.LastOrDefault(step => step.RequiredTrophies <= trophies && step.Bonus is not null)
                ?.Bonus,
            Players =
            {
                players.Select(
                    (player, index) =>
                        player.IsCpu ? BotSeat(player, host, tickets[0], loadoutId) : HumanSeat(player, tickets[index].Squad, loadoutId)
                ),
            },
        };
        // Set on the first seat only, not repeated for the others.
        args.Players[0].GameConfiguration = realm.Published.ForBattleServers;
        // Described from the seats and not from the stored loadouts, so that a bot shows the team
        // it was just given.
        return new(
            args,
            [.. players.Zip(args.Players, (player, seat) => Describe(player, seat, seat.Progress.LoadoutsById[(int)loadoutId]))],
            realm.Now
        );
    }

    public static PlayerInfo Describe(PlayerRecord player) =>
        new()
        {
            PlayerId = player.Id,
            DisplayName = player.Name,
            Level = player.Level,
            ClanInfo = ClanStore.ClanOf(player)?.Info,
            PlayerIcon = player.Inventory.Player.CurrentIcon,
            PlayerIconFrame = player.Inventory.Player.CurrentIconFrame,
        };

    /// <summary>
    /// The level comes from the seat because a bot's seat is made with the host's level, not with
    /// the one on its record. Empty slots are left out of the lists.
    /// </summary>
    private static PlayerInfo Describe(PlayerRecord player, Seat seat, LevelLoadout loadout) =>
        new(Describe(player))
        {
            Level = seat.Inventory.Player.Level,
            UsedHeroes = { loadout.Heroes.Where(hero => hero != CharacterTypeId.None) },
            UsedSpells = { loadout.SpellIds.Where(spell => spell != SpellTypeId.SpellsInvalidType) },
        };

    private static Seat HumanSeat(PlayerRecord player, LevelLoadout squad, LoadoutId loadoutId)
    {
        // A deep copy, so that putting in the ticket's squad doesn't overwrite what the player has
        // stored.
        var progress = player.Progress.Clone();
        progress.LoadoutsById[(int)loadoutId] = squad;
        return new()
        {
            PlayerId = player.Id,
            DisplayName = player.Name,
            ClanInfo = ClanStore.ClanOf(player)?.Info,
            Inventory = player.Inventory.Clone(),
            Progress = progress,
            AuthCookie = Secrets.NewSignature(),
            Developer = player.Realm.Options.Developer,
            TrophyBonus = player.Rules.GetTrophyBonus(),
            AppGameConfiguration = player.Realm.Content.AppConfiguration.Game,
        };
    }

    private static Seat BotSeat(PlayerRecord bot, PlayerRecord host, Ticket hostTicket, LoadoutId loadoutId)
    {
        var content = host.Realm.Content;
        var profile = bot.Inventory.Player;
        var wins = host.Progress.Pvp.Wins;
        // A MaxPvpWins of 0 means no upper limit. Weights work by repetition: a setup with weight
        // 3 is in the list three times, and the even pick below finds it three times as often as
        // one with weight 1.
        var personalities = content
            .Bots.BotPersonalities.Where(setup =>
                setup.Criteria.MinPvpWins <= wins && (setup.Criteria.MaxPvpWins == 0 || wins <= setup.Criteria.MaxPvpWins)
            )
            // A setup without a weight counts once, and one below 0 is switched off.
            .SelectMany(setup => Enumerable.Repeat(setup.PersonalityTemplate, setup.Weight == 0 ? 1 : Math.Max(0, setup.Weight)))
            .ToList();
        var seat = GameServerStartArgs.CreateBotPlayer(
            "",
            host.Level,
            hideClan: false,
            profile.CurrentIcon,
            profile.CurrentIconFrame,
            loadoutId,
            BotTeam(host, hostTicket),
            host.Random.Pick(personalities),
            host.Config,
            content.AppConfiguration.Game
        );
        // Replaces the created identity with the inhabitant's, so that the seat and the match's
        // description name the same player.
        seat.PlayerId = bot.Id;
        seat.DisplayName = bot.Name;
        seat.ClanInfo = ClanStore.ClanOf(bot)?.Info;
        return seat;
    }

    private static LoadoutInstance BotTeam(PlayerRecord host, Ticket ticket)
    {
        // Rarity adds levels in battle, so it is counted into the host's average and taken off the bot's heroes.
        int WithRarity(CharacterTypeId hero, int level) =>
            host.Rules.GetRarityCorrectedHeroLevel(host.Config.FindHero(hero)!.Rarity, level);
        var own = ticket.Squad;
        var battle = ticket.Battle;
        // Rounded down: corrected levels of 10, 11 and 11 average 10.67 and give 10. The squad
        // must hold at least one hero the host owns, since Average throws on an empty list.
        var heroLevel = (int)
            host.Inventory.Heroes.Where(hero => own.Heroes.Contains(hero.Id)).Average(hero => WithRarity(hero.Id, hero.Level));
        // A squad without spells counts as level 1.
        var spellLevel = (int)
            host
                .Inventory.Spells.Where(spell => own.SpellIds.Contains(spell.TypeId))
                .Select(spell => spell.Level)
                .DefaultIfEmpty(1)
                .Average();

        var teams = host.Realm.Content.Bots.Teams.Where(team => team.Criteria.MinPlayerLevel <= host.Level).ToList();
        // A team that shares 3 heroes with the host stays, one that shares 4 goes. If that leaves
        // none, the pick below falls back to each team the host's level allows.
        var others = teams.Where(team => team.Heroes.Intersect(own.Heroes).Count() <= MostSharedHeroes).ToList();
        var team = host.Random.Pick(others.Count > 0 ? others : teams);
        var filter = LoadoutCalls.Filter(host, battle.LoadoutFilterId)!;
        var isCoop = battle.Mode == GameModeType.CoopCampaign;
        // WithRarity at level 0 is what the rarity alone adds. With an average of 10 and a rarity
        // worth 3, the hero gets level 7, and a result below 1 is raised to 1.
        var squad = new LoadoutInstance
        {
            Heroes =
            {
                team
                    .Heroes.Take(filter.GetHeroesCount(isCoop))
                    .Select(hero => new LoadoutInstance.Types.Hero { HeroId = hero, Level = Math.Max(1, heroLevel - WithRarity(hero, 0)) }),
            },
            Spells =
            {
                team
                    .Spells.Take(filter.GetSpellsCount(isCoop))
                    .Select(spell => new LoadoutInstance.Types.Spell { SpellId = spell, Level = spellLevel }),
            },
        };
        return host.Realm.Content.EquipBots(squad, host.Level);
    }
}
