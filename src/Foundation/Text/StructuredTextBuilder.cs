/*
 * Scans the input once, copying plain text to the output and collecting what stands between braces
 * in a second buffer. Each closing brace hands the collected name to the suppliers, which append
 * straight to the output. They draw arguments from one list shared by the whole call, so a tag
 * that consumes one shifts what later tags receive.
 */
using System.Text;

/// <summary>Expands the tags between curly braces in a text.</summary>
public static class StructuredTextBuilder
{
    private enum ParserState
    {
        Beginning = 0,
        Text = 1,
        Tag = 2,
    }

    /// <summary>Asks the suppliers in their order for each tag. An unknown tag is logged and stays as it is.</summary>
    public static string Build(string input, IEnumerable<object?> argInput, IReadOnlyList<IStructuredTextSupplier> contexts)
    {
        var args = argInput.ToList();
        var consumed = 0;
        var output = new StringBuilder(input.Length);
        var tag = new StringBuilder(32);
        var state = ParserState.Beginning;
        foreach (var c in input)
        {
            if (state != ParserState.Tag)
            {
                if (c == '{')
                {
                    state = ParserState.Tag;
                    _ = tag.Clear();
                }
                else
                    output.Append(c);
            }
            else if (c == '}')
            {
                Expand(tag.ToString());
                state = ParserState.Text;
            }
            else
            {
                tag.Append(c);
            }
        }
        // A tag still open at the end is dropped: "a{b" gives "a".
        return output.ToString();

        object? Consume() => consumed < args.Count ? args[consumed++] : null;

        void Expand(string name)
        {
            foreach (var context in contexts)
            {
                // What a supplier appended or consumed before returning false is not undone for
                // the next one.
                if (context.InterpretTag(output, name, args.Count - consumed, Consume))
                    return;
            }
            EngineLog.Write(LogLevel.Log, $"Unhandled structured text tag {name} in string {input}");
            output.Append('{').Append(name).Append('}');
        }
    }
}
