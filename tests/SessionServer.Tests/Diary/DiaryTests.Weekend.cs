using Proto.Ad;
using Proto.Api.Session.Campaign.V2;
using Proto.Player;
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using OwnedGear = Proto.Player.Inventory.Types.GearPieceData;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;

namespace Brightoak.Server.Tests;

public sealed partial class DiaryTests
{
    private void PlayEvent()
    {
        var level = CampaignTable.LevelRef(CampaignTable.EventArea, 0);
        foreach (var difficulty in new[] { 2, 1, 1, 2 })
            _deeds.EndEventLevel(_anna, _deeds.StartEventLevel(_anna, level, difficulty));
        foreach (var waves in new[] { 3, 5, 5 })
            _deeds.PlayWaves(_anna, waves);
        _deeds.PlayWaves(_ben, 5);
        // She has three tickets.
        foreach (var damage in new[] { 20_000, 20_000, 0, 1 })
            _deeds.FightBoss(_anna, EventTable.SoloBossArea, damage);
        _deeds.FightBoss(_anna, EventTable.ClanBossArea, 50_000);
        _deeds.FightBoss(_ben, EventTable.ClanBossArea, 50_000);
        _deeds.FightBoss(_ben, EventTable.ClanBossArea, int.MaxValue);
        _diary.Call<PendingNotificationsResponse>(
            _anna,
            "get_pending_notifications",
            null,
            reply => $"{_diary.Describe(reply.ClanMegaBossProgress[0])}, {reply.InboxItemCount} mails"
        );
        foreach (var (rung, win) in new[] { (1, true), (0, false), (0, true), (0, true), (1, true), (0, true) })
            _deeds.ClimbLadder(_anna, EventTable.CastleArea, rung, win);
        _deeds.ClimbLadder(_ben, EventTable.RaceArea, 0, win: true);
        foreach (var floor in new[] { 12, 7, 16 })
            _deeds.ClimbTower(_anna, floor);

        // Essence and fragments are doubled today.
        foreach (var floor in new uint[] { 1, 2 })
            _deeds.Explore(_anna, new() { Floor = floor });
        // But not the rarer kinds, which the last floor gives too.
        _deeds.Give(_anna, "the dungeon's floors but one", stored => stored.Progress.ElementalDungeon.CompletedFloors = 9);
        _deeds.Explore(_anna, new() { Floor = 10 });
        _deeds.Explore(_anna, new() { DeeperFloor = 1 });

        // The deal of the week was bought yesterday.
        foreach (var product in new[] { "deal_weekly_1", "event_welcome", "event_giant", "event_chest", "event_keys", "event_giant" })
            _deeds.Buy(_anna, product);
        var run = _anna.Login.CurrentEvents.Events[0];
        _deeds.Give(
            _anna,
            "just enough for the second reward of the meter",
            stored =>
                stored.Progress.SpecialEvent.Events.Single(record => record.Id == run.Id).EventCurrencyAdvanced[^1].Amount =
                    run.SpenderBonusMeter[1].CurrencySpent
        );
        foreach (var checkpoint in new uint[] { 1, 1, 2, 3 })
            Do(
                _anna,
                "events_mode/consume_spender_reward",
                new ConsumeEventSpenderRewardRequest { EventId = run.Id, CheckpointId = checkpoint }
            );
        _deeds.ShowBoards(_ben);
    }

    private void ChangeGear()
    {
        var heroes = _anna.Inventory.Heroes;
        var (first, second) = (heroes[0], heroes[1]);
        Do(_anna, "level_up_gear", new LevelUpGearRequest { GearUid = first.Gear[3].Uid }, $"{first.Gear[3].Id}");
        // Common gear has five levels.
        var common = _anna.Inventory.GearOwned[0];
        foreach (var _ in new[] { 1, 2, 3, 4, 5 })
            Do(_anna, "level_up_gear", new LevelUpGearRequest { GearUid = common.Uid }, $"{common.Id}");
        Do(_anna, "unequip_gear", new UnequipGearRequest { HeroId = second.Id, SlotIndex = 0 });
        foreach (var slot in new[] { 0, 1 })
            Do(
                _anna,
                "multi_equip_gear_uid",
                new MultiEquipGearUidRequest
                {
                    GearEquipTargets =
                    {
                        new EquipTarget
                        {
                            NewOwner = second.Id,
                            NewOwnerSlotIndex = slot,
                            TargetUid = first.Gear[0].Uid,
                        },
                    },
                },
                $"{first.Gear[0].Id} into slot {slot + 1} of {second.Id}"
            );
        Do(_anna, "unequip_all_gear", new UnequipAllGearRequest { HeroId = first.Id });
        Do(_anna, "load_saved_loadout", new LoadSavedLoadoutRequest { Slot = Slot.One, LoadIntoLoadoutId = LoadoutId.RaceMode });

        OwnedGear[] pieces = [.. _anna.Inventory.GearOwned.Take(2), _anna.Inventory.Heroes[0].Gear[3]];
        _deeds.Salvage(_anna, pieces);
        _deeds.Salvage(_anna, pieces);
    }

    private void BindSouls()
    {
        var needed = _ben.GameConfiguration.SoulTiers.Tiers[0].AffinityTillNextTier;
        _deeds.Give(_ben, "nearly the next tier", stored => stored.Progress.SoulTier.AffinityCollected = needed - 10);
        foreach (
            var (player, capture) in new[]
            {
                (_anna, SoulCaptureType.Release),
                (_ben, SoulCaptureType.Small),
                (_ben, SoulCaptureType.Large),
            }
        )
        foreach (var soul in player.Inventory.HeroSouls.SoulsOwned.Where(soul => soul.State == SoulState.ReadyToCapture || player == _ben))
            Do(player, "souls/capture", new CaptureHeroSoulRequest { SoulUid = soul.Uid, CaptureType = capture }, $"{soul.Id} {capture}");
        foreach (var player in new[] { _anna, _ben })
        foreach (var soul in player.Inventory.HeroSouls.SoulsOwned.Where(soul => soul.State is SoulState.Captured or SoulState.Activated))
        foreach (var replace in new[] { false, true })
            Do(
                player,
                "souls/activate",
                new ActivateHeroSoulRequest
                {
                    SoulUid = soul.Uid,
                    HeroId = CharacterTypeId.Otho,
                    PermissionToRemoveExisting = replace,
                },
                $"{soul.Id} for Otho{(replace ? " in place of another" : "")}"
            );
        var bound = _anna.Inventory.HeroSouls.SoulsOwned.First(soul => soul.State == SoulState.Activated);
        Do(_anna, "souls/remove", new RemoveHeroSoulRequest { SoulUid = bound.Uid }, $"{bound.Id}");
    }

    private void ExploreDungeon()
    {
        foreach (var floor in new uint[] { 2, 1, 1, 2, 1 })
            _deeds.Explore(_ben, new() { Floor = floor });
        var deeper = new ElementalDungeonStartLevelRequest { DeeperFloor = 1 };
        _deeds.Explore(_ben, deeper);
        _deeds.Give(_ben, "the dungeon's floors", stored => stored.Progress.ElementalDungeon.CompletedFloors = 10);
        foreach (var _ in new[] { 1, 2, 3, 4 })
        {
            _deeds.Explore(_ben, deeper);
            Do(_ben, "deeper_dungeon_reset_timers");
        }
        _deeds.Explore(_ben, deeper);
        _deeds.Explore(_ben, new() { DeeperFloor = 3 });
    }
}
