using System.Text.RegularExpressions;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;

namespace Brightoak.Content.Tests;

/// <summary>The game's own sound project, with short stand-ins for the sounds themselves.</summary>
public sealed class SoundProjectTests : GameTest
{
    private readonly RecordingOutput _output = new();
    private readonly List<string> _warnings = [];
    private readonly GlobalAudioHandler _director;

    public SoundProjectTests()
    {
        EngineHost.Start(new SteppedClock(0.05f), new NoInput(), new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), _output);
        EngineLog.Received += (text, _, level) =>
        {
            if (level == LogLevel.Warning)
                _warnings.Add(text);
        };
        Catalogue.RegisterOnDemand = static key =>
        {
            Catalogue.Add(key, () => new SoundData(1000, 1, new short[300]) { Name = key });
            return true;
        };
        Audio.Open(SoundCatalogue.ReadProject());
        New("Wrapper").Add<MiddlewareAudioWrapper>();
        _director = New("Director").Add<GlobalAudioHandler>();
        _director.InitAudio();
        Frames(5);
    }

    private string Heard => string.Join(" ", _output.Voices.Select(static v => v.Sound).Order());

    [Fact]
    public void Each_music_state_has_a_bank_and_a_song_and_bosses_have_their_own()
    {
        var songs = new HashSet<string>();
        foreach (var music in Enum.GetValues<GlobalAudioHandler.Music>().Skip(1))
        {
            foreach (var level in Enum.GetValues<GlobalAudioHandler.LevelType>())
            {
                _director.CleanUpAudio(true);
                Frames(40);
                _director.SetMusicState(music, level, false);
                Frames(5);
                Assert.StartsWith("Music/", Heard);
                songs.Add(Heard);
            }
        }
        // The default is the usual battle's music; races, the arena, stories and the menu know no bosses.
        Assert.Equal(16 + 10, songs.Count);
        Assert.All(songs, static song => SoundCatalogue.ReadSong(song["Music/".Length..]));
        Assert.DoesNotContain(_warnings, static w => w.Contains("sound project"));
    }

    [Fact]
    public void All_sounds_of_the_definitions_are_heard()
    {
        Catalogue.RegisterOnDemand = null;
        SoundCatalogue.Register();
        var characters = DefinitionFiles.ReadCharacters().Select(static c => c.Def);
        var sounds = characters
            .SelectMany(static d => (SoundDef[])[d.AwakeSound, d.DeathSound, d.TakeDamageSound])
            .Concat(DefinitionFiles.ReadSpells().SelectMany(static s => (SoundDef[])[s.Def.CastSound, s.Def.HitSound]));
        var paths = sounds.Where(static s => s.IsSet && s.Path != "Unused").Select(static s => s.Path!).ToArray();
        Assert.NotEmpty(paths);
        foreach (var path in paths)
        {
            if (path.StartsWith("play_spell_"))
                Assert.Contains(Audio.Banks, b => b.Name == GlobalAudioHandler.GetSoundbankName(path));
            else
                Assert.Equal(Path.GetFileName(path), AudioEventHandler.ValidateAudioEventAssetPath(new SoundDef(path), false, "")!.Name);
        }
        Assert.Contains(Audio.Banks, static b => b.Name == "sb_boss_goblin");
    }

    /// <summary>A sound that a bank lacks would be late when it is needed, and a name that leads nowhere would never be heard.</summary>
    [Fact]
    public void Spells_find_all_their_recordings_in_their_bank_and_places_all_their_sounds()
    {
        var project = SoundCatalogue.ReadProject();
        var spells = project.Banks.Where(static b => b.Key.StartsWith("sb_sfx_spell_"));
        Assert.NotEmpty(spells);
        foreach (var (_, sounds) in spells)
        {
            foreach (var name in sounds.Select(static s => s["Sounds/".Length..].Split('~')[0]).Distinct())
                Assert.Empty(project.Events["play_spell_*"].Sounds.Select(s => s.Replace("*", name)).Except(sounds));
        }
        Assert.Empty(project.Events["play_amb_game"].Choices.Values.SelectMany(static c => c).Except(project.Around.Keys));
        Assert.Empty(project.Around.Values.SelectMany(static events => events).Except(project.Events.Keys));
    }

    /// <summary>What no map, menu or story asks for, nobody ever hears.</summary>
    [Fact]
    public void Every_song_and_every_ambience_is_played_somewhere()
    {
        var project = SoundCatalogue.ReadProject();
        var maps = LevelMaps.Ids.Select(static id => LevelMaps.Text(id));
        var stories = GuidanceTable.Stories().Select(static story => story.MusicId);
        var named = string.Join(' ', [.. maps, .. stories, nameof(GlobalAudioHandler.Music.st_mus_meta), "st_env_meta"]);
        foreach (var name in (string[])["play_mus_song", "play_amb_game"])
        {
            var choices = project.Events[name].Choices.Where(static c => !c.Key.EndsWith(":st_leveltype_boss"));
            var heard = choices.Where(c => Regex.IsMatch(named, $@"\b{c.Key}\b")).SelectMany(static c => c.Value);
            Assert.Empty(choices.SelectMany(static c => c.Value).Except(heard));
        }
    }

    [Fact]
    public void Muting_reaches_everything()
    {
        GlobalAudioHandler.MuteMusicAndSfx(true);
        Frames(10);
        _director.EnterMenu(false);
        foreach (var name in (string[])["ui_gen_button_back", "char_goblin_hit", "spell_fireball_cast", "ability_bow", "mus_stinger"])
            Audio.Post("play_" + name);
        Frames(2);
        Assert.Equal(7, _output.Voices.Count());
        Assert.All(_output.Voices, static v => Assert.Equal(0, v.Volume));
    }
}
