/*
 * Turns damage into healing or charge in two phases. ReadyHarvest caps the damage of a hit, picks
 * receivers by the power's harvest definition and adds each share to a pending PowerDef, merged by
 * source object, receiver, receiver definition and tags. ExecuteHarvests then takes that pending
 * set and delivers each merged power, as a projectile where one can fly and otherwise straight
 * through Combat.ResolvePower. Shares stay pending until it is called. The totals behind the cap
 * outlive a delivery, so hits of one cluster count together even across several deliveries.
 */
using CharacterAssets;
using static HarvestReceiverDef;

/// <summary>Converts the damage of one source into healing or charge and delivers it, by projectile or at once. Server only.</summary>
public sealed class Harvester(Harvester.HarvesterConfig config)
{
    /// <param name="ProjectileSourceFn">From the harvested target to the object that the projectile starts from.</param>
    /// <param name="ProjectileStartPosFn">From that object to the start of the flight.</param>
    public readonly record struct HarvesterConfig(
        int GameplayLevel,
        CharacterGo? HarvesterCharacter,
        MagicInstanceGo? HarvesterSpell,
        LevelGo LevelGo,
        bool UseProjectiles,
        Func<CharacterGo?, SyncedObjectId> ProjectileSourceFn,
        Func<SyncedObjectId, (CharacterGo? Character, Vec2 Position)> ProjectileStartPosFn
    );

    public readonly record struct HarvestParcel(
        PowerDef PowerDef,
        CharacterGo? HarvestTarget,
        float DamageAmount,
        Combat.PowerTags PowerTags,
        uint PowerClusterTicket
    );

    /// <summary>Harvests with the same key are merged into one power.</summary>
    private readonly record struct HarvestResolutionKey(
        SyncedObjectId ProjectileSourceGo,
        SyncedObjectId HarvestReceiver,
        HarvestReceiverDef? HarvestReceiverDef,
        Combat.PowerTags PowerTags
    );

    /// <summary>How many tickets back a power cluster's converted damage is remembered.</summary>
    private const uint RememberedClusters = 10;

    private readonly HarvesterConfig _config = config;
    private readonly Dictionary<uint, float> _totalDamageConverted = [];
    private Dictionary<HarvestResolutionKey, PowerDef>? _harvestResolutions;

    /// <summary>
    /// Checked on each read, because the character can cease to exist between readying and
    /// delivery; the power then goes out with a null attacker.
    /// </summary>
    private CharacterGo? HarvesterCharacter => Exists(_config.HarvesterCharacter) ? _config.HarvesterCharacter : null;

    /// <summary>
    /// A forced receiver definition makes any candidate fit, since ReadyHarvestSingle then ignores
    /// the candidate's own list. Otherwise a null or empty list rules it out.
    /// </summary>
    public static bool CanReceive(CharacterGo candidate, HarvesterDef def) =>
        def.ForcedReceiverDef is not null || candidate.Def.HarvestReceivers is { Length: > 0 };

    /// <summary>The first one wins a tie.</summary>
    public static CharacterGo? FindClosest(List<CharacterGo> receivers, Vec2 position) =>
        receivers.MinBy(receiver => (receiver.Position - position).SqrLength);

