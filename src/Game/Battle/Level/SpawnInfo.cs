/// <summary>Tracks the characters of one wave, including what they summon and evolve into.</summary>
public sealed class SpawnInfo
{
    public readonly Dictionary<WaveChallengeLevelDef.SpawnDef, bool> spawnDone = [];

    /// <summary>The characters that evolve on death, and whether they have.</summary>
    public readonly Dictionary<CharacterGo, bool> evolutionsDone = [];
    public readonly List<CharacterGo> characters = [];
    public bool done;
    /// <summary>
    /// Grows with each character taken up and is not reduced here when one dies. A character of 100
    /// that evolves into two of 50 brings it to 200.
    /// </summary>
    public float hitpointsTotal;

    public void OnSpawn(CharacterGo character)
    {
        character.AssertIsServer();
        characters.Add(character);
        hitpointsTotal += character.MaxHitpoints;
        // TryAdd guards the subscription, so a character already listed is not hooked up to
        // OnEvolve again.
        if (character.EvolveOnDeathComponent is { } evolve && evolutionsDone.TryAdd(character, false))
            evolve.OnEvolve += OnEvolve;
        if (character.SummonComponent is { } summons)
            summons.OnSummon += Track;
    }

    private void OnEvolve(CharacterGo evolver, List<SyncedObjectId> evolvedTo)
    {
        evolutionsDone[evolver] = true;
        // Summons announces the forms of a summoned character to the summoner's SummonComponent,
        // so they are not taken up here as well.
        if (evolver.SpawnedBy != SyncedObjectId.Invalid)
            return;
        foreach (var id in evolvedTo)
            Track(evolver, id);
    }

    private void Track(CharacterGo parent, SyncedObjectId id)
    {
        // Ids that no longer lead to an existing character are passed over.
        if (parent.FindSyncedObjectWithId<CharacterGo>(id) is { } character && Exists(character))
            OnSpawn(character);
    }
}
