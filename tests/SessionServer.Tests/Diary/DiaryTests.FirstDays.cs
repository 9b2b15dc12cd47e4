/*
 * Drives three test players, _anna, _ben and _cleo, through their first days on the server: a clan
 * is founded, levels are played, cards are upgraded, rewards collected and goods bought. Requests
 * go out through Do, _diary.Call or the _deeds helpers, and nothing here asserts a result itself.
 * Many requests are repeated, or sent once too early, so that the answer to the second try is
 * exercised too. What one step changes on the server is the starting point of the next, so moving
 * or removing a step changes later answers.
 */
using Proto.Ad;
using Proto.Api.Session.Campaign.V2;
using Proto.Player;
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using OwnedGear = Proto.Player.Inventory.Types.GearPieceData;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;

namespace Brightoak.Server.Tests;

public sealed partial class DiaryTests
{
    private void FoundClan()
    {
        // This request is the template for the others. The copies made from it change the name but
        // keep the Closed type, and the template itself stays "Acorns".
        var founding = new CreateClanRequest { Name = "Acorns", ClanType = ClanType.Closed };
        Do(_anna, "create_clan", founding);
        Do(_anna, "leave_clan");
        // The names have 1 and 21 characters. They are sent after _anna has left her first clan,
        // so membership does not get in the way of the name check.
        foreach (var name in new[] { "A", "Acorns of the old oak" })
            Do(_anna, "create_clan", new CreateClanRequest(founding) { Name = name });
        Do(_anna, "create_clan", founding);
        // Differs from the name _anna has just used only in its capital letter.
        Do(_cleo, "create_clan", new CreateClanRequest(founding) { Name = "acorns" });
        Do(_cleo, "create_clan", new CreateClanRequest { Name = "Pine Cones of Autumn", ClanType = ClanType.Open });

        static string Names(IEnumerable<ClanShortInfo> clans) =>
            string.Join(", ", clans.Select(clan => $"{clan.Name} ({clan.MemberCount})"));
        // The query finds "Acorns" only if the leading space is trimmed and case is ignored.
        _diary.Call<FindClanResponse>(_ben, "find_clan", new FindClanRequest { QueryString = " CORN" }, reply => Names(reply.Clans));
        _diary.Call<ClanInfoListResponse>(_ben, "clan_info_list", null, reply => Names(reply.Clans.Take(3)));

        // Must be read after the second founding, because the requests below are addressed to this
        // key.
        var clan = _diary.ClanOf(_anna);
        var asking = new RequestToJoinClanRequest { TargetClanKey = clan, WantsToJoin = true };
        void ShowApplicants(TestClient player) =>
            _diary.Call<PlayerJoinRequestListResponse>(
                player,
                "join_request_list",
                null,
                reply => string.Join(", ", reply.PlayerNames.Where(name => !NameRules.LooksComputerRun(name)))
            );
        // The clan was founded as Closed, so _ben first tries to join directly and then asks to be
        // let in.
        Do(_ben, "join_clan", new ClanMemberStatusChangeRequest { TargetClanKey = clan });
        Do(_ben, "join_clan_request", asking);
        Do(_ben, "clan_info", new ClanInfoRequest { ClanKey = clan });
        ShowApplicants(_anna);
        // WantsToJoin is left at its default, false, which takes the request back. The applicants
        // are listed before and after to show the difference.
        Do(_ben, "join_clan_request", new RequestToJoinClanRequest { TargetClanKey = clan });
        ShowApplicants(_anna);
        Do(_ben, "join_clan_request", asking);
        // Accept is left false here, so this is a rejection. _ben has to ask once more before the
        // acceptance below has a request to answer.
        Do(_anna, "accept_reject_join", new RequestToJoinClanAnswerRequest { TargetPlayerKeys = { _ben.Id } });
        Do(_ben, "join_clan_request", asking);
        Do(_anna, "accept_reject_join", new RequestToJoinClanAnswerRequest { Accept = true, TargetPlayerKeys = { _ben.Id } });
        // Cleo has a clan already.
        Do(_anna, "accept_reject_join", new RequestToJoinClanAnswerRequest { Accept = true, TargetPlayerKeys = { _cleo.Id } });
        ShowApplicants(_ben);
        Do(_ben, "change_clan_message", new ChangeClanMessageRequest { NewMessage = "Mine" });
        Do(_anna, "change_clan_message", new ChangeClanMessageRequest { NewMessage = "Win!" });
    }

