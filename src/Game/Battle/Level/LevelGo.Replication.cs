/*
 * Packs the level for the network, whole at spawn and in small updates afterwards. Each Unpack
 * method reads in the exact order its Pack partner writes, so a new field must go into both at the
 * same place.
 */
using Network;

/// <summary>The level's replicated state. A client builds its whole level while it reads the spawn state.</summary>
public sealed partial class LevelGo
{
    public override void PackSpawn(TypedBinaryWriter w)
    {
        w.WriteBool(_asyncInitDone);
        w.WriteUInt((uint)Map.renderSize.y);
        GameMode.PackSpawn(w);
        w.WriteInt(_vfxWithTagState.Count);
        foreach (var (tag, started) in _vfxWithTagState)
        {
            w.WriteString(tag);
            w.WriteBool(started);
        }
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        var scene = (IClientLevelScene)LevelScene;
        // Only ever raises the flag: a false in the spawn state can't undo a true that came
        // earlier.
        _clientReceivedServerCreateAll |= r.ReadBool();
        var mirrorHeight = (int)r.ReadUInt();
        var loader = scene.TakeOwnershipOfLevelLoader();
        // This creates Map and GameMode, so it must come before GameMode.UnpackSpawn and before
        // the tagged effects are looked up.
        SetLoadedLevel(loader);
        loader.Release("CLIENT");
        GameMode.UnpackSpawn(r);
        for (var left = r.ReadCount(); left > 0; left--)
            SetStateOfVfxWithTag(r.ReadString(), r.ReadBool());
        if (GameMode.GetMirrorWorld(GameMode.GetTeamIdForClientId(scene.LocalPlayerClientId)))
            scene.MirrorWorld(mirrorHeight);
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        Projectiles.PackUpdate(w);
        GameMode.PackUpdate(w);
        w.WriteBool(CombatStateFromLevelTrigger);
        w.WriteInt(CurrentEncounterIndex);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        Projectiles.UnpackUpdate(r);
        GameMode.UnpackUpdate(r);
        CombatStateFromLevelTrigger = r.ReadBool();
        var encounter = r.ReadInt();
        // The index only moves forward. When the UI answers false it stays, so the next update
        // tries again; without a UI the null counts as consent.
        if (encounter > CurrentEncounterIndex && ClientLevelScene?.LevelUi?.EncounterUi().AdvanceToNextEncounterDot(encounter) != false)
            CurrentEncounterIndex = encounter;
    }

    /// <summary>Starts or stops the map's effects with a tag. The server remembers the state for clients that join later.</summary>
    public void SetStateOfVfxWithTag(string tag, bool shouldStart)
    {
        // Stored on either side before anything is played, so the last state of a tag is kept even
        // where no scene shows it.
        _vfxWithTagState[tag] = shouldStart;
        if (IsServer)
        {
            // The command carries the state before the tag, the reverse of the order in PackSpawn.
            BuildCommand(CmdStartStopEffectsWithTag).WriteBool(shouldStart).WriteString(tag).Send();
            return;
        }
        if (ClientLevelScene is null)
            return;
        var effects = Map.taggedEffects.FindAll(effect => effect.Tag == tag);
        if (effects.Count == 0)
            Log.Level.Error($"StartEffect: no effects with tag \"{tag}\"");
        foreach (var effect in effects)
        {
            var vfx = effect.Effect?.Get<Effects.RootVfx>();
            if (shouldStart)
                vfx?.Play();
            else
                vfx?.RunToEnd();
        }
    }
}
