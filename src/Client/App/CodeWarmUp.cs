using Google.Protobuf.Collections;
using Proto;

/// <summary>
/// Uses collections and queries of ids once. The runtime compiles these for each kind of id at the first use, which would lengthen the
/// frame in which a screen opens. Has no effect, so it may run on any thread.
/// </summary>
internal static class CodeWarmUp
{
    public static void Run()
    {
        Use<CharacterTypeId>();
        Use<SpellTypeId>();
        Use<GearPiece.Types.GearId>();
        Use<ElementalType>();
        Use<Rarity>();
        Use<HeroSkinId>();
        Use<PlayerIconId>();
        Use<GameplayConfig.Types.GameModeType>();
    }

    private static void Use<T>()
        where T : struct, Enum
    {
        T[] values = [default, .. Enum.GetValues<T>().Take(2)];
        List<T> list = [.. values.Concat(values).Distinct().OrderDescending()];
        list.AddRange(values.Skip(1).Take(1));
        list.ForEach(static _ => { });
        var names = list.Where(value => !values.AsSpan().IsEmpty && list.Contains(value)).Select(static value => $"{value}").ToList();
        var back = names.Select(static name => Enum.Parse<T>(name)).ToList();
        var nested = names.SelectMany(_ => values).ToList();

        Dictionary<T, object> objects = [];
        Dictionary<T, int> numbers = [];
        HashSet<T> set = [.. back, .. nested];
        foreach (var value in set)
        {
            objects.TryAdd(value, names);
            numbers[value] = numbers.GetValueOrDefault(value) + Array.IndexOf(values, value);
            if (objects.GetValueOrDefault(value) is null || !Enum.IsDefined(value))
                objects.Remove(value);
        }

        RepeatedField<T> field = [.. values];
        foreach (var value in field)
            numbers[value] = field.IndexOf(value) + field.Count;
    }
}
