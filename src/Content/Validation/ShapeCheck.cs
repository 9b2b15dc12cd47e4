/*
 * Collects a Problem for each expectation about the world's data that does not hold. Run goes
 * through the walked values, sets _path to each message in turn and hands that message to the
 * group checks; they share the small helpers below, which end in Expect. Expect reads _path, so it
 * must be set before a check runs. AbsentTables stands apart: WorldCheck calls it first and goes
 * no further if it finds something.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto.Config;

namespace Brightoak.Content.Validation;

/// <summary>The counts, orders and sub-messages that client and server read without checking.</summary>
internal sealed partial class ShapeCheck(WorldSnapshot world, List<FieldValue> values)
{
    private readonly List<Problem> _problems = [];

    /// <summary>The path of the message that is being checked.</summary>
    private string _path = "";

    private GameConfiguration Config => world.Config;

    public static IEnumerable<Problem> AbsentTables(GameConfiguration config) =>
        AbsentMessages(config)
            .Concat(AbsentMessages(config.DynamicMetaGameSetup).Select(name => "dynamic_meta_game_setup." + name))
            .Select(path => new Problem(path, "is absent"));

    public List<Problem> Run()
    {
        // Runs while _path is still empty, so what it passes to Expect is reported under the bare
        // field name.
        CheckWhatRuns();
        foreach (var value in values)
        {
            if (value.Value is not IMessage message)
                continue;
            _path = value.Path;
            CheckProgression(message);
            CheckRewards(message);
            CheckModes(message);
            CheckLiveData(message);
            CheckGuidance(message);
        }
        return _problems;
    }

    /// <summary>
    /// A list is never null, even when empty, so this finds singular sub-messages only. A null
    /// message yields nothing, so an absent parent is reported once and not again for each of its
    /// fields.
    /// </summary>
    private static IEnumerable<string> AbsentMessages(IMessage? message) =>
        from field in message?.Descriptor.Fields.InDeclarationOrder() ?? []
        where field.FieldType == FieldType.Message && field.GetOptions()?.Deprecated != true && field.Accessor.GetValue(message) is null
        select field.Name;

    /// <summary>
    /// Strictly: 1, 2, 2 fails. Empty and single-entry lists pass.
    /// </summary>
    private static bool Rises(IEnumerable<long> numbers) => numbers.Zip(numbers.Skip(1)).All(pair => pair.First < pair.Second);

    /// <summary>
    /// With first = 1, the numbers 1, 2, 3 pass, while 1, 3 fails because index 1 must hold 2.
    /// </summary>
    private static bool CountsFrom(long first, IEnumerable<long> numbers) =>
        numbers.Index().All(entry => entry.Item == first + entry.Index);

    private void Expect(bool holds, string field, string message)
    {
        if (!holds)
            _problems.Add(new(_path == "" ? field : $"{_path}.{field}", message));
    }

    private void Present(object? value, string field) => Expect(!FieldValue.IsUnset(value), field, "is absent or empty");

    private void Positive(double value, string field) => Expect(value > 0, field, "must be above 0");

    private void Count<T>(ICollection<T> list, int count, string field) =>
        Expect(list.Count == count, field, $"has {list.Count} entries instead of {count}");

    private void AtMost<T>(ICollection<T> list, int count, string field) =>
        Expect(list.Count <= count, field, $"has more than {count} entries");
}
