/// <summary>A place in a formation as the developer tools show it. The ordinal counts the places of its type from 1.</summary>
internal readonly record struct FormationSlot(Formations.SlotType Type, int Ordinal, Vec2 Offset)
{
    public Color Color =>
        Type switch
        {
            Formations.SlotType.Front => DebugTools.brightGreen,
            Formations.SlotType.Middle => DebugTools.neonYellow,
            Formations.SlotType.Back => DebugTools.desaturatedBrightRed,
            _ => throw new ArgumentOutOfRangeException(nameof(Type), Type, null),
        };

    public static List<FormationSlot> AllOf(Formations.PatternSetup pattern) =>
        [.. pattern.Offsets.SelectMany(static row => row.Value.Select((offset, index) => new FormationSlot(row.Key, index + 1, offset)))];
}