    private void PlayLevels()
    {
        // The name is kept because the question would have another answer once _ben has won. The
        // runs below stay on this one level: lost, won, won again, won at difficulty 2, then lost
        // with an ad reward request.
        _ben.Rules.GetFirstUncompletedMainThreadLevel(null, out _, out var level, out _);
        var name = level.FullLevelRef;
        _deeds.PlayLevel(_ben, name, 1, win: false);
        var won = _deeds.PlayLevel(_ben, name, 1, win: true);
        _deeds.EndLevel(_ben, won!, win: true);
        _deeds.PlayLevel(_ben, name, 1, win: true);
        _deeds.PlayLevel(_ben, name, 2, win: true);
        _deeds.PlayLevel(_ben, name, 1, win: false, new AdRewardRequest());
        _deeds.PlayLevel(_ben, CampaignTable.LevelRef(CampaignTable.FirstArea, 0), 2, win: true);

        // This overwrites level but not name. The next call plays _anna's own first open level,
        // while the one after it and the hero statistics use the level _ben played.
        _anna.Rules.GetFirstUncompletedMainThreadLevel(null, out _, out level, out var difficulty);
        _deeds.PlayLevel(_anna, level.FullLevelRef, difficulty, win: true);
        _deeds.PlayLevel(_anna, name, 2, win: true);
        // This area has a leaderboard.
        foreach (var harder in new[] { 1, 2, 1 })
            _deeds.PlayLevel(_anna, CampaignTable.LevelRef(CampaignTable.SideArea, 0), harder, win: true);
        _diary.Call<CampaignGetHeroStatResponse>(
            _anna,
            "campaign/hero_stat",
            new CampaignGetHeroStatRequest { LevelRef = name, Difficulty = 1 },
            reply => _diary.Describe(reply.Heroes)
        );
    }

    private void UpgradeCards()
    {
        foreach (var player in new[] { _ben, _anna })
        {
            // First throws if no hero can be levelled up, so both players must come here with
            // cards and means for one hero and one spell.
            var hero = player.Inventory.Heroes.First(hero => player.Rules.CanHeroLevelUp(hero));
            Do(player, "hero_levelup", new HeroLevelUpRequest { HeroId = hero.Id });
            var spell = player.Inventory.Spells.First(spell => player.Rules.CanSpellLevelUp(spell));
            Do(player, "spell_levelup", new SpellLevelUpRequest { Spell = spell }, $"{spell.TypeId}");
            // The same spell object is sent a second time, so the request still starts from the
            // level that the first one has used up.
            Do(player, "spell_levelup", new SpellLevelUpRequest { Spell = spell }, $"{spell.TypeId} from the same level");
        }
        Do(_ben, "levelup", new PlayerLevelUpRequest { CurrentLevel = 7 });
        // Experience is set to 2000, not raised by it. Level 7 is thus asked for before the gift,
        // twice after it, and then level 8.
        _deeds.Give(_ben, "experience", stored => stored.Inventory.Wallet.Xp = 2000);
        foreach (var level in new[] { 7, 7, 8 })
            Do(_ben, "levelup", new PlayerLevelUpRequest { CurrentLevel = level });

        var champion = _anna.Inventory.Heroes[0].Id;
        Do(_anna, "hero_power_upgrade", new HeroPowerUpgradeRequest { HeroId = champion });
        Do(_anna, "hero_power_upgrade", new HeroPowerUpgradeRequest { HeroId = champion });
        Do(_anna, "hero_power_upgrade", new HeroPowerUpgradeRequest { HeroId = _anna.Inventory.Heroes[1].Id });
        var passives = _anna.GameConfiguration.Heroes.Heroes_.First(hero => hero.Id == champion).Passives;
        // The first number is the index in passives, the second the level asked for. (3, 1) is
        // sent before and after (2, 1), to show whether the fourth passive depends on the third.
        // The hero needs at least four passives, or the index throws.
        foreach (var (slot, rank) in new[] { (0, 2), (0, 2), (0, 3), (3, 1), (2, 1), (3, 1) })
            Do(
                _anna,
                "v2/passive_levelup",
                new LevelUpPassiveRequest
                {
                    HeroId = champion,
                    PassiveId = passives[slot],
                    NewLevel = rank,
                }
            );
        foreach (
            var (player, stone) in new[]
            {
                (_anna, StoneType.StoneEnergy5),
                (_anna, StoneType.StoneResurrection),
                (_ben, StoneType.StoneResurrection),
            }
        )
            Do(player, "use_stone", new UseStoneRequest { StoneType = stone });
        // Salvage pays double today.
        _deeds.Salvage(_anna, _anna.Inventory.GearOwned[0]);
    }

