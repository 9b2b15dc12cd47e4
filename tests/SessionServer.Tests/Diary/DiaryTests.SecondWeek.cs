/*
 * Carries the same three players through later days: delayed payments and boosts, arena and
 * friendly matches, looks and loadouts, the clan chest, clan roles, and a second round of daily
 * activities. The methods build on server state left by earlier ones. BuyDealsAgain pays for what
 * BuyThings left open, the wins counted in FightInArena decide which chest OpenClanChest finds,
 * and ChangeRoles finally sends the members out of the clan, so whatever needs _anna and _ben in
 * one clan has to run before it. The _deeds helpers and Do send the requests, while Give changes
 * stored data directly to reach a state quickly.
 */
using Proto.Api.Session.Campaign.V2;
using Proto.Player;
using Proto.Tutorial;
using HeroBoost = Proto.Player.Inventory.Types.UnlockHeroBoost;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;
using SpellBoost = Proto.Player.Inventory.Types.UnlockSpellBoost;

namespace Brightoak.Server.Tests;

public sealed partial class DiaryTests
{
    private void ReadMail()
    {
        _deeds.ReadMail(_anna);
        _deeds.ReadMail(_ben);
        _deeds.ShowBoards(_anna);
    }

    private void BuyDealsAgain()
    {
        // Settles the delayed purchase that _ben announced in BuyThings.
        _deeds.PayDelayed(_ben, "gems_2");
        // The two boost packs have to be bought before the last hero boost and spell boost are
        // read below, since indexing an empty list from the end throws.
        foreach (var deal in new[] { "deal_weekly_1", "deal_monthly_1", "pack_boost", "pack_spell_boost" })
            _deeds.Buy(_ben, deal);

        // Cards of the tenth level need no boost any more. Others keep theirs.
        var (hero, spell) = (_ben.Inventory.UnlockHeroBoosts[^1].HeroId, _ben.Inventory.UnlockSpellBoosts[^1].SpellId);
        var end = Server.Clock.UnixTime + GameCalendar.Day;
        // The boosted hero and spell were picked above, before this gift. Afterwards the last
        // entries would be Dagmyr and Freeze, the two boosts that are meant to remain.
        _deeds.Give(
            _ben,
            "cards for the tenth level of what is boosted, and two boosts more",
            stored =>
            {
                stored.Inventory.UnlockHeroBoosts.Add(
                    new HeroBoost
                    {
                        HeroId = CharacterTypeId.Dagmyr,
                        LevelsBoosted = 1,
                        ExpireAt = end,
                    }
                );
                stored.Inventory.UnlockSpellBoosts.Add(
                    new SpellBoost
                    {
                        SpellId = SpellTypeId.Freeze,
                        LevelsBoosted = 1,
                        ExpireAt = end,
                    }
                );
                // Level 9 with 100 cards puts both one step below the tenth level, so the two
                // level-ups that follow reach it. The player must own both cards, as a missing one
                // would fail on the next line.
                var (boosted, cast) = (stored.Inventory.FindHero(hero)!, stored.Inventory.FindSpell(spell)!);
                (boosted.Level, boosted.CardsOwned, cast.Level, cast.CardsOwned) = (9, 100, 9, 100);
            }
        );
        Do(_ben, "hero_levelup", new HeroLevelUpRequest { HeroId = hero });
        Do(_ben, "spell_levelup", new SpellLevelUpRequest { Spell = _ben.Inventory.FindSpell(spell) }, $"{spell}");
        Do(_ben, "refresh_quests");
        _diary.Call<EventProgressUpdateResponse>(
            _ben,
            "events_mode/update_event_progress",
            null,
            reply => string.Join(", ", reply.CurrentEvents.Events.Select(run => run.Id))
        );
        _diary.Call<MiniEventProgressUpdateResponse>(
            _ben,
            "mini_event/update_progress",
            null,
            reply => string.Join(", ", reply.MiniEventProgress.Select(record => record.MiniEventId))
        );
        // The pedlar leaves those who have bought everything.
        _deeds.Give(_anna, "gems", stored => stored.Inventory.Wallet.Gems += 1000);
        // Buys out the first banner: a product with a stock of 3 is bought three times, one with a
        // stock of 0 not at all. The gems given above pay for it.
        foreach (var product in _anna.GameProgress.AdBanners.Progress[0].Products)
            for (var left = product.ProductStock; left > 0; left--)
                _deeds.Buy(_anna, product.ProductId);
        // _ben has not emptied the pedlar's stock here, so his answer can be compared with that of
        // _anna, who has.
        foreach (var player in new[] { _ben, _anna })
            _diary.Call<AdBannerProgressUpdateResponse>(
                player,
                "ad_banner/update_progress",
                null,
                reply => string.Join(", ", reply.AdBannerProgresses.Progress.Select(record => record.AdBannerId))
            );
    }

