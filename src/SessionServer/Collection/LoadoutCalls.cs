/*
 * Keeps two sets of loadouts: LoadoutsById, one per game mode or difficulty, and the player's
 * named SavedLoadouts, which also remember gear. Store writes the first and Save the second; Load
 * copies a saved one into the first and has GearCalls put its gear on the heroes. Both sets are
 * indexed by the number of an enum value, which Index checks before use. IsValid holds the rules
 * for heroes and spells, and needs a saved loadout converted by ToLevelLoadout first.
 */
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;

namespace Brightoak.Server;

internal static class LoadoutCalls
{
    /// <summary>
    /// Stands in for an empty filter id, and is the filter that saved loadouts are checked against.
    /// </summary>
    private const string DefaultFilter = "default";
    private const int MaxNameLength = 15;

    /// <summary>More than any filter or hero asks for. It only keeps a record from growing.</summary>
    private const int MaxSlots = 16;

    public static StoreLoadoutResponse Store(PlayerRecord player, StoreLoadoutRequest request)
    {
        var loadout = request.Loadout ?? new();
        Refusal.If(loadout.Heroes.Count > MaxSlots || loadout.SpellIds.Count > MaxSlots, Error.RequestMalformed);
        // Copies just these three fields, so nothing else the client put into the message ends up
        // in the record.
        loadout = new()
        {
            Heroes = { loadout.Heroes },
            SpellIds = { loadout.SpellIds },
            HeroLeader = loadout.HeroLeader,
        };

        // Developer loadouts have their own two places and return early, without an id or a filter
        // check.
        if (request.StoreMethod is LoadoutStoreMethod.Dev or LoadoutStoreMethod.AltDev)
        {
            Refusal.Unless(player.Realm.Options.Developer, Error.NotUnlocked);
            if (request.StoreMethod == LoadoutStoreMethod.Dev)
                player.Progress.DevProgress.LoadoutDev = loadout;
            else
                player.Progress.DevProgress.LoadoutDevAlt = loadout;
            return new();
        }
        // Unless the client names the id, mode and difficulty decide: Campaign at DifficultyHard
        // gives CampaignMedium, while MagicTower gives the same id at any difficulty.
        var id = request.StoreMethod == LoadoutStoreMethod.ById ? request.LoadoutId : IdFor(request.GameMode, request.Difficulty);
        if (request.DoValidation)
            Refusal.Unless(IsValid(player, loadout, request.LoadoutFilterId), Error.InvalidLevelLoadout);
        player.Progress.LoadoutsById[Index(player, id)] = loadout;
        return new();
    }

    public static StoreSavedLoadoutResponse Save(PlayerRecord player, StoreSavedLoadoutRequest request)
    {
        player.Require(FeatureId.LoadoutStore);
        var slot = Index(player, request.Slot);
        var sent = request.Loadout ?? new();
        // Sizes are checked before the copy is made, gear lists per hero included.
        Refusal.If(
            sent.GivenName.Length > MaxNameLength
                || sent.Heroes.Count > MaxSlots
                || sent.Spells.Count > MaxSlots
                || sent.Heroes.Any(hero => hero.GearPieces.Count > MaxSlots),
            Error.RequestMalformed
        );
        // A loadout without a name is called by its slot number, so slot 3 becomes "3".
        var saved = new SavedLoadout
        {
            GivenName = sent.GivenName == "" ? $"{slot}" : sent.GivenName,
            Heroes =
            {
                sent.Heroes.Select(hero => new SavedLoadout.Types.SavedLoadoutHero
                {
                    HeroId = hero.HeroId,
                    GearPieces = { hero.GearPieces },
                }),
            },
            Spells = { sent.Spells },
            HeroLeader = sent.HeroLeader,
        };
        Refusal.Unless(IsValid(player, ToLevelLoadout(saved), DefaultFilter), Error.InvalidLevelLoadout);
        player.Doc.SavedLoadouts[slot] = saved;
        return new() { SavedLoadouts = { player.Doc.SavedLoadouts } };
    }

    public static LoadSavedLoadoutResponse Load(PlayerRecord player, LoadSavedLoadoutRequest request)
    {
        var saved = Saved(player, request.Slot);
        var loadout = ToLevelLoadout(saved);
        player.Progress.LoadoutsById[Index(player, request.LoadIntoLoadoutId)] = loadout;
        // The position of a uid in GearPieces is the slot it goes to. A piece that can't be found
        // any more becomes uid 0, which empties the slot instead of failing the whole load.
        // Entries without a hero are skipped, as there is nobody to equip.
        GearCalls.Equip(
            player,
            [
                .. from hero in saved.Heroes
                where hero.HeroId != CharacterTypeId.None
                from gear in hero.GearPieces.Index()
                select new EquipTarget
                {
                    NewOwner = hero.HeroId,
                    NewOwnerSlotIndex = gear.Index,
                    TargetUid = player.Inventory.FindGear(gear.Item)?.Uid ?? 0,
                },
            ]
        );
        return new() { RequestedLoadout = loadout };
    }

