using Brightoak.Content;
using Brightoak.Engine;

// Runs during the build: generates what the game shows in its first minutes.
App.CacheFolder = args[0];
Log.InitLogger();
try
{
    PreparedFile.Write(args[1]);
    return 0;
}
catch (Exception exception) when (FaultsOf(exception) is { Length: > 0 } faults)
{
    // The build lists lines of this form among its errors.
    foreach (var fault in faults)
        Console.Error.WriteLine($"src/Content : error CONTENT : {fault}");
    return 1;
}

// What is wrong in authored files. Each message begins with the file. Several threads may meet the same fault.
static string[] FaultsOf(Exception exception) =>
    exception switch
    {
        AggregateException several => [.. several.InnerExceptions.SelectMany(FaultsOf).Distinct()],
        FormatException => exception.Message.Split('\n'),
        { InnerException: { } inner } => FaultsOf(inner),
        _ => [],
    };