    private void FightInArena()
    {
        _deeds.Fight("castle", _anna, _ben);
        // The feats stay in place until they are replaced, so they apply from the next fight on.
        // The race values set below likewise remain for the later fights in this method.
        _battles.Feats = new()
        {
            ParamsCastleConquest = new() { OppTowerDestroyed = true, FirstBloodCastle = true },
            GameplayResult = Deeds.Battle,
        };
        _deeds.Fight("castle", _ben, _anna);
        // The values lie on both sides of the half: 50 is exactly half of the tower's health, 49
        // is just under it.
        foreach (var tower in new[] { 50, 49 })
        {
            _battles.Feats = new() { ParamsRacing = new() { PctOppTowerHealthLeft = tower } };
            _deeds.FightBot("race", _ben, win: true);
        }
        _deeds.FightBot("castle", _anna, win: false);
        _deeds.Fight($"coop/1/{CampaignTable.LevelRef(CampaignTable.FirstArea, 0)}", _ben, _anna);
        // The other player's side is left unfetched here, and _anna logs in right afterwards.
        _deeds.Fight("castle", _ben, _anna, fetchesOther: false);
        _deeds.LogIn(_anna);
        _deeds.ShowClanWins(_ben);
        _deeds.ShowBoards(_ben);
        // An expedition takes half as long today.
        Travel(_ben);
        _diary.Step(
            _ben,
            "wins 24 more matches",
            () =>
            {
                // Wins are counted directly in the realm, one transaction for each, instead of
                // playing 24 matches. The number matters: together with the fights above it brings
                // the clan to the chest that OpenClanChest expects.
                var realm = Server.Server.Realm;
                for (var win = 0; win < 24; win++)
                    realm.Transact(() => ClanChest.CountWin(realm.Player(_ben.Id)));
                return "";
            }
        );
    }

    private void PlayWithFriends()
    {
        // Copies the ordinary castle search and changes just the match type, so the other search
        // settings stay the same.
        var invitation = new StartMatchmakingRequest(Deeds.Search("castle")) { MatchType = MatchType.ClanFriendly };
        void ShowInvitations() => _diary.Call<GetFriendlyMatchesResponse>(_anna, "mm/friendly_list", null, Owners);
        string Owners(GetFriendlyMatchesResponse reply) => string.Join(", ", reply.Matches.Select(match => match.PlayerInfo.DisplayName));

        Do(_ben, "mm/start", invitation, "to invite the clan");
        ShowInvitations();
        // _cleo belongs to another clan, so her list can be compared with the one _anna gets for
        // the same invitation.
        _diary.Call<GetFriendlyMatchesResponse>(_cleo, "mm/friendly_list", null, Owners);
        // Stopping the search and deleting the chat message are separate requests. The list is
        // shown again after both, before the same invitation is used for a real fight.
        Do(_ben, "mm/stop");
        Do(_ben, "chat/del_friendly_msg");
        ShowInvitations();
        _deeds.FightFriend(_anna, _ben, invitation);

        // Has to come before the playback is shared and fetched below, as those requests need a
        // recording to work on.
        Server.AddEmptyRecordings();
        // Players and results are paired by position, giving text such as "castle Anna won, Ben".
        // Zip stops at the shorter list, so a player without a result would be missing from the
        // line.
        var history = _diary.Call<PlayerArenaHistoryResponse>(
            _cleo,
            "player_arena_history",
            new PlayerArenaHistoryRequest { PlayerId = _ben.Id },
            reply =>
                string.Join(
                    "; ",
                    reply.Matches.Select(match =>
                        $"{match.GameMode} {string.Join(", ", match.Players.Zip(match.PlayResults, (player, result) => $"{player.DisplayName}{(result.DidWin ? " won" : "")}"))}"
                    )
                )
        );
        // Takes the first match in which _ben is the second player. _cleo, who tries to share it
        // first, is only looking at his history; _ben then shares it twice.
        var shared = history.Matches.First(match => match.Players[1].PlayerId == _ben.Id).MatchId;
        Do(_cleo, "chat/share_playback", new SharePlaybackRequest { MatchId = shared });
        Do(_ben, "chat/share_playback", new SharePlaybackRequest { MatchId = shared });
        Do(_ben, "chat/share_playback", new SharePlaybackRequest { MatchId = shared });
        _diary.Call<GetPlaybackResponse>(
            _cleo,
            "ply/single",
            new GetPlaybackRequest { MatchId = shared },
            reply => string.Join(", ", reply.Playback.Players.Select(player => $"{player.DisplayName}{(player.Won ? " won" : "")}"))
        );
    }

