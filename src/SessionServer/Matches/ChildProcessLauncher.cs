using System.Diagnostics;
using Proto.Api;

namespace Brightoak.Server;

/// <summary>
/// Runs each battle in a process of its own, since the engine's scene, clock and random numbers are process-wide. The child
/// reads a start request from its input, and writes the response, later the results, and once more the results of those players who were
/// there at the end; each message has its length in front.
/// Empty results stand for a battle that is called off. Those of the players who had loaded it follow.
/// Cookies so never stand on a command line. The child ends when its input closes, so none outlives the server.
/// </summary>
public sealed class ChildProcessLauncher(string program, params string[] extraArguments) : IBattleLauncher
{
    public const string AddressOption = "--battle-server";
    public const string RecordingOption = "--record";

    /// <summary>A process that lasts longer hangs, and is ended.</summary>
    public static TimeSpan MaxLife { get; } = TimeSpan.FromMinutes(20);

    /// <summary>Raised with the id of each process that is started.</summary>
    public event Action<int>? Started;

    public async Task Run(BattleOrder order, Action<int> listening, Action<GameResults?> finished, CancellationToken stop)
    {
        using var child = Process.Start(
            new ProcessStartInfo(
                program,
                [
                    AddressOption,
                    order.Address.ToString(),
                    "--data",
                    order.DataFolder,
                    RecordingOption,
                    order.RecordingFile,
                    .. extraArguments,
                ]
            )
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!;
        Started?.Invoke(child.Id);
        using var life = CancellationTokenSource.CreateLinkedTokenSource(stop);
        life.CancelAfter(MaxLife);
        using var killer = life.Token.Register(child.Kill);
        try
        {
            await Task.Factory.StartNew(
                () => Converse(child, order, listening, finished),
                CancellationToken.None,
                TaskCreationOptions.LongRunning,
                TaskScheduler.Default
            );
        }
        catch
        {
            child.Kill();
            throw;
        }
        finally
        {
            await child.WaitForExitAsync(CancellationToken.None);
        }
    }

    private static void Converse(Process child, BattleOrder order, Action<int> listening, Action<GameResults?> finished)
    {
        new StartGameServerRequest { ServerArgs = order.Args }.WriteDelimitedTo(child.StandardInput.BaseStream);
        child.StandardInput.BaseStream.Flush();

        if (Read(child, StartGameServerResponse.Parser) is not { } response)
            return;
        if (response.Error != "")
            throw new InvalidOperationException("The battle server could not start: " + response.Error);
        listening(response.ServerPort);
        if (Read(child, GameResults.Parser) is not { } results)
            return;
        if (Read(child, GameResults.Parser) is { } witnessed)
            order.Witnessed?.Invoke([.. witnessed.PlayerResults.Select(static result => result.PlayerId)]);
        finished(results.CalculateSize() == 0 ? null : results);
    }

    /// <summary>Returns null once the child has gone.</summary>
    private static T? Read<T>(Process child, MessageParser<T> parser)
        where T : class, IMessage<T>
    {
        try
        {
            return parser.ParseDelimitedFrom(child.StandardOutput.BaseStream);
        }
        catch (InvalidProtocolBufferException) when (child.WaitForExit(TimeSpan.FromSeconds(1)))
        {
            return null;
        }
    }
}
