/// <summary>Delivers what a character's own powers harvest to its kind in its combat group. Server only.</summary>
public sealed class HarvestComponent : CharacterComponentBase
{
    private readonly Harvester _harvester;
    /// <summary>
    /// Scratch list reused between harvests; it must be empty when Harvest begins.
    /// </summary>
    private readonly List<CharacterGo> _findReceiversList = [];

    /// <summary>
    /// The two callbacks are methods of this object, so the harvester asks for the projectile's
    /// source and start when it needs them.
    /// </summary>
    public HarvestComponent(CharacterGo character)
        : base(character) =>
        _harvester = new Harvester(
            new Harvester.HarvesterConfig(
                GameplayLevel: character.Level,
                HarvesterCharacter: character,
                HarvesterSpell: null,
                LevelGo: character.LevelGo,
                UseProjectiles: true,
                ProjectileSourceFn: GetProjectileSource,
                ProjectileStartPosFn: GetProjectileStartPosition
            )
        );

    public void Harvest(PowerDef power, CharacterGo target, float damageAmount, Combat.PowerTags powerTags, uint powerClusterTicket)
    {
        _character.AssertIsServer();
        // For the Self receiver no search is made and the list is passed on empty.
        if (power.Harvest!.Receiver != HarvesterDef.ReceiverType.Self)
            FindReceiver(power.Harvest);
        var parcel = new Harvester.HarvestParcel(power, target, damageAmount, powerTags, powerClusterTicket);
        _harvester.ReadyHarvest(parcel, Harvester.FindClosest(_findReceiversList, _character.Position), _findReceiversList);
        // Cleared once the parcel is readied, so that receivers of this harvest do not carry over
        // into the next.
        _findReceiversList.Clear();
        _harvester.ExecuteHarvests();
    }

    private static SyncedObjectId GetProjectileSource(CharacterGo? harvestTarget) =>
        Exists(harvestTarget) ? harvestTarget.SyncedObjectId : SyncedObjectId.Invalid;

    private (CharacterGo? Character, Vec2 Position) GetProjectileStartPosition(SyncedObjectId sourceGo)
    {
        var source = _character.FindSyncedObjectWithId<CharacterGo>(sourceGo);
        // If the harvested character is gone by now, the projectile starts at the harvester
        // itself.
        var start = Exists(source) ? source : _character;
        return (start, start.Position);
    }

    /// <summary>
    /// Adds to the list without clearing it. A candidate must be alive, of the same team and combat
    /// group, able to receive this harvest and carry the harvester's traits; extra traits are not
    /// checked here. The harvester itself is not excluded and qualifies if it can receive.
    /// </summary>
    private void FindReceiver(HarvesterDef def)
    {
        foreach (var candidate in _character.LevelScene.Registry.AllCharacters)
        {
            if (
                candidate.IsActiveAndNotDead()
                && candidate.Team == _character.Team
                && Harvester.CanReceive(candidate, def)
                && candidate.Def.HasTraits(_character.Def.Traits)
                && candidate.CombatGroupName == _character.CombatGroupName
            )
                _findReceiversList.Add(candidate);
        }
    }
}