    private void ChangeLooks()
    {
        var owned = _ben.Inventory.Customizations;
        // The first icon is the last one _ben owns, the second is a fixed choice that is not
        // looked up in his inventory. The frame is the same for both.
        foreach (var icon in new[] { owned.PlayerIcons[^1], PlayerIconId.Zao })
            Do(_ben, "set_player_icon", new SetPlayerIconRequest { PlayerIconId = icon, PlayerIconFrameId = owned.PlayerIconFrames[^1] });
        // Finds a skin that _anna owns, and throws if she has none. _ben then asks for the same
        // skin without that check, and _anna goes back to the default.
        var skin = _anna.GameConfiguration.HeroSkins.HeroSkins_.First(skin => _anna.Inventory.OwnsHeroSkin(skin.Id));
        foreach (
            var (player, hero, id) in new[]
            {
                (_anna, skin.HeroId, skin.Id),
                (_ben, skin.HeroId, skin.Id),
                (_anna, skin.HeroId, HeroSkinId.Default),
            }
        )
            Do(player, "hero_skin_equip", new HeroSkinEquipRequest { HeroId = hero, SkinToEquip = id });
        _diary.Call<PlayerStatsResponse>(
            _cleo,
            "player_inspect_stats",
            new PlayerStatsRequest { PlayerKey = _ben.Id, AddClanInfo = true },
            _diary.Describe
        );

        var heroes = _ben.Inventory.Heroes.Select(hero => hero.Id).ToList();
        // The two heroes are in reverse inventory order, so a stored loadout that was sorted would
        // look different.
        var party = new LevelLoadout { Heroes = { heroes[1], heroes[0] } };
        Do(
            _ben,
            "store_loadout",
            new StoreLoadoutRequest
            {
                Loadout = party,
                GameMode = GameplayConfig.Types.GameModeType.Campaign,
                Difficulty = 2,
            }
        );
        // The party is now second, first, first, with one hero twice. It is the same object as in
        // the request above, so it may only be changed after that was sent.
        party.Heroes.Add(heroes[0]);
        Do(
            _ben,
            "store_loadout",
            new StoreLoadoutRequest
            {
                Loadout = party,
                StoreMethod = LoadoutStoreMethod.ById,
                LoadoutId = LoadoutId.RaceMode,
                DoValidation = true,
            }
        );
        var saved = new SavedLoadout
        {
            GivenName = "Pair",
            Heroes = { heroes.Take(2).Select(id => new SavedLoadout.Types.SavedLoadoutHero { HeroId = id }) },
            Spells = { _ben.Inventory.Spells[0].TypeId },
            HeroLeader = heroes[1],
        };
        // Shares slot two before this method has stored anything in it.
        Do(_ben, "chat/share_loadout", new ShareLoadoutRequest { SlotToShare = Slot.Two });
        Do(_ben, "store_saved_loadout", new StoreSavedLoadoutRequest { Slot = Slot.Two, Loadout = saved });
        // Both places now hold the first hero, and the leader, the second hero, is no longer in
        // the squad. Clone keeps the two entries separate objects.
        saved.Heroes[1] = saved.Heroes[0].Clone();
        Do(_ben, "store_saved_loadout", new StoreSavedLoadoutRequest { Slot = Slot.Two, Loadout = saved });
        Do(_ben, "load_saved_loadout", new LoadSavedLoadoutRequest { Slot = Slot.Two, LoadIntoLoadoutId = LoadoutId.CastleConquest });
        // The leader is taken from the squad's own first hero, so that _anna shares a loadout
        // whose leader belongs to it.
        _deeds.Give(
            _anna,
            "a leader for her squad",
            stored => stored.SavedLoadouts[1].HeroLeader = stored.SavedLoadouts[1].Heroes[0].HeroId
        );
        Do(_anna, "chat/share_loadout", new ShareLoadoutRequest { SlotToShare = Slot.One });

        // Clears the new heroes alone, so that the next request has the other kinds of new items
        // left to clear.
        Do(_ben, "newitems/consume", new ConsumeNewItemsRequest { ItemsToConsume = new() { Heroes = { _ben.Inventory.NewItems.Heroes } } });
        Do(_ben, "newitems/consume", new ConsumeNewItemsRequest { ItemsToConsume = _ben.Inventory.NewItems.Clone() }, "everything");
        Do(_ben, "rated_the_game", new RatedTheGameRequest { Rated = true });
        Do(_ben, "rated_the_game", new RatedTheGameRequest());
        var reminder = new ReminderDismissRequest { ReminderId = _ben.GameConfiguration.Reminders[0].Id };
        Do(_ben, "dismiss_reminder", reminder);
        Do(_ben, "dismiss_reminder", new ReminderDismissRequest { ReminderId = "acorn" });
        // Both sets of flags are emptied first, so that the tutorial and the sticky bit below are
        // set from nothing.
        _deeds.Give(
            _ben,
            "the first look at everything",
            stored => (stored.Inventory.TutorialsSeen, stored.Inventory.ClientStickyBits) = (0, 0)
        );
        Do(_ben, "completed_tutorial", new CompletedTutorialRequest { Tutorial = TutorialId.IntroLevel });
        Do(_ben, "sticky_bits", new StickyBitsRequest { ClientBitsToSet = { Inventory.Types.ClientStickyBitsType.ArenaIntroSeen } });
        foreach (var player in new[] { _ben, _anna })
        {
            // The last value of the enum is used, here and for the dialogue, so adding a higher
            // value to either changes what is sent.
            Do(player, "completed_story", new CompletedStoryRequest { StoryIds = { Enum.GetValues<StoryId>()[^1] } });
            Do(player, "dismiss_dialogue", new DialogueDismissRequest { DialogueId = Enum.GetValues<DialogueId>()[^1] });
        }
    }

