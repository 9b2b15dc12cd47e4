/// <summary>Replaces a dying character with its evolved forms, which are spawned inactive at its death and placed after a delay.</summary>
public sealed class EvolveComponment(CharacterGo character) : CharacterComponentBase(character)
{
    public delegate void EvolveEventDelegate(CharacterGo evolver, List<SyncedObjectId> evolvedTo);

    /// <summary>
    /// Null until Spawn has run; until then Tick advances the timer and does nothing else.
    /// </summary>
    private List<SyncedObjectId>? _evolvedToCharacterIds;
    private float _timer;
    private bool _evolved;

    public event EvolveEventDelegate? OnEvolve;

    /// <summary>
    /// Requires EvolveOnDeath to be set, so this component suits characters that can evolve.
    /// </summary>
    private EvolveDef Def => _character.Def.EvolveOnDeath!;

    public bool IsDone() => _evolved;

    public void Spawn()
    {
        _evolvedToCharacterIds = _character.ServerLevelScene.Summons.SummonCharacters(_character, Def);
        _timer = 0;
    }

    public void Tick()
    {
        _timer += Ticker.Dt.Fixed;
        // The delay must be exceeded, not just reached, and _evolved makes the placement happen
        // once.
        if (_evolved || _timer <= Def.Delay || _evolvedToCharacterIds is not { Count: > 0 } ids)
            return;
        for (var i = 0; i < ids.Count; i++)
        {
            var form = _character.FindSyncedObjectWithId<CharacterGo>(ids[i]);
            // A form that no longer exists leaves a gap in the row, as the others keep their
            // index. Its id is still passed to OnEvolve.
            if (!Exists(form))
                continue;
            // Each form is moved before it is activated, so it does not become active at its spawn
            // point.
            form.JumpToPosition(PlaceInRow(i, 2 * form.CollisionObject.Radius), false);
            form.ActivateDeactivatedTileActiveBooleanFlag();
            form.Activate("Evolved character activated");
        }
        _evolved = true;
        OnEvolve?.Invoke(_character, ids);
    }

    /// <summary>The forms line up side by side behind the dead character, but never beyond a wall.</summary>
    private Vec2 PlaceInRow(int index, float spacing)
    {
        var forward = _character.Forward;
        // Centres the row on the character: with 3 forms and a spacing of 2 the offsets are 2, 0
        // and -2, with 2 forms 1 and -1.
        var sideways = spacing * ((Def.SpawnCount - 1) / 2f - index);
        var slot = _character.Position - forward * Def.OffsetBackwards + MathTools.PerpCw(forward) * sideways;
        Vec2i cell = default;
        _character.LevelGo.PathFinder!.TraceLine(
            LevelGo.ToPathFinderTile(_character.Position),
            LevelGo.ToPathFinderTile(slot),
            true,
            ref cell,
            false
        );
        return LevelGo.FromPathFinderTile(cell);
    }
}
