using System.Text;
using System.Text.Json;
using Google.Protobuf;

/// <summary>Reads authored JSON, in which comments and trailing commas are allowed.</summary>
public static class JsonTools
{
    private static readonly JsonParser s_protoParser = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));

    /// <summary>Skips keys it does not know. An error in the text is logged with the lines around it before it is thrown.</summary>
    public static T DeserializeWithErrorParsing<T>(string jsonText, string sourceName)
    {
        try
        {
            return Json.Read<T>(jsonText, sourceName, true);
        }
        catch (FormatException exception) when (exception.InnerException is JsonException error)
        {
            throw HandleJsonDeserializationException(sourceName, jsonText, error);
        }
    }

    public static T DeserializeProtoJson<T>(string protoJson)
        where T : IMessage, new() => s_protoParser.Parse<T>(StripTrailingCommas(StripComments(protoJson)));

    /// <summary>Logs where the text is wrong and returns the exception to throw.</summary>
    public static Exception HandleJsonDeserializationException(string name, string source, JsonException error)
    {
        ParseJsonDeserializationException(source, error, out var line, out var surroundings);
        EngineLog.Write(LogLevel.Log, $"Error in json\n'{name}':{line}\n{error.Message}\nSurrounding lines:\n{surroundings}");
        return new Exception($"Error in json '{name}' around line {line}", error);
    }

    /// <summary>Finds the line of the error, counted from 1, and up to two lines before and after it.</summary>
    public static void ParseJsonDeserializationException(string source, JsonException error, out int lineNumber, out string surroundingText)
    {
        // The reader counts lines from 0.
        lineNumber = (int)(error.LineNumber ?? 0) + 1;
        var lines = source.Split('\n');
        var text = new StringBuilder();
        for (var i = Math.Max(1, lineNumber - 2); i <= Math.Min(lines.Length, lineNumber + 2); i++)
            text.Append(lines[i - 1]).Append('\n');
        surroundingText = text.ToString();
    }

    /// <summary>Removes "//" and "/* */" comments outside of strings; the line feed behind a line comment stays.</summary>
    public static string StripComments(string jsonText)
    {
        var output = new StringBuilder(jsonText.Length);
        for (var i = 0; i < jsonText.Length; )
        {
            if (jsonText[i] == '"')
            {
                i = CopyString(jsonText, i, output);
                continue;
            }
            if (jsonText[i] != '/')
            {
                output.Append(jsonText[i++]);
                continue;
            }
            if (i + 1 == jsonText.Length)
                break;
            switch (jsonText[i + 1])
            {
                case '/':
                    i = EndOf(jsonText.IndexOf('\n', i), 0);
                    break;
                case '*':
                    i = EndOf(jsonText.IndexOf("*/", i + 2, StringComparison.Ordinal), 2);
                    break;
                default:
                    output.Append(jsonText, i, 2);
                    i += 2;
                    break;
            }
        }
        return output.ToString();

        int EndOf(int found, int length) => found < 0 ? jsonText.Length : found + length;
    }

    /// <summary>
    /// Removes commas that only white space separates from a closing bracket or the end. It skips strings, but not comments.
    /// </summary>
    public static string StripTrailingCommas(string source)
    {
        var output = new StringBuilder(source.Length);
        for (var i = 0; i < source.Length; )
        {
            if (source[i] == '"')
            {
                i = CopyString(source, i, output);
                continue;
            }
            if (source[i] != ',' || !IsTrailing(source, i))
                output.Append(source[i]);
            i++;
        }
        return output.ToString();
    }

    private static bool IsTrailing(string source, int comma)
    {
        var next = source.AsSpan(comma + 1).TrimStart(" \t\n\r");
        return next.IsEmpty || next[0] is '}' or ']';
    }

    /// <summary>Copies the string that begins at the index and returns the index after it.</summary>
    private static int CopyString(string text, int start, StringBuilder output)
    {
        var end = start + 1;
        while (end < text.Length && text[end] != '"')
            end += text[end] == '\\' ? 2 : 1;
        end = Math.Min(end + 1, text.Length);
        output.Append(text, start, end - start);
        return end;
    }
}
