/*
 * Collects lines of text per module in a tree and prints them as nested, indented blocks. Callers
 * fill LogEntry objects and add the top ones with AddEntry; ToString then walks the tree, each
 * level passing a deeper nest level to its children.
 */
using System.Text;

namespace Bots;

/// <summary>A snapshot of a picker and its modules, as indented text.</summary>
public sealed class ActionPickerLog(int cycleNum)
{
    public const int IndentsPerNestLevel = 4;

    public sealed class LogEntry(object identifier, bool isDummy)
    {
        private readonly List<string> _logs = [];
        private readonly List<LogEntry> _subEntries = [];

        /// <summary>
        /// A dummy entry drops its lines, so callers can log without checking for one.
        /// </summary>
        public void AddLog(string line)
        {
            if (!isDummy)
                _logs.Add(line);
        }

        public LogEntry CreateSubEntry(object subIdentifier)
        {
            // Sub-entries of a dummy do collect lines, but never show up through it, since its
            // PrintLogs returns before reaching them.
            var entry = new LogEntry(subIdentifier, isDummy: false);
            _subEntries.Add(entry);
            return entry;
        }

        public void PrintLogs(StringBuilder builder, int nestLevel)
        {
            if (isDummy)
                return;
            var indentation = GetIndentationString(nestLevel);
            builder.Append($"\n{indentation}Module: '{GetIdentifierString(identifier)}'");
            // Short entries stay on one line: a single log "ready" prints as [ ready ] and no log
            // at all as [].
            if (_logs.Count <= 1 && _subEntries.Count == 0)
            {
                builder.Append(_logs is [var only] ? $" [ {only} ]" : " []");
                return;
            }
            builder.Append(" [");
            foreach (var line in _logs)
                builder.Append($"\n{GetIndentationString(nestLevel + 1)}{line}");
            foreach (var entry in _subEntries)
                entry.PrintLogs(builder, nestLevel + 1);
            builder.Append($"\n{indentation}]");
        }
    }

    private readonly List<LogEntry> _entries = [];

    /// <summary>
    /// A module gives its Id; anything else, or a module whose Id is null, falls back to ToString
    /// and then to "NoId".
    /// </summary>
    public static string GetIdentifierString(object? identifier) =>
        (identifier as ActionPickerModuleBase)?.Id ?? identifier?.ToString() ?? "NoId";

    /// <summary>
    /// Level 2 gives eight spaces.
    /// </summary>
    public static string GetIndentationString(int nestLevel) => new(' ', IndentsPerNestLevel * nestLevel);

    public void AddEntry(LogEntry entry) => _entries.Add(entry);

    public override string ToString()
    {
        var builder = new StringBuilder($"Bot AI Snapshot, Cycle {cycleNum}:");
        foreach (var entry in _entries)
            entry.PrintLogs(builder, 0);
        return builder.Append("\n----").ToString();
    }
}