    private void CollectDailyRewards(TestClient player)
    {
        foreach (var box in new[] { 2, 2, 1, 4, 8 })
            Do(player, "scratch_reward", new CollectScratchRewardRequest { ScratchedSlot = box });
        Do(player, "collect_daily_login");
        Do(player, "collect_daily_login");
        // Ids count from zero and the label from one: ids 0, 1, 1, 2 are written as day 1, day 2,
        // day 2, day 3.
        foreach (var day in new uint[] { 0, 1, 1, 2 })
            Do(player, "bonuses/consume", new ConsumeDailyBonusRewardRequest { Id = day }, $"day {day + 1}");
    }

    private void CollectOtherRewards(TestClient player)
    {
        Do(player, "consume_reward");
        Do(player, "consume_reward");
        _deeds.CollectQuests(player);

        Travel(player);
        foreach (var step in new uint[] { 1, 7, 8, 12 })
            Do(player, "tp/consume", new ConsumeTrophyProgressRewardRequest { Id = step });
        // The last two are the same word with blanks around it and in capitals, so the second
        // meets a voucher that was already tried.
        foreach (var code in new[] { "acorn", " brightoak ", "BRIGHTOAK" })
            Do(player, "voucher/accept", new AcceptVoucherRequest { VoucherCode = code });
        foreach (var ad in new[] { PlacementId.PlacementKeys, PlacementId.PlacementMapGems, PlacementId.PlacementKeysPool })
            Do(player, "ad/reward", new GetAdRewardRequest { AdPlacement = ad });
    }

    private void Travel(TestClient player)
    {
        // Zero means that no expedition is running. One left over from an earlier visit is
        // collected before new ones start.
        if (player.Inventory.Expeditions.RunningExpeditionId is not 0 and var running)
            Do(player, "exp/consume", new ConsumeExpeditionRewardRequest { Id = running });
        // ToList fixes the ids now. Without it the second loop would read the available
        // expeditions again, after the starts have changed them.
        var trips = player.Inventory.Expeditions.AvailableExpeditionIds.Take(2).ToList();
        // Both are started before either is collected, so the second start comes while the first
        // trip is under way.
        foreach (var trip in trips)
            Do(player, "exp/start", new StartExpeditionRequest { Id = trip });
        foreach (var trip in trips)
            Do(player, "exp/consume", new ConsumeExpeditionRewardRequest { Id = trip });
    }

    private void BuyThings()
    {
        foreach (var product in new[] { "daily_1", "daily_1", "daily_2", "gold_1", "energy_2", "chest_1", "deal_daily_1", "deal_weekly_1" })
            _deeds.Buy(_anna, product);
        foreach (var product in new[] { "deal_weekly_1", "deal_monthly_1", "pack_boost", "pedlar_shards", "pedlar_shards", "plan_small" })
            _deeds.Buy(_ben, product);

        // With the next login the boost lasts two days longer.
        _deeds.GiveProduct(_ben, "pack_boost");
        _deeds.GiveProduct(_anna, "plan_small");

        var pack = _deeds.BuyInStore(_anna, "pack_gems");
        // The purchase is delivered to its buyer and then to _ben, who did not make it.
        _deeds.Deliver(_anna, pack);
        _deeds.Deliver(_ben, pack);
        _deeds.BuyInStore(_anna, "gems_1");
        _deeds.BuyInStore(_ben, "plan_small");
        _deeds.BuyInStore(_ben, "plan_small");
        _deeds.Announce(_ben, "plan_small");
        // The payment for gems_2 stays open here; BuyDealsAgain settles it later, so both must
        // name the same product.
        Do(_ben, "iap/notify_delayed", new NotifyIAPProductDelayedRequest { VirtualProductId = "gems_2" });
        _deeds.Announce(_ben, "gems_2");
        Do(_ben, "iap/notify_delayed", new NotifyIAPProductDelayedRequest { VirtualProductId = "gems_2" });
        _deeds.Announce(_ben, "gems_2");
        _deeds.ShowShop(_ben);
        _deeds.ReadMail(_ben);
    }
}
