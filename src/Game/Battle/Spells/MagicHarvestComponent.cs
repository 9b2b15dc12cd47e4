/*
 * Collects the harvests of one spell as parcels and hands them to a Harvester, which asks back for
 * the source and start of each projectile. Harvest queues a parcel and, depending on the
 * definition's timing, delivers it at once or leaves it for OnSpellEnded. A delivery finds the
 * receivers around the spell's team, readies each parcel with them, empties both lists and then
 * executes. MagicInstanceGo creates the component in its setup and calls OnSpellEnded when it
 * removes itself.
 */
using static SpellHarvesterDef;

/// <summary>Delivers what a spell's powers harvest, as they hit or when the spell ends. Server only.</summary>
public sealed class MagicHarvestComponent : MagicComponentBase
{
    private readonly SpellHarvesterDef _def;
    private readonly Harvester _harvester;
    private readonly List<Harvester.HarvestParcel> _pendingHarvests = [];
    /// <summary>
    /// Scratch list, filled and emptied within each delivery, so it holds nothing between calls.
    /// </summary>
    private readonly List<CharacterGo> _findReceiversList = [];

    public MagicHarvestComponent(MagicInstanceGo magicInstance, SpellHarvesterDef def)
        : base(magicInstance)
    {
        _def = def;
        // Reading CasterCharacterLevel asserts the server, so the component can't be built on a
        // client. Without a character level the spell's own level is used.
        _harvester = new Harvester(
            new Harvester.HarvesterConfig(
                GameplayLevel: magicInstance.CasterCharacterLevel?.GameplayLevel ?? magicInstance.SpellLevel,
                HarvesterCharacter: magicInstance.Source,
                HarvesterSpell: magicInstance,
                LevelGo: magicInstance.LevelGo,
                UseProjectiles: def.ProjectileSource != ProjectileSourceType.None,
                ProjectileSourceFn: GetProjectileSource,
                ProjectileStartPosFn: GetProjectileStartPosition
            )
        );
    }

    /// <summary>
    /// The power must have a harvest definition, because a delivery reads it from the first parcel
    /// without a null check.
    /// </summary>
    public void Harvest(PowerDef power, CharacterGo target, float damageAmount, Combat.PowerTags powerTags, uint powerClusterTicket)
    {
        _magicInstance.AssertIsServer();
        _pendingHarvests.Add(new Harvester.HarvestParcel(power, target, damageAmount, powerTags, powerClusterTicket));
        if (_def.HarvestTiming == HarvestTimingType.UponDamageDealt)
            DeliverPending();
        else if (_def.HarvestTiming != HarvestTimingType.UponSpellEnd)
            throw new ArgumentOutOfRangeException(nameof(_def.HarvestTiming), _def.HarvestTiming, "Unknown harvest timing");
    }

    /// <summary>
    /// Does nothing if each hit was delivered at once, since the list is then already empty.
    /// </summary>
    public void OnSpellEnded() => DeliverPending();

    /// <summary>All pending harvests share the receivers of the first.</summary>
    private void DeliverPending()
    {
        if (_pendingHarvests.Count == 0)
            return;
        FindReceivers(_pendingHarvests[0].PowerDef.Harvest!);
        var closest = Harvester.FindClosest(_findReceiversList, _magicInstance.Position);
        foreach (var parcel in _pendingHarvests)
            _harvester.ReadyHarvest(parcel, closest, _findReceiversList);
        _pendingHarvests.Clear();
        _findReceiversList.Clear();
        // One execution covers all the parcels readied above. The receiver list passed to
        // ReadyHarvest is already empty by now.
        _harvester.ExecuteHarvests();
    }

    private void FindReceivers(HarvesterDef harvesterDef)
    {
        // A receiver's team has to be in both masks: the expanded team of the spell and the teams
        // the harvest allows.
        var teams = CombatMaths.ExpandToTrueTeam(_magicInstance.Team) & harvesterDef.ReceiverTeamMask;
        foreach (var candidate in _magicInstance.LevelScene.Registry.AllCharacters)
        {
            if (
                candidate.IsActiveAndNotDead()
                && candidate != _magicInstance.Source
                && CombatMaths.IsTeamInMask(candidate.Team, teams)
                && Harvester.CanReceive(candidate, harvesterDef)
            )
                _findReceiversList.Add(candidate);
        }
    }

    /// <summary>
    /// A harvest target that is null or gone falls through to the invalid id, as does a definition
    /// without projectiles.
    /// </summary>
    private SyncedObjectId GetProjectileSource(CharacterGo? harvestTarget) =>
        _def.ProjectileSource switch
        {
            ProjectileSourceType.FromSourceSpell => _magicInstance.SyncedObjectId,
            ProjectileSourceType.FromHarvestTarget when Exists(harvestTarget) => harvestTarget.SyncedObjectId,
            _ => SyncedObjectId.Invalid,
        };

    /// <summary>
    /// A projectile from the spell starts at an offset turned to the spell's direction and has no
    /// character. Otherwise the id is resolved again, and if its character is gone, the spell's
    /// position stands in.
    /// </summary>
    private (CharacterGo? Character, Vec2 Position) GetProjectileStartPosition(SyncedObjectId sourceGo)
    {
        if (_def.ProjectileSource == ProjectileSourceType.FromSourceSpell)
            return (
                null,
                _magicInstance.Position
                    + MathTools.Rotate2D(_def.GetSpellProjectileSourceOffset(), MathTools.AngleTowardsX(_magicInstance.Direction))
            );
        var source = _magicInstance.FindSyncedObjectWithId<CharacterGo>(sourceGo);
        return Exists(source) ? (source, source.Position) : (null, _magicInstance.Position);
    }
}
