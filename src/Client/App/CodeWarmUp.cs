/*
 * Exercises code ahead of its first real use and throws the results away. Run calls Use for a list
 * of enums, then touches chest animations and a small skeleton, and last lets Prepare walk the
 * methods of this assembly. StartScene runs it on a pool thread while the title is shown, and
 * rehearses the menu only after it has completed.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Brightoak.UI;
using Google.Protobuf.Collections;
using Proto;

/// <summary>
/// Has the runtime load the code of all screens, and uses collections and queries of ids once, which it compiles for each kind of id. At
/// their first use both would lengthen the frame in which a screen opens. Has no effect, so it may run on any thread.
/// </summary>
internal static class CodeWarmUp
{
    public static void Run()
    {
        // The runtime compiles generic code separately for each value type, while reference types
        // share one version. So an enum that screens use as a key or list element needs its own
        // call here.
        Use<CharacterTypeId>();
        Use<SpellTypeId>();
        Use<GearPiece.Types.GearId>();
        Use<ElementalType>();
        Use<Rarity>();
        Use<HeroSkinId>();
        Use<PlayerIconId>();
        Use<ChestVisual>();
        Use<CombatMaths.AttackType>();
        Use<GameplayConfig.Types.GameModeType>();
        _ = ChestSkeleton.Animations().Sum(static animation => animation.Duration);
        _ = ChestVisual.SmallWoodenLog.GetOriginalEnumValueName();
        // Eight boxes named "0" to "7" go into one slot, and the slot definition names the first
        // of them, "0". The bone, slot and box names must agree.
        Attachment[] boxes = [.. Enumerable.Range(0, 8).Select(static index => new BoxAttachment("Slot", $"{index}"))];
        _ = new Skeleton("", [new BoneDef("Bone")], [new SlotDef("Slot", "Bone", boxes[0].Name)], boxes);
        Prepare(typeof(CodeWarmUp).Assembly);
    }

    /// <summary>Loads the methods that were compiled ahead of time.</summary>
    private static void Prepare(Assembly assembly)
    {
        // DeclaredOnly keeps inherited methods from coming up again for each subclass.
        const BindingFlags Declared =
            BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var type in assembly.GetTypes())
        {
            // An open generic type has no concrete code to prepare, and the runtime itself
            // supplies the methods of delegates.
            if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
                continue;
            // GetMethods leaves constructors out, so they are appended. MethodBase is the type
            // both kinds share.
            foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            {
                if (!method.IsAbstract && !method.ContainsGenericParameters)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }

    private static void Use<T>()
        where T : struct, Enum
    {
        // The default may equal the first defined value. An enum with 0, 1 and 2 gives [0, 0, 1]
        // here; the list below becomes [1, 0], and [1, 0, 0] after AddRange.
        T[] values = [default, .. Enum.GetValues<T>().Take(2)];
        List<T> list = [.. values.Concat(values).Distinct().OrderDescending()];
        list.AddRange(values.Skip(1).Take(1));
        list.ForEach(static _ => { });
        var names = list.Where(value => !values.AsSpan().IsEmpty && list.Contains(value)).Select(static value => $"{value}").ToList();
        // An enum without a member for 0 prints its default as "0", which Parse accepts as a
        // number, so the way back does not throw.
        var back = names.Select(static name => Enum.Parse<T>(name)).ToList();
        var nested = names.SelectMany(_ => values).ToList();

        Dictionary<T, object> objects = [];
        Dictionary<T, int> numbers = [];
        HashSet<T> set = [.. back, .. nested];
        // Only the dictionaries change inside the loop. Removing from the set itself would break
        // its enumeration.
        foreach (var value in set)
        {
            objects.TryAdd(value, names);
            numbers[value] = numbers.GetValueOrDefault(value) + Array.IndexOf(values, value);
            if (objects.GetValueOrDefault(value) is null || !Enum.IsDefined(value))
                objects.Remove(value);
        }

        RepeatedField<T> field = [.. values];
        // Overwrites the numbers from the loop above: for [0, 0, 1] the count is 3, so 0 gets 3
        // and 1 gets 5.
        foreach (var value in field)
            numbers[value] = field.IndexOf(value) + field.Count;
        var kept = field.Where(field.Contains).Take(2).ToList();
        field.Clear();
        kept.RemoveAll(numbers.ContainsKey);
        numbers.Clear();
    }
}
