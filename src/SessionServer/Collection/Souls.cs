/*
 * Keeps a player's hero souls from the first fragment to their removal, in the inventory's
 * SoulsOwned list. Add gathers fragments until a soul is ReadyToCapture, Capture takes the price
 * and rolls the stats, Activate binds the soul to a hero, and Remove deletes it. The soul's State
 * guards this order, and a request made in the wrong state is refused. Stacks with FixedStats skip
 * the collecting: Add passes them straight to the private Capture, which both routes share.
 */
using Google.Protobuf.Reflection;
using Proto.Math;

namespace Brightoak.Server;

/// <summary>A soul is collected in fragments, captured, and then works in one hero for a while.</summary>
internal static class Souls
{
    /// <summary>
    /// Plain fragments go to the uncaptured soul of that id, or begin one. A stack with FixedStats
    /// gets a soul of its own, so one that is being collected keeps its count.
    /// </summary>
    public static void Add(PlayerRecord player, HeroSoulsStack stack)
    {
        var souls = player.Inventory.HeroSouls;
        var soul = stack.FixedStats is null ? Uncaptured(player, stack.Id) : null;
        if (soul is null)
        {
            soul = new()
            {
                Id = stack.Id,
                Uid = ++souls.UidCounter,
                Stats = new(),
                Tier = player.Progress.SoulTier.CurrentTier,
            };
            souls.SoulsOwned.Add(soul);
            player.Inventory.NewItems.HeroSouls.AddOnce(stack.Id);
        }

        var needed = Definition(player, stack.Id).FragmentsNeeded;
        // Fragments beyond the need are dropped: with 90 of 100 held, a stack of 20 gives 100 and
        // ReadyToCapture, a stack of 5 gives 95 and Collecting. With FixedStats this state is
        // passing, since Capture overwrites it below.
        soul.CollectionCount = Math.Min(soul.CollectionCount + stack.Fragments, needed);
        soul.State = soul.CollectionCount == needed ? SoulState.ReadyToCapture : SoulState.Collecting;
        if (stack.FixedStats is null)
            return;
        soul.IsSpecial = true;
        Capture(player, soul, stack.FixedStats);
    }

    /// <summary>How many fragments a soul that is being collected still takes.</summary>
    public static int Missing(PlayerRecord player, HeroSoulId id) =>
        Definition(player, id).FragmentsNeeded - (Uncaptured(player, id)?.CollectionCount ?? 0);

    /// <summary>Picks the soul that fragments go to. Returns null when none is being collected and no slot is free.</summary>
    public static HeroSoulId? PickToCollect(PlayerRecord player, float newSoulChance, IEnumerable<HeroSoulId> alreadyPicked)
    {
        var rules = player.Rules;
        var picked = alreadyPicked.ToList();
        var collecting = rules.GetSoulsBeingCollected().Except(picked).ToList();
        var toBegin = rules.GetSoulsToBegin();
        var fresh = toBegin.Except(picked).ToList();
        // Souls picked earlier in the same batch do not show in FreeSoulSlots yet, so those that
        // would begin a soul are subtracted: 2 free slots and 1 such pick leave 1.
        var freeSlots = rules.FreeSoulSlots - picked.Count(toBegin.Contains);
        // With nothing left to collect, a fresh soul is picked whatever the chance is. Otherwise a
        // chance of 0 never begins one and a chance of 1 does so whenever a slot is free.
        if (freeSlots > 0 && fresh.Count > 0 && (collecting.Count == 0 || player.Random.NextSingle() < newSoulChance))
            return player.Random.Pick(fresh);
        return collecting.Count > 0 ? player.Random.Pick(collecting) : null;
    }