    /// <summary>Shares out one hit. Nothing is delivered until <see cref="ExecuteHarvests"/>.</summary>
    public void ReadyHarvest(HarvestParcel parcel, CharacterGo? closestReceiver, List<CharacterGo> allReceivers)
    {
        var def = parcel.PowerDef.Harvest!;
        var damage = CapDamage(parcel);
        // Nothing is left once the cluster has used up its cap. Returning here also withholds the
        // fixed amount, which would otherwise be granted without any damage.
        if (damage <= 0)
            return;
        switch (def.Receiver)
        {
            case HarvesterDef.ReceiverType.Nearest:
                ReadyHarvestSingle(parcel, damage, closestReceiver);
                break;
            case HarvesterDef.ReceiverType.Random:
                ReadyHarvestSingle(parcel, damage, allReceivers.Count > 0 ? allReceivers[Rng.Range(0, allReceivers.Count)] : null);
                break;
            case HarvesterDef.ReceiverType.Self:
                ReadyHarvestSingle(parcel, damage, HarvesterCharacter);
                break;
            case HarvesterDef.ReceiverType.All:
                // An even split divides only the damage: 40 among 4 receivers gives each 10, and
                // AddHarvestToPower still adds the whole fixed amount for each. An empty list
                // never reaches the division.
                foreach (var receiver in allReceivers)
                    ReadyHarvestSingle(
                        parcel,
                        def.ReceiverSplit == HarvesterDef.ReceiverSplitType.EvenSplit ? damage / allReceivers.Count : damage,
                        receiver
                    );
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(def.Receiver), def.Receiver, "Unknown receiver of a harvest");
        }
    }

    public void ExecuteHarvests()
    {
        // Taken out first, because a delivery can cause further harvests.
        if (_harvestResolutions is not { } resolutions)
            return;
        // Harvests readied during the loop go into a new dictionary, so the one being enumerated
        // isn't changed; they wait for the next call.
        _harvestResolutions = null;
        foreach (var (key, power) in resolutions)
        {
            // Receivers are kept by id and looked up again here, so the share of one that has died
            // or gone since is dropped.
            if (
                _config.LevelGo.FindSyncedObjectWithId<CharacterGo>(key.HarvestReceiver) is { } receiver
                && Exists(receiver)
                && !receiver.IsDead()
            )
                Deliver(key, power, receiver);
        }
    }

    private static void AddHarvestToPower(PowerDef power, HarvesterDef harvestDef, float damageAmount)
    {
        // The fixed amount counts once per hit and receiver, also when hits merge. With a fixed
        // amount of 5 and a fraction of 0.5, hits of 20 and 40 add 15 and 25, so the merged power
        // gives 40.
        var amount = harvestDef.FixedAmount + harvestDef.DamageConversionFraction * damageAmount;
        if (harvestDef.Product == HarvestResourceType.Hitpoints)
            power.DirectHealing += amount;
        else if (harvestDef.Product == HarvestResourceType.Charge)
            power.DirectChargeGain += amount;
        else
            throw new ArgumentOutOfRangeException(nameof(harvestDef.Product), harvestDef.Product, "Unknown product of a harvest");
    }

    /// <summary>
    /// Returns the part of the hit that still fits under the cluster's cap. With a cap of 100 and
    /// three hits of 60, the totals are 60, 120 and 180, so the results are 60, 40 and -20;
    /// ReadyHarvest drops what isn't positive. Ticket 0, or a cap of zero or less, means no limit.
    /// </summary>
    private float CapDamage(HarvestParcel parcel)
    {
        var cluster = parcel.PowerClusterTicket;
        if (cluster == 0 || parcel.PowerDef.Harvest!.ConvertedDamageCap <= 0)
            return parcel.DamageAmount;
        // Ticket 25 drops 14 and older but keeps 15. Modern .NET allows Remove while a Dictionary
        // is enumerated, so the keys needn't be copied first.
        foreach (var old in _totalDamageConverted.Keys)
        {
            if (old + RememberedClusters < cluster)
                _totalDamageConverted.Remove(old);
        }
        var total = _totalDamageConverted.GetValueOrDefault(cluster) + parcel.DamageAmount;
        _totalDamageConverted[cluster] = total;
        var cap = CombatMaths.CalculateScaledHarvestConvertedDamageCap(parcel.PowerDef, _config.GameplayLevel);
        return parcel.DamageAmount - MathF.Max(total - cap, 0);
    }

    private void ReadyHarvestSingle(HarvestParcel parcel, float damageAmount, CharacterGo? harvestReceiver)
    {
        if (harvestReceiver is null)
            return;
        var def = parcel.PowerDef.Harvest!;
        // A forced definition wins; otherwise the first entry that takes this product or anything.
        // If none matches, this is null and the harvest still goes ahead, but without a
        // projectile.
        var receiverDef =
            def.ForcedReceiverDef
            ?? harvestReceiver.Def.HarvestReceivers?.FirstOrDefault(accepted =>
                accepted.Product == HarvestResourceType.Anything || accepted.Product == def.Product
            );
        // The product isn't in the key, so one merged power can carry both healing and charge.
        var key = new HarvestResolutionKey(
            _config.ProjectileSourceFn(parcel.HarvestTarget),
            harvestReceiver.SyncedObjectId,
            receiverDef,
            parcel.PowerTags
        );
        _harvestResolutions ??= [];
        if (!_harvestResolutions.TryGetValue(key, out var power))
            _harvestResolutions[key] = power = new PowerDef();
        AddHarvestToPower(power, def, damageAmount);
    }

    private void Deliver(HarvestResolutionKey key, PowerDef power, CharacterGo receiver)
    {
        var tags = key.PowerTags | Combat.PowerTags.Harvested;
        if (TrySendProjectile(key, power, receiver, tags))
            return;
        ((ServerLevelScene)_config.LevelGo.LevelScene).Combat.ResolvePower(
            new Combat.ResolvePowerParcel
            {
                Target = receiver,
                Power = power,
                PowerTags = tags,
                Attacker = HarvesterCharacter,
                AttackerLevel = _config.GameplayLevel,
                AttackerSpell = _config.HarvesterSpell,
            }
        );
    }

    private bool TrySendProjectile(HarvestResolutionKey key, PowerDef power, CharacterGo receiver, Combat.PowerTags tags)
    {
        // Without a receiver definition there is no projectile to send.
        if (!_config.UseProjectiles || key.HarvestReceiverDef is not { } receiverDef)
            return false;
        var (startCharacter, start) = _config.ProjectileStartPosFn(key.ProjectileSourceGo);
        // Within 0.1 units of the start (0.01 squared) the power resolves at once instead of
        // flying.
        if ((receiver.Position - start).SqrLength <= 0.01f)
            return false;
        _config.LevelGo.Projectiles.Spawn(
            new()
            {
                ProjectileId = GetProjectileId(receiver, receiverDef),
                StartGo = startCharacter,
                Start = start,
                TargetGo = receiver,
                Attacker = HarvesterCharacter,
                Power = power,
                PowerTags = tags,
            }
        );
        return true;
    }

    /// <summary>
    /// The spell's projectile needs both an index of zero or more and a harvester spell; failing
    /// either, the receiver's character type supplies it.
    /// </summary>
    private string GetProjectileId(CharacterGo receiver, HarvestReceiverDef receiverDef) =>
        receiverDef.SpellProjectileIndex >= 0 && _config.HarvesterSpell is { } spell
            ? NewCharacterAssets.GenerateProjectileId(spell.SpellDef.Id, receiverDef.SpellProjectileIndex)
            : NewCharacterAssets.GenerateProjectileId(receiver.Def.CharTypeId, receiverDef.ProjectileIndex);
}