    private void OpenClanChest()
    {
        _deeds.ShowShop(_anna);
        // With one win less it would be the first chest.
        _deeds.ShowClanWins(_anna);
        // _anna asks twice for the same chest. _cleo asks as a member of another clan.
        Do(_anna, "consume_clan_chest");
        Do(_anna, "consume_clan_chest");
        Do(_cleo, "consume_clan_chest");
    }

    private void ChangeRoles()
    {
        void Promote(TestClient by, TestClient who, ClanMemberRole role, bool up = true) =>
            Do(
                by,
                "change_clan_member_role",
                new ChangeClanMemberRoleRequest
                {
                    TargetPlayerKey = who.Id,
                    IsPromotion = up,
                    TargetRole = role,
                },
                $"{_diary.NameOf(who)} {(up ? "up" : "down")} to {role}"
            );
        var settings = new ChangeClanSettingsRequest
        {
            Description = "Small, but tough.",
            ClanInfo = new() { ClanType = ClanType.Open },
        };
        // _ben tries to raise himself before _anna makes him Captain. The message is then changed
        // once as Captain and once after he is put down to Elder, to compare what the two roles
        // may do.
        Promote(_ben, _ben, ClanMemberRole.Elder);
        Promote(_anna, _ben, ClanMemberRole.Captain);
        Do(_ben, "change_clan_message", new ChangeClanMessageRequest { NewMessage = "Well done!" });
        Do(_ben, "change_clan_settings", settings);
        Promote(_anna, _ben, ClanMemberRole.Elder, up: false);
        Do(_ben, "change_clan_message", new ChangeClanMessageRequest { NewMessage = "Oh." });
        Do(_cleo, "leave_clan");
        // The key is kept in a variable because it is still needed at the end, when _anna has left
        // and can no longer be asked for her clan.
        var clan = _diary.ClanOf(_anna);
        // _cleo's request is still waiting when _anna opens the clan with the settings _ben sent
        // before. She then joins directly, without an answer to it.
        Do(_cleo, "join_clan_request", new RequestToJoinClanRequest { TargetClanKey = clan, WantsToJoin = true });
        Do(_anna, "change_clan_settings", settings);
        Do(_ben, "kick_clan_member", new KickClanMemberRequest { TargetPlayerKey = _anna.Id });
        Do(_cleo, "join_clan", new ClanMemberStatusChangeRequest { TargetClanKey = clan });
        // Whether this hands over the leadership affects the rest: _cleo leaves straight after it,
        // and _anna then removes _ben and leaves as well.
        Promote(_anna, _cleo, ClanMemberRole.Leader);
        Do(_ben, "clan_info", new ClanInfoRequest { ClanKey = clan });
        Do(_cleo, "leave_clan");
        Do(_anna, "kick_clan_member", new KickClanMemberRequest { TargetPlayerKey = _ben.Id });
        Do(_anna, "leave_clan");
        // Asks about the clan after its three players have gone.
        Do(_ben, "clan_info", new ClanInfoRequest { ClanKey = clan });

        // Both are closed or full, but in the second one the computer answers.
        foreach (var name in new[] { "Old Guard", "Night Watch" })
        {
            // The search goes through the client itself and not through the diary, as it only
            // fetches the key. Single throws unless exactly one clan matches the name.
            var key = _ben.Call<FindClanResponse>("find_clan", new FindClanRequest { QueryString = name }).Clans.Single().ClanDbKey;
            Do(_ben, "join_clan", new ClanMemberStatusChangeRequest { TargetClanKey = key }, name);
            Do(_ben, "join_clan_request", new RequestToJoinClanRequest { TargetClanKey = key, WantsToJoin = true }, name);
        }
    }

