namespace Brightoak.Server;

/// <summary>A boss keeps its wounds between battles. A clan's members wear down the same one.</summary>
internal static class MegaBossCalls
{
    public static MegaBossProgress Unharmed(MegaBossEvent chain, string key) => new() { BossId = key, HpLeft = chain.Levels[0].BossHp };

    /// <summary>The bosses of the player's clan in the running events; none without a clan.</summary>
    public static List<MegaBossProgress> ClanBosses(PlayerRecord player) =>
        ClanStore.ClanOf(player) is not { } clan
            ? []
            :
            [
                .. from run in player.Realm.Events.Events
                where run.TimeValidity.IsInRange(player.Now)
                from area in run.AreaScheduler
                where area.GamePlay?.MegaBossMode?.GameProgressLocation == GameProgressLocation.Clan
                select ClanBoss(
                    player,
                    clan,
                    new()
                    {
                        SpecialEventParams = new() { EventId = run.Id, AreaId = area.Id },
                    },
                    area.GamePlay.MegaBossMode.BossId
                ),
            ];

    public static MegaBossStartResponse Start(PlayerRecord player, MegaBossStartRequest request)
    {
        var area = EventArea.Open(player, request.GameModeContext, GameModeType.MegaBoss);
        var mode = area.Play.MegaBossMode;
        var chain = player.Rules.GetMegaBossEvent(mode.BossId)!;
        var boss = BossOf(player, area, ClanStore.ClanOf(player)) ?? throw new Refusal(Error.NotUnlocked);
        var index = IndexOf(boss, chain);
        player.Spend(chain.TimedCurrencyCost);
        player.Note(PlayerInteraction.ActiveEventAnyModeStart);
        return new()
        {
            MegaBossHpFraction = (float)boss.HpLeft / chain.Levels[index].BossHp,
            MegaBossCookie = Plays.Open(
                player,
                new MegaBossModeCookie
                {
                    SignedData = new()
                    {
                        Timestamp = player.Now,
                        GameModeContext = area.Context,
                        ProgressType = mode.GameProgressLocation,
                        BossId = chain.Id,
                        BossIndex = index,
                        BossHp = boss.HpLeft,
                        MatchId = Secrets.NewId(),
                    },
                    Signature = Secrets.NewSignature(),
                }
            ),
        };
    }

    public static MegaBossEndResponse End(PlayerRecord player, MegaBossEndRequest request) =>
        Plays.End(
            player,
            request.MegaBossCookie,
            () =>
            {
                Plays.RequireTime(player, request.DidWin || request.DamageDealt > 0, battle: null);
                var play = request.MegaBossCookie.SignedData;
                var area = EventArea.Resume(player, play.GameModeContext, play.Timestamp);
                var chain = player.Rules.GetMegaBossEvent(play.BossId)!;
                var level = chain.Levels[play.BossIndex];
                var clan = ClanStore.ClanOf(player);
                // The battle rounds the boss's health its own way, so a win always counts for all that was left.
                var claimed = request.DidWin ? play.BossHp : Math.Clamp(request.DamageDealt, 0, play.BossHp);
                var damage = player.Realm.Options.ChecksBattleTimes
                    ? Math.Min(claimed, player.Realm.BattleTimes.MostDamageToBoss(player.Id))
                    : claimed;
                var won = request.DidWin && damage == claimed;

                // A player who left the clan during the battle keeps the loot; the damage is lost.
                var boss = BossOf(player, area, clan);
                var defeated = boss is not null && Wound(player, boss, chain, play, damage);
                if (play.ProgressType == GameProgressLocation.Clan && boss is not null)
                    player.Db.Execute($"INSERT OR REPLACE INTO clan_bosses VALUES ({clan!.Id}, {boss.BossId}, {boss})");
                var total = area.Record.MegaBoss.TotalDamageDealt = (int)
                    Math.Min((long)area.Record.MegaBoss.TotalDamageDealt + damage, int.MaxValue);
                area.PostScore(total);

                var prize = Loot(player, level, damage).Add(defeated ? level.RewardWhenDefeated : new());
                var result = Plays.Result(player, GameModeType.MegaBoss, play.MatchId, won, area.Context);
                result.Reward.MegaBossRewards = new() { PrizeWon = prize, ChestsWon = { player.Grant(prize, ChestSource.MegaBossLevel) } };
                result.MegaBossParams = new()
                {
                    MegaBossId = chain.Id,
                    LevelIndex = play.BossIndex,
                    DamageDealt = damage,
                    TotalDamageDealt = total,
                    HpAtStart = play.BossHp,
                    ProgressType = play.ProgressType,
                    SpecialEventsParams = area.Context.SpecialEventParams,
                };
                player.Count(QuestType.MegaBossesDefeated, defeated ? 1 : 0);
                // Of these battles the server hears nothing but the damage, so the boss is the only enemy that counts.
                player.Count(QuestType.LevelsWon, won ? 1 : 0);
                player.Count(QuestType.KillCountTotal, won ? 1 : 0);
                return new MegaBossEndResponse
                {
                    GameResult = result,
                    MegaBossProgress = boss,
                    SpecialEventProgress = area.EventRecord,
                };
            }
        );

