/*
 * Posts a player's saved loadout or match playback to the clan chat, and withdraws match
 * invitations. Both kinds of post are built first and then go through Share, which holds them to
 * one common waiting time kept in the player's ChatData. WithdrawInvitations stands apart from
 * that; Membership.Remove also uses it when a waiting player leaves the clan.
 */
using Proto.Plinx;

namespace Brightoak.Server;

internal static class ShareCalls
{
    public static ShareLoadoutResponse ShareLoadout(PlayerRecord player, ShareLoadoutRequest request)
    {
        var clan = ClanStore.RequireOwn(player);
        var saved = LoadoutCalls.Saved(player, request.SlotToShare);
        // The message carries levels as they are at the time of sharing. Heroes no longer owned
        // are left out, while a spell that isn't found stays in with level 0.
        var loadout = new LoadoutInstance
        {
            HeroLeader = saved.HeroLeader,
            Heroes =
            {
                from hero in saved.Heroes
                let owned = player.Inventory.FindHero(hero.HeroId)
                where owned is not null
                select Describe(player, owned, hero.GearPieces),
            },
            Spells =
            {
                saved.Spells.Select(id => new LoadoutInstance.Types.Spell
                {
                    SpellId = id,
                    Level = player.Inventory.FindSpell(id)?.Level ?? 0,
                }),
            },
        };
        Share(
            player,
            clan,
            new()
            {
                Loadout = new()
                {
                    SharingPlayerId = player.Id,
                    SharingPlayerName = player.Name,
                    SharedLoadout = loadout,
                },
            }
        );
        return new();
    }

    public static SharePlaybackResponse SharePlayback(PlayerRecord player, SharePlaybackRequest request)
    {
        var clan = ClanStore.RequireOwn(player);
        var match = Playbacks.RequirePlayable(player, request.MatchId);
        // A negative seat means the player didn't take part, so they can't share the match as
        // their own.
        var seat = match.Summary.SeatOf(player.Id);
        Refusal.If(seat < 0, Error.PlaybackNotFound);
        // Only the path is stored: the server's port changes between runs, and members reach it under different names.
        Share(
            player,
            clan,
            new()
            {
                Playback = new()
                {
                    SharingPlayerName = player.Name,
                    SharingPlayerIndex = seat,
                    PlaybackUrl = match.UrlPath,
                    Result = match.Summary,
                },
            }
        );
        return new();
    }

    /// <summary>
    /// Nothing is read from the request, so Membership.Remove can pass an empty one.
    /// </summary>
    public static DeleteFriendlyMatchMessagesResponse WithdrawInvitations(PlayerRecord player, DeleteFriendlyMatchMessagesRequest request)
    {
        foreach (var id in player.Doc.ChatData.MatchmakingMsgIds)
            Chat.Withdraw(player.Realm, id);
        // Cleared after the loop, because the loop walks this same list.
        player.Doc.ChatData.MatchmakingMsgIds.Clear();
        return new();
    }

    private static void Share(PlayerRecord player, Clan clan, PlinxSpecialMessage message)
    {
        // With a timeout of 30 and a last share at 1000, a share is refused until Soon reaches
        // 1030. A refused attempt leaves LastShareAt alone and doesn't prolong the wait.
        Refusal.If(player.Soon < player.Doc.ChatData.LastShareAt + player.Setup.Chat.SecondsShareTimeout, Error.TimerNotReady);
        player.Doc.ChatData.LastShareAt = player.Now;
        Chat.Post(player, clan.Id, message);
    }

    /// <summary>
    /// Gear comes from the saved loadout, not from what the hero wears. There is one entry per slot
    /// of the hero: with four slots and two saved pieces, the last two entries are empty, and a
    /// piece that isn't found leaves an empty entry too.
    /// </summary>
    private static LoadoutInstance.Types.Hero Describe(PlayerRecord player, OwnedHero hero, IReadOnlyList<uint> gear)
    {
        var soul = player.Inventory.HeroSouls.SoulsOwned.FirstOrDefault(soul => soul.BoundToHero == hero.Id);
        return new()
        {
            HeroId = hero.Id,
            Level = hero.Level,
            SpecialAbilityLevel = hero.SpecialAbilityLevel,
            SkinId = player.Rules.GetSkinId(hero.Id, hero.Skin),
            HeroSoul = soul is null ? null : new() { Id = soul.Id, Stats = soul.Stats },
            Passives =
            {
                hero.PassivesOwned.Select(passive => new LoadoutInstance.Types.Hero.Types.Passive
                {
                    PassiveId = passive.Id,
                    Level = passive.Level,
                }),
            },
            GearPieces =
            {
                from slot in Enumerable.Range(0, hero.Gear.Count)
                let piece = player.Inventory.FindGear(gear.ElementAtOrDefault(slot)) ?? new()
                select new LoadoutInstance.Types.Hero.Types.Gear { GearId = piece.Id, Level = piece.Level },
            },
        };
    }
}