    /// <summary>What was done before is done again.</summary>
    private void ComeBack()
    {
        // The expeditions started on earlier visits may still be running, which Travel deals with
        // before it sends new ones.
        foreach (var player in new[] { _ben, _anna })
        {
            CollectDailyRewards(player);
            Travel(player);
        }
        // Ending the level needs the result of starting it, so the start is evaluated first, as
        // the argument.
        _deeds.EndEventLevel(_anna, _deeds.StartEventLevel(_anna, CampaignTable.LevelRef(CampaignTable.EventArea, 0), difficulty: 1));
        _deeds.PlayWaves(_anna, 5);
        _deeds.FightBoss(_anna, EventTable.SoloBossArea, 20_000);
        _deeds.ClimbLadder(_anna, EventTable.CastleArea, 0, win: true);
        // This area opens tomorrow.
        _deeds.ClimbLadder(_anna, EventTable.RaceArea, 0, win: true);
        _deeds.ClimbTower(_anna, 16);
        _deeds.Explore(_anna, new() { Floor = 1 });
        // Comes after the event activities, so that progress they bring to quests can be
        // collected.
        _deeds.CollectQuests(_anna);
        _deeds.Fight("race", _ben, _anna);
        _deeds.ReadMail(_ben);
        _deeds.ShowBoards(_ben);
    }
}
