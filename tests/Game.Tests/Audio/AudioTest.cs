/*
 * Sets up the engine with sound for the audio tests, without input, graphics or real playback. The
 * constructor starts the host with a recording output, registers the sounds, opens the project and
 * then creates the wrapper and the director. Derived tests act on these and read the outcome from
 * Heard, LoadedBanks, Count and Warnings.
 */
using AudioWrappers.Core;

/// <summary>A client with audio: a small sound project, its director and a recording output.</summary>
public abstract class AudioTest : GameTest
{
    /// <summary>
    /// Names with a star take in events that are not listed themselves, so tests can post a made-up
    /// "play_" name and count it. Each music choice names a sound that is listed in a bank of its
    /// own, which ties what is heard to what is loaded.
    /// </summary>
    private const string Project = """
        {
          "Parameters": { "TimeScale": {}, "MusicIntensity": {} },
          "Events": {
            "play_mus_song": {
              "Group": "ST_Music", "Loops": true, "Limit": 1, "Fade": 0.5,
              "Choices": { "st_mus_meta": ["menu"], "st_mus_orcs": ["orcs"], "st_mus_ice": ["ice"] }
            },
            "play_mus_song_story": { "Sounds": ["story"], "Loops": true },
            "play_mus_stinger": { "Sounds": ["stinger"] },
            "stop_mus_song_all": { "Stops": ["play_mus_song*"], "Fade": 0.5 },
            "stop_mus_song_core": { "Stops": ["play_mus_song"], "Fade": 0.5 },
            "stop_mus_song_story": { "Stops": ["play_mus_song_story"], "Fade": 0.5 },
            "stop_amb_all": { "Stops": ["play_amb_*"] },
            "play_amb_*": { "Sounds": ["air"], "Loops": true },
            "play_*": { "Sounds": ["short"] },
            "stop_*": {},
            "util_*": {}
          },
          "Banks": {
            "Global": [], "Meta": [], "_Debug": [], "Game": [], "Story": ["story"],
            "sb_mus_meta": ["menu"], "sb_mus_orcs": ["orcs"], "sb_mus_ice": ["ice"],
            "sb_sfx_spell_fireball": ["short"], "sb_boss_ogre": ["short"]
          }
        }
        """;

    protected readonly RecordingOutput Output = new();
    protected readonly List<string> Warnings = [];

    protected AudioTest()
    {
        EngineHost.Start(new SteppedClock(0.05f), new NoInput(), new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), Output);
        EngineLog.Received += (text, _, level) =>
        {
            if (level == LogLevel.Warning)
                Warnings.Add(text);
        };
        foreach (var name in (string[])["menu", "orcs", "ice", "story", "stinger", "air", "short"])
            Catalogue.Add(name, () => new SoundData(1000, 1, new short[500]));
        Audio.Open(SoundProject.Read(Project, "test"));
        Wrapper = New("Wrapper").Add<MiddlewareAudioWrapper>();
        Director = New("Director").Add<GlobalAudioHandler>();
        Frames(2);
        // Fresh options keep mute settings of an earlier test out of this one.
        Proto.SaveGame.Load().Options = new Proto.Options();
    }

    protected IAudioWrapper Wrapper { get; }
    protected GlobalAudioHandler Director { get; }

    /// <summary>
    /// Sorted, so that the order in which voices started does not matter; the text is empty in
    /// silence.
    /// </summary>
    protected string Heard => string.Join(" ", Output.Voices.Select(static v => v.Sound).Order());
    /// <summary>
    /// Banks that are still loading are included, as anything not unloaded counts. Ordinal order
    /// puts capitals first, then "_Debug", then the "sb_" names.
    /// </summary>
    protected string LoadedBanks =>
        string.Join(
            " ",
            Audio.Banks.Where(static b => b.State != BankState.Unloaded).Select(static b => b.Name).Order(StringComparer.Ordinal)
        );

    protected int Count(string eventName) => Output.Posts.Count(p => p == eventName);

    /// <summary>
    /// Rounding matters because the float division may end just below a whole number, and the cast
    /// alone would then lose a frame.
    /// </summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds / 0.05f));
}
