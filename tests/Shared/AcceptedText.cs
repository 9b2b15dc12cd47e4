using System.Runtime.CompilerServices;

/// <summary>Compares lines with a file beside the test. After a change that is meant, ACCEPT=1 writes the file anew.</summary>
public static class AcceptedText
{
    public static void Check(string file, IReadOnlyList<string> lines, [CallerFilePath] string test = "")
    {
        var path = Path.Combine(Path.GetDirectoryName(test)!, file);
        if (Environment.GetEnvironmentVariable("ACCEPT") == "1")
            File.WriteAllLines(path, lines);
        Assert.Equal(File.ReadAllLines(path), lines);
    }
}