    /// <summary>
    /// A release costs the option's price and earns its affinity just as a capture does, but the
    /// soul is deleted. The lookups and the state check come before the payment.
    /// </summary>
    public static CaptureHeroSoulResponse Capture(PlayerRecord player, CaptureHeroSoulRequest request)
    {
        var soul = Find(player, request.SoulUid);
        var option = Option(player, request.CaptureType);
        Refusal.Unless(soul.State == SoulState.ReadyToCapture, Error.NotUnlocked);
        player.SpendGold(option.Gold);
        player.SpendGems(option.Gems);

        if (option.CaptureType == SoulCaptureType.Release)
            Delete(player, soul);
        else
            Capture(player, soul, new() { UsePlayerTier = true, CaptureType = option.CaptureType });

        // Affinity is added after the capture, so a tier reached by this call counts from the next
        // soul on.
        var progress = player.Progress.SoulTier;
        progress.AffinityCollected += player.Boosted(
            option.AffinityGained,
            ModifierType.SoulAffinity,
            InventoryTransactionType.SoulCapture
        );
        // One capture may pass several tiers, and the rest carries over. With 250 affinity and
        // tiers that need 100 and then 120, two rounds leave 30. The tier is read anew each round,
        // and one without a next step ends the loop.
        while (Tier(player) is { HasAffinityTillNextTier: true } tier && progress.AffinityCollected >= tier.AffinityTillNextTier)
        {
            progress.AffinityCollected -= tier.AffinityTillNextTier;
            progress.CurrentTier++;
        }
        return new() { SoulTierProgress = progress };
    }

    public static ActivateHeroSoulResponse Activate(PlayerRecord player, ActivateHeroSoulRequest request)
    {
        var soul = Find(player, request.SoulUid);
        var hero = player.Hero(request.HeroId);
        Refusal.Unless(soul.State == SoulState.Captured, Error.InvalidItem);
        // A hero holds one soul. The present one is destroyed and not handed back, hence the
        // permission.
        if (player.Inventory.HeroSouls.SoulsOwned.FirstOrDefault(other => other.BoundToHero == hero.Id) is { } present)
        {
            Refusal.Unless(request.PermissionToRemoveExisting, Error.InvalidItem);
            Delete(player, present);
        }

        soul.State = SoulState.Activated;
        soul.BoundToHero = hero.Id;
        // A modifier of 1.5 on an option of 24 hours gives 36 hours from now.
        soul.ExpiresAt =
            player.Now + (long)((double)soul.CaptureTimeModifier * Option(player, soul.CaptureType).HoursCaptured * GameCalendar.Hour);
        player.Inventory.NewItems.HeroSouls.Remove(soul.Id);
        return new();
    }

    /// <summary>
    /// An activated soul is deleted here; it does not go back to Captured.
    /// </summary>
    public static RemoveHeroSoulResponse Remove(PlayerRecord player, RemoveHeroSoulRequest request)
    {
        var soul = Find(player, request.SoulUid);
        Refusal.Unless(soul.State == SoulState.Activated, Error.InvalidItem);
        Delete(player, soul);
        return new();
    }

    private static void Capture(PlayerRecord player, OwnedSoul soul, HeroSoulsStack.Types.FixedStats origin)
    {
        var definition = Definition(player, soul.Id);
        // Tiers count from 1 and the list from 0: a StatsAtTier of 3 reads index 2. A value of 0,
        // as in a player's own capture, falls back to CurrentTier.
        var tier = Tier(player, origin);
        soul.State = SoulState.Captured;
        soul.CaptureType = origin.CaptureType;
        // Stored on the soul, so its working time follows the boosts held at capture and not those
        // at activation.
        soul.CaptureTimeModifier = player.Boost(ModifierType.SoulCaptureTime, InventoryTransactionType.SoulCapture);
        soul.Tier = tier.Tier;
        // Full stats take the place of the bonuses of both definition and tier, which is why this
        // branch returns.
        if (origin.FullStats is { } full)
        {
            soul.Stats = full.FixedBonuses?.Clone() ?? new();
            foreach (var bonuses in full.RandomBonuses)
                RollBonuses(player, soul.Stats, bonuses.BonusId, bonuses.Count);
            return;
        }

        // RollBonuses writes into this message. Without the clone, rolls would pile up in the
        // shared definition.
        soul.Stats = definition.FixedBonuses?.Clone() ?? new();
        RollBonuses(player, soul.Stats, tier.MinorRandomBonus, definition.MinorRandomBonusCount);
        RollBonuses(player, soul.Stats, tier.MajorRandomBonus, definition.MajorRandomBonusCount);
    }

