using System.Collections;
using System.Globalization;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto;
using Proto.Player;
using Proto.Shop;
using Enum = System.Enum;
using QuestInfo = Proto.Player.Inventory.Types.QuestInfo;
using Timestamp = Google.Protobuf.WellKnownTypes.Timestamp;

namespace Brightoak.Server.Tests;

/// <summary>Writes messages, and what has changed in them, in a few words. Unix times are written as seen from now.</summary>
/// <param name="withDetails">Whether to write <see cref="s_details"/>.</param>
internal sealed partial class MessageText(long now, bool withDetails = false)
{
    /// <summary>Larger numbers are Unix times.</summary>
    private const long LeastTime = 1_000_000_000;

    /// <summary>From this many characters on, each element that is new in a list stands by itself.</summary>
    private const int LongList = 200;

    public string Describe(IMessage message)
    {
        var parts = new List<string>();
        foreach (var field in FieldsOf(message).Where(field => !s_stock.Contains(field.Name)))
        {
            var value = field.Accessor.GetValue(message);
            if (s_plainParents.Contains(field.Name) && value is IMessage part)
                parts.Add(Describe(part));
            else if (Value(field, value) is { Length: > 0 } text)
                parts.Add(s_keys.Contains(field.Name) ? text : $"{NameOf(field)} {text}".Trim());
            else if (value is true)
                parts.Add(NameOf(field));
        }
        return string.Join(' ', parts.Where(part => part != ""));
    }

    public IEnumerable<string> Changes(IMessage before, IMessage after, string prefix = "")
    {
        // Quests that are dealt anew have the ids of the last ones.
        if (after is QuestInfo dealt && dealt.RefreshTime != ((QuestInfo)before).RefreshTime)
            before = new QuestInfo { Category = dealt.Category };
        foreach (var field in FieldsOf(after))
        {
            var (old, current) = (field.Accessor.GetValue(before), field.Accessor.GetValue(after));
            if (Equals(old, current) || field.IsMap)
                continue;
            foreach (var change in Changes(field, old, current, prefix))
                yield return change;
        }
    }

    private IEnumerable<FieldDescriptor> FieldsOf(IMessage message) =>
        message
            .Descriptor.Fields.InDeclarationOrder()
            .Where(field =>
                !s_noise.Contains(field.Name) && (withDetails || !s_details.Contains(field.Name)) && !IsNoiseIn(message, field.Name)
            );

    private static bool IsNoiseIn(IMessage message, string field) =>
        message switch
        {
            InboxItem => field is "id" or "type" or "icon",
            ShopProductV2 => field is "title",
            _ => false,
        };

    private static string NameOf(FieldDescriptor field) => s_names.GetValueOrDefault(field.Name) ?? field.Name.Replace('_', ' ');

    private static string Join(string prefix, string name) => name == "" ? prefix : $"{prefix}{name} ";

    private IEnumerable<string> Changes(FieldDescriptor field, object? old, object? current, string prefix)
    {
        var name = Join(prefix, NameOf(field));
        if (field is { IsRepeated: true, FieldType: FieldType.Message })
            return ListChanges(
                [.. ((IList)old!).Cast<IMessage>()],
                [.. ((IList)current!).Cast<IMessage>()],
                name,
                s_plainParents.Contains(field.Name) ? prefix : name,
                s_stock.Contains(field.Name) ? Title : Describe
            );
        if (field.IsRepeated)
            return [name + ValueListChanges(field, [.. ((IList)old!).Cast<object>()], [.. ((IList)current!).Cast<object>()])];
        if (field.FieldType == FieldType.Message)
            return (old, current) switch
            {
                (null, IMessage added) => Describe(added) is "" ? [] : [name + Describe(added)],
                (IMessage removed, null) => Describe(removed) is "" ? [] : [$"no {name.TrimEnd()}"],
                var (first, second) => Changes((IMessage)first!, (IMessage)second!, s_plainParents.Contains(field.Name) ? prefix : name),
            };
        return ValueChange(field, old!, current!) is "" ? [] : [name + ValueChange(field, old!, current!)];
    }

    private string ValueChange(FieldDescriptor field, object old, object current)
    {
        if (current is ulong bits)
            return BitChanges(field, (ulong)old, bits);
        if (s_masks.Contains(field.Name))
            return BitChanges(field, (ulong)(int)old, (ulong)(int)current);
        // What has just happened needs no time.
        if (current is long time && (time == now || (time < LeastTime && (long)old >= LeastTime)))
            return time == now ? "" : "none";
        if (current is int or uint or long or double && Number(current) < LeastTime)
            return s_scales.Contains(field.Name) ? $"{old} > {current}" : $"{Number(current) - Number(old):+0.##;-0.##}";
        if (current is bool isSo)
            return isSo ? "yes" : "no";
        var (from, to) = (Value(field, old), Value(field, current));
        return current is long || from == "" ? to
            : to != "" ? $"{from} > {to}"
            : current is Enum ? $"{from} > {current}"
            : $"{from} > none";
    }

    private static double Number(object value) => Convert.ToDouble(value, CultureInfo.InvariantCulture);

