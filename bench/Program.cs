using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

if (args is [Brightoak.Bench.ServerLoad.Command])
{
    await Brightoak.Bench.ServerLoad.Run();
    return;
}

if (args is [Brightoak.Bench.Table.Command, var section])
{
    Brightoak.Bench.Table.Print(section);
    return;
}

// Measured in this process: a process of its own for each benchmark would build the whole game again.
var job = Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance);
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, DefaultConfig.Instance.AddJob(job));
