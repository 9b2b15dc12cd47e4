using System.Runtime.InteropServices;
using Brightoak.Engine.Desktop;
using static SDL.SDL3;

/// <summary>Plays through SDL's disk driver and reads what the loudspeakers would have got.</summary>
public class SoundDeviceTests : EngineTest
{
    private const string Project = """
        {
          "Banks": { "Init": ["tone"] },
          "Buses": { "Sfx": { "States": { "MuteSFX": { "muted": 0 } } } },
          "Events": { "play_tone": { "Sounds": ["tone"], "Bus": "Sfx", "Loops": true, "Limit": 64 } }
        }
        """;

    [Theory]
    [InlineData(1, false, 0.45f, 0.55f)]
    [InlineData(1, true, 0, 0)]
    [InlineData(30, false, 0.8f, 0.99f)]
    public void Events_are_heard_unless_muted_and_never_clip(int voices, bool muted, float minPeak, float maxPeak)
    {
        var file = Path.Combine(App.DataFolder, "sound.raw");
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk");
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, file);
        using (var device = new SoundDevice())
        {
            Assert.True(device.IsReady);
            EngineHost.Start(new SteppedClock(), new NoInput(), new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), device);
            Catalogue.Add(
                "tone",
                () => new SoundData(22050, 1, [.. Enumerable.Range(0, 2205).Select(i => (short)(16384 * Math.Sin(i * Math.Tau / 49)))])
            );
            Audio.Open(SoundProject.Read(Project, "sounds"));
            if (muted)
                Audio.SetState("MuteSFX", "muted");
            Frames(40);
            for (var i = 0; i < voices; i++)
                Audio.Post("play_tone", New("source"));
            Frames(2);
            var length = new FileInfo(file).Length;
            Assert.True(SpinWait.SpinUntil(() => new FileInfo(file).Length > length + 65536, TimeSpan.FromSeconds(30)));
            EngineHost.Reset();
        }
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);

        var peak = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(file)).ToArray().Max(Math.Abs);
        Assert.InRange(peak, minPeak, maxPeak);
    }

    [Fact]
    public void Without_a_device_a_stopped_loop_leaves_the_memory()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "none");
        using var device = new SoundDevice();
        Assert.False(device.IsReady);
        var loop = PlayAndStop();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);

        GC.Collect();
        Assert.False(loop.IsAlive);

        WeakReference PlayAndStop()
        {
            var data = new SoundData(22050, 1, new short[100]);
            device.Stop(device.Start(data, looping: true, volume: 1, pitch: 1, pan: 0));
            return new(data);
        }
    }
}