    /// <summary>The coins grow threefold with the damage, up to what such a boss has as an ordinary enemy.</summary>
    private static Prize Loot(PlayerRecord player, MegaBossEvent.Types.Level level, int damage)
    {
        var prize = ChestDraw.DrawLoot(player, level.LootTableId);
        var ordinaryHealth = level.BossHp / (1 + (level.StatBonuses?.HitpointsPercent ?? 0));
        foreach (var coins in prize.EventCurrency)
            coins.Count = (int)(coins.Count * (0.5f + Plays.Share(damage, ordinaryHealth)));
        return prize;
    }

    /// <summary>
    /// Returns true if the player wins the boss's chest: with the last blow, or because a clan mate dealt it while this battle was under
    /// way. The next boss takes no damage from such a battle.
    /// </summary>
    private static bool Wound(
        PlayerRecord player,
        MegaBossProgress boss,
        MegaBossEvent chain,
        MegaBossModeCookie.Types.SignedData play,
        int damage
    )
    {
        var index = play.BossIndex;
        // Wounds don't heal, so a boss with more health than at the start is the last one, who has fallen and returned.
        if (IndexOf(boss, chain) != index || boss.HpLeft > play.BossHp)
        {
            var fall = index < chain.Levels.Count - 1 ? index : boss.CurrentBossIndex - 1;
            if (
                damage == 0
                || fall < index
                || fall >= boss.CurrentBossIndex
                || IsPaid(boss, fall, player.Id)
                || HasJoinedSince(player, play)
            )
                return false;
            Pay(boss, fall, player.Id);
            return true;
        }

        var shares = boss.DamageDealtByPlayers;
        var own = shares.FirstOrDefault(share => share.PlayerKeyName == player.Id && share.TotalDamage >= 0);
        if (own is null)
            shares.Add(own = new() { PlayerKeyName = player.Id });
        own.TotalDamage += damage;
        boss.HpLeft -= damage;
        if (boss.HpLeft > 0)
            return false;

        var helpers = shares.Where(share => share.TotalDamage > 0 && share != own).Select(share => share.PlayerKeyName).ToList();
        shares.RemoveAll(share => share.TotalDamage >= 0 || FallOf(share) <= boss.CurrentBossIndex - chain.Levels.Count);
        Pay(boss, boss.CurrentBossIndex, player.Id);
        foreach (var id in helpers)
        {
            Pay(boss, boss.CurrentBossIndex, id);
            if (player.Realm.FindPlayer(id) is { } helper)
                Reward(helper, chain.Levels[index]);
        }
        boss.CurrentBossIndex++;
        boss.HpLeft = chain.Levels[IndexOf(boss, chain)].BossHp;
        return true;
    }

    /// <summary>Notes who has the chest of which fallen boss. Such an entry has a negative number in place of the damage.</summary>
    private static void Pay(MegaBossProgress boss, int fall, string playerId) =>
        boss.DamageDealtByPlayers.Add(new MegaBossProgress.Types.PlayerDamage { PlayerKeyName = playerId, TotalDamage = -1 - fall });

    private static bool IsPaid(MegaBossProgress boss, int fall, string playerId) =>
        boss.DamageDealtByPlayers.Any(share => share.PlayerKeyName == playerId && FallOf(share) == fall);

    private static int FallOf(MegaBossProgress.Types.PlayerDamage share) => -1 - share.TotalDamage;

    /// <summary>Whether the player began the battle for another clan.</summary>
    private static bool HasJoinedSince(PlayerRecord player, MegaBossModeCookie.Types.SignedData play) =>
        player.Db.Number($"SELECT joined FROM members WHERE player = {player.Id}") > play.Timestamp;

    /// <summary>The last boss returns each time. The progress counts on past the list, by which clients see that he was defeated.</summary>
    private static int IndexOf(MegaBossProgress boss, MegaBossEvent chain) => Math.Min(boss.CurrentBossIndex, chain.Levels.Count - 1);

    /// <summary>For those who wounded a boss that a clan mate then defeated, even if they have left the clan since.</summary>
    private static void Reward(PlayerRecord helper, MegaBossEvent.Types.Level level)
    {
        Inbox.Send(
            helper,
            new()
            {
                Type = InboxItem.Types.Type.Gift,
                Title = "inbox:boss_title",
                Message = "inbox:boss_message",
                Prize = level.RewardWhenDefeated,
            }
        );
        helper.Count(QuestType.MegaBossesDefeated);
    }

    private static MegaBossProgress? BossOf(PlayerRecord player, EventArea area, Clan? clan) =>
        area.Play.MegaBossMode.GameProgressLocation != GameProgressLocation.Clan ? area.Record.MegaBoss
        : clan is null ? null
        : ClanBoss(player, clan, area.Context, area.Play.MegaBossMode.BossId);

    private static MegaBossProgress ClanBoss(PlayerRecord player, Clan clan, GameModeContext context, string chainId)
    {
        var key = player.Rules.CreateClanMegaBossPrefix(context, chainId);
        return player.Db.Bytes($"SELECT progress FROM clan_bosses WHERE clan = {clan.Id} AND boss = {key}") is { } stored
            ? MegaBossProgress.Parser.ParseFrom(stored)
            : Unharmed(player.Rules.GetMegaBossEvent(chainId)!, key);
    }
}
