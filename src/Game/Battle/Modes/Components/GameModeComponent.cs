/*
 * Gives the parts of a game mode access to the mode and its level, empty hooks to override, and
 * helpers for sending tables. The stream holds bare values, so each Unpack method must read
 * exactly what its Pack partner wrote, in the same order.
 */
using Network;

/// <summary>A part of a game mode. The mode forwards to it the calls that it needs.</summary>
public abstract class GameModeComponent(GameModeBase gameMode)
{
    protected readonly GameModeBase _gameMode = gameMode;
    /// <summary>
    /// Read once at construction, so the mode must have its LevelGo before it creates components.
    /// </summary>
    protected readonly LevelGo _levelGo = gameMode.LevelGo;

    public virtual void OnGamePhaseChange(LevelPhase.Phase fromPhase, LevelPhase.Phase toPhase) { }

    public virtual void Update() { }

    public virtual void Tick() { }

    public virtual void PackSpawn(TypedBinaryWriter writer) { }

    public virtual void UnpackSpawn(TypedBinaryReader reader) { }

    public virtual void PackUpdate(TypedBinaryWriter writer) { }

    public virtual void UnpackUpdate(TypedBinaryReader reader) { }

    /// <summary>Writes a table behind a count byte. Entries beyond the 255 that a byte can count are left out.</summary>
    protected static void PackTable<TKey, TValue>(
        TypedBinaryWriter writer,
        OrderedDictionary<TKey, TValue> table,
        Action<TypedBinaryWriter, TKey, TValue> packEntry
    )
        where TKey : notnull
    {
        // The limit must come before the cast: 300 entries would wrap to a count of 44 while all
        // 300 were still written.
        var count = Math.Min(table.Count, byte.MaxValue);
        writer.WriteByte((byte)count, true);
        for (var i = 0; i < count; i++)
        {
            var (key, value) = table.GetAt(i);
            packEntry(writer, key, value);
        }
    }

    protected static void PackTeamCounts(TypedBinaryWriter writer, OrderedDictionary<CombatMaths.TeamId, int> counts) =>
        PackTable(
            writer,
            counts,
            static (w, team, count) =>
            {
                w.WriteUInt((uint)team);
                w.WriteUInt(count);
            }
        );

    protected static void UnpackTeamCounts(TypedBinaryReader reader, OrderedDictionary<CombatMaths.TeamId, int> counts)
    {
        // The message replaces the whole table, so teams missing from it disappear.
        counts.Clear();
        // C# evaluates the index before the assigned value, which matches the written order of
        // team, then count.
        for (var left = reader.ReadByte(); left > 0; left--)
            counts[(CombatMaths.TeamId)reader.ReadUInt()] = (int)reader.ReadUInt();
    }
}