    private IEnumerable<string> ListChanges(
        List<IMessage> before,
        List<IMessage> after,
        string name,
        string prefix,
        Func<IMessage, string> describe
    )
    {
        var (old, current) = (ByKey(before), ByKey(after));
        var removed = string.Join(", ", old.Where(entry => !current.ContainsKey(entry.Key)).Select(entry => Title(entry.Value)));
        var added = current.Where(entry => !old.ContainsKey(entry.Key)).Select(entry => describe(entry.Value)).ToList();
        if (removed != "")
            yield return $"{name}-({removed})";
        if (added.Sum(text => text.Length) > LongList)
            foreach (var text in added)
                yield return $"{name}+({text})";
        else if (added.Exists(text => text != ""))
            yield return $"{name}+({string.Join(", ", added)})";
        foreach (var (key, element) in current)
        {
            if (!old.TryGetValue(key, out var earlier))
                continue;
            var title = Title(element) is "" ? key : Title(element);
            // A daily quest is called "daily_1".
            var isRepeat = prefix != "" && title.StartsWith(prefix.TrimEnd(), StringComparison.OrdinalIgnoreCase);
            foreach (var change in Changes(earlier, element, Join(isRepeat ? "" : prefix, title)))
                yield return change;
        }
    }

    /// <summary>Elements without a key go by their place.</summary>
    private static Dictionary<string, IMessage> ByKey(List<IMessage> elements)
    {
        var byKey = new Dictionary<string, IMessage>();
        foreach (var element in elements)
        {
            var key = string.Join(
                ' ',
                element
                    .Descriptor.Fields.InDeclarationOrder()
                    .Where(field => s_keys.Contains(field.Name) && !field.IsRepeated && field.FieldType != FieldType.Message)
                    .Select(field => field.Accessor.GetValue(element))
            );
            var name = key == "" ? "1" : key;
            for (var place = 2; !byKey.TryAdd(name, element); place++)
                name = $"{key} {place}".TrimStart();
        }
        return byKey;
    }

    private string Title(IMessage element) =>
        string.Join(
            ' ',
            FieldsOf(element)
                .Where(part => s_keys.Contains(part.Name) && !part.IsRepeated)
                .Select(part => Value(part, part.Accessor.GetValue(element)))
                .Where(value => value != "")
        );

    private string ValueListChanges(FieldDescriptor field, List<object> before, List<object> after)
    {
        var (removed, added) = (before.ToList(), new List<object>());
        foreach (var value in after)
            if (!removed.Remove(value))
                added.Add(value);
        var changes = removed.Select(value => $"-{Single(field, value)}").Concat(added.Select(value => $"+{Single(field, value)}"));
        return removed.Count + added.Count > 0 ? string.Join(' ', changes) : "in another order";
    }

    private static string BitChanges(FieldDescriptor field, ulong before, ulong after) =>
        string.Join(
            ' ',
            Enumerable
                .Range(0, 64)
                .Where(bit => ((before ^ after) >> bit & 1) != 0)
                .Select(bit => ((after >> bit & 1) != 0 ? "+" : "-") + BitName(field, bit))
        );

    private static string BitName(FieldDescriptor field, int bit) => field.Name.Contains("features") ? $"{(FeatureId)bit}" : $"{bit}";

    /// <summary>Empty for a default value.</summary>
    private string Value(FieldDescriptor field, object? value) =>
        field.IsMap ? ""
        : value is IList list ? Brackets(list.Cast<object>().Select(entry => Single(field, entry)).Where(text => text != "").ToList())
        : value is null or 0 or 0u or 0L or 0f or 0d or false or "" or QuestState.Active
        || (value is Enum id && Convert.ToInt64(id, CultureInfo.InvariantCulture) == 0)
            ? ""
        : Single(field, value);

    private static string Brackets(List<string> values) => values.Count == 0 ? "" : $"[{string.Join(", ", values)}]";

    private string Single(FieldDescriptor field, object value) =>
        value switch
        {
            Timestamp time => Span(time.Seconds - now),
            IMessage message when field.IsRepeated => Describe(message),
            IMessage message => Describe(message) is "" ? "" : $"({Describe(message)})",
            bool => "",
            EventCurrencyType => "event coins",
            uint or long when s_ids.Contains(field.Name) => value is 0u ? "nothing" : "one",
            ulong bits when field.FieldType == FieldType.UInt64 => string.Join(
                '+',
                Enumerable.Range(0, 64).Where(bit => (bits >> bit & 1) != 0).Select(bit => BitName(field, bit))
            ),
            long time when time >= LeastTime => Span(time - now),
            float number => number.ToString("0.##", CultureInfo.InvariantCulture),
            ByteString bytes => bytes.Length < 20 ? bytes.ToStringUtf8() : "",
            _ => $"{value}",
        };

    private static string Span(long seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Abs(seconds));
        string[] parts =
        [
            time.Days > 0 ? $"{time.Days}d" : "",
            time.Hours > 0 ? $"{time.Hours}h" : "",
            time.Minutes > 0 ? $"{time.Minutes}m" : "",
            time.Seconds > 0 ? $"{time.Seconds}s" : "",
        ];
        var text = string.Concat(parts);
        return seconds == 0 ? "now"
            : seconds > 0 ? $"in {text}"
            : $"{text} ago";
    }
}
