using Network;

/// <summary>The cheats that are on, the same for everybody. Exists only in battles among developers.</summary>
public sealed class CheatManagerGo : NetworkBehaviour, Ticker.ITickable
{
    [Flags]
    public enum StateCheats : uint
    {
        None = 0,
        FreeSpells = 1,
        FreeSpecialAbilities = 2,
        GodMode = 4,
        OneShotKills = 8,
        Crits100 = 16,
        Blind = 32,
    }

    private static StateCheats _staticCheats;

    private StateCheats _activeCheats;

    static CheatManagerGo() => EngineHost.OnReset(static () => _staticCheats = StateCheats.None);

    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public static bool GetCheat(StateCheats mask) => (_staticCheats & mask) == mask;

    /// <summary>Lasts until the next update from the server.</summary>
    public static void ClientSideToggleCheatRequest(StateCheats mask) => _staticCheats ^= mask;

    public bool AnyCheats() => _activeCheats != StateCheats.None;

    public void CheatForceError() { }

    public bool ShouldTick() => Exists(this) && Object.ActiveInHierarchy;

    public void Tick() { }

    public override void PackSpawn(TypedBinaryWriter w) { }

    public override void UnpackSpawn(TypedBinaryReader r) { }

    public override void PackUpdate(TypedBinaryWriter w) => w.WriteUInt((uint)_activeCheats);

    public override void UnpackUpdate(TypedBinaryReader r) => _staticCheats = _activeCheats = (StateCheats)r.ReadUInt();
}