    /// <summary>Each range of a pool is named after the stat that it raises.</summary>
    private static void RollBonuses(PlayerRecord player, Proto.StatBonusDef stats, RandomStatBonusId poolId, int count)
    {
        var pool = player.Realm.Content.SoulBonuses.RandomStatBonuses_.First(pool => pool.Id == poolId);
        for (var i = 0; i < count; i++)
        {
            // The same bonus may be picked more than once, and its rolls then add up on one stat.
            var bonus = player.Random.Pick(pool.Bonuses);
            // The case of a protobuf oneof has the number of its field, which leads to the field's
            // name and from there to the stat. A new range therefore needs a stat of the same name
            // and number type.
            var range = RandomStatBonus.Types.Bonus.Descriptor.FindFieldByNumber((int)bonus.RangeCase);
            IFieldAccessor stat = Proto.StatBonusDef.Descriptor.FindFieldByName(range.Name).Accessor;
            // The sum is rounded, not the roll: 0.2 plus a roll halfway between 0.05 and 0.15
            // gives 0.3.
            if (range.Accessor.GetValue(bonus) is FloatRange real)
                stat.SetValue(
                    stats,
                    MathF.Round((float)stat.GetValue(stats) + float.Lerp(real.Min, real.Max, player.Random.NextSingle()), 2)
                );
            else if (range.Accessor.GetValue(bonus) is IntRange whole)
                stat.SetValue(stats, (int)stat.GetValue(stats) + player.Random.Between(whole.Min, whole.Max));
        }
    }

    private static void Delete(PlayerRecord player, OwnedSoul soul)
    {
        player.Inventory.HeroSouls.SoulsOwned.Remove(soul);
        // Another soul of this id may remain, and then the mark for new items stays.
        if (player.Inventory.FindHeroSoul(soul.Id) is null)
            player.Inventory.NewItems.HeroSouls.Remove(soul.Id);
    }

    private static OwnedSoul Find(PlayerRecord player, uint uid) =>
        player.Inventory.HeroSouls.SoulsOwned.FirstOrDefault(soul => soul.Uid == uid) ?? throw Refusal.Unknown();

    /// <summary>
    /// The "or" belongs to the state pattern, so the id must match in both states.
    /// </summary>
    private static OwnedSoul? Uncaptured(PlayerRecord player, HeroSoulId id) =>
        player.Inventory.HeroSouls.SoulsOwned.FirstOrDefault(soul =>
            soul.Id == id && soul.State is SoulState.Collecting or SoulState.ReadyToCapture
        );

    public static HeroSoul Definition(PlayerRecord player, HeroSoulId id) =>
        player.Config.HeroSouls.HeroSouls_.FirstOrDefault(soul => soul.Id == id) ?? throw Refusal.Unknown();

    /// <summary>The player's own tier, unless the origin names one.</summary>
    public static SoulTiers.Types.SoulTier Tier(PlayerRecord player, HeroSoulsStack.Types.FixedStats? origin = null) =>
        player.Config.SoulTiers.Tiers.OrLast(
            (origin is { StatsAtTier: > 0 } ? origin.StatsAtTier : player.Progress.SoulTier.CurrentTier) - 1
        )!;

    /// <summary>
    /// Needed for the price at capture and again for the hours at activation. Taking an option out
    /// of the config would block souls already captured with it.
    /// </summary>
    private static SoulTiers.Types.SoulCapture Option(PlayerRecord player, SoulCaptureType type) =>
        player.Config.SoulTiers.SoulCapture.FirstOrDefault(option => option.CaptureType == type) ?? throw Refusal.Unknown();
}