    /// <summary>
    /// A slot without heroes counts as never filled and is refused. ShareCalls relies on this too.
    /// </summary>
    public static SavedLoadout Saved(PlayerRecord player, Slot slot) =>
        player.Doc.SavedLoadouts[Index(player, slot)] is { Heroes.Count: > 0 } saved ? saved : throw Refusal.Unknown();

    public static LevelLoadoutFilter? Filter(PlayerRecord player, string id) =>
        player.Rules.GetLoadoutFilterById(id == "" ? DefaultFilter : id);

    /// <summary>Slots may be empty, but every card must be owned, allowed, and there only once.</summary>
    public static bool IsValid(PlayerRecord player, LevelLoadout loadout, string filterId)
    {
        // An unknown filter gives null, which makes the loadout invalid; that test stands first
        // because the later ones use the filter.
        var filter = Filter(player, filterId);
        // Empty slots are dropped before counting, so they are neither duplicates nor part of the
        // limit. A, none, B counts as two different heroes; A, none, A fails, with one distinct
        // hero out of two.
        var heroes = loadout.Heroes.Where(hero => hero != CharacterTypeId.None).ToList();
        var spells = loadout.SpellIds.Where(spell => spell != SpellTypeId.SpellsInvalidType).ToList();
        return filter is not null
            && heroes.Count <= filter.HeroesCount
            && heroes.Distinct().Count() == heroes.Count
            && spells.Count <= filter.SpellsCount
            && spells.Distinct().Count() == spells.Count
            && heroes.All(hero => player.Inventory.FindHero(hero) is not null && filter.IsHeroValid(hero, player.Config))
            && spells.All(spell => player.Inventory.FindSpell(spell) is not null && filter.IsSpellValid(spell, player.Config));
    }

    /// <summary>For the modes whose loadout doesn't depend on more than the difficulty.</summary>
    public static LoadoutId IdFor(GameModeType mode, int difficulty = 0) =>
        mode switch
        {
            GameModeType.Campaign or GameModeType.SchoolLevel => difficulty switch
            {
                PlayerRules.DifficultyHard => LoadoutId.CampaignMedium,
                PlayerRules.DifficultyExpert => LoadoutId.CampaignHard,
                PlayerRules.DifficultyNightmare => LoadoutId.CampaignNightmare,
                _ => LoadoutId.CampaignEasy,
            },
            GameModeType.MagicTower => LoadoutId.MagicTower,
            GameModeType.WaveChallenge => LoadoutId.WaveChallenge,
            GameModeType.CastleConquest => LoadoutId.CastleConquest,
            GameModeType.RaceMode => LoadoutId.RaceMode,
            GameModeType.CoopCampaign => LoadoutId.CampaignCoop,
            GameModeType.Basic2V2 => LoadoutId.Basic2V2,
            GameModeType.MeetInTheMiddle => LoadoutId.MeetInTheMiddle,
            GameModeType.EventsModeLevel => LoadoutId.SpecialEventArea,
            GameModeType.BotBattleCastleConquest => LoadoutId.BotBattleCastleConquest,
            GameModeType.BotBattleRaceMode => LoadoutId.BotBattleRaceMode,
            _ => LoadoutId.LoadoutInvalid,
        };

    /// <summary>
    /// Drops the name and the gear, which a LevelLoadout isn't given here. Empty hero entries are
    /// kept, so positions stay as saved.
    /// </summary>
    private static LevelLoadout ToLevelLoadout(SavedLoadout saved) =>
        new()
        {
            Heroes = { saved.Heroes.Select(hero => hero.HeroId) },
            SpellIds = { saved.Spells },
            HeroLeader = (int)saved.HeroLeader,
        };

    /// <summary>
    /// With a count of 6, the numbers 1 to 5 are accepted, and 0, 6 or a negative one is refused.
    /// The number comes from the client, so this must run before the list is touched.
    /// </summary>
    private static int Index(PlayerRecord player, LoadoutId id) => FromOne((int)id, player.Progress.LoadoutsById.Count);

    private static int Index(PlayerRecord player, Slot slot) => FromOne((int)slot, player.Doc.SavedLoadouts.Count);

    /// <summary>Entry 0 of both lists is never used.</summary>
    private static int FromOne(int index, int count) => index >= 1 && index < count ? index : throw new Refusal(Error.RequestMalformed);
}
