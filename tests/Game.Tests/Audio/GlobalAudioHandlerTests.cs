/*
 * Takes the GlobalAudioHandler through menus, battles, stories, muting and changes of speed, and
 * checks voices, loaded banks and posted events. The constructor waits until the first banks are
 * loaded, because the tests compare complete lists of banks. After each request Seconds lets fades
 * and unloading finish, and then Heard and LoadedBanks show the settled state. The last tests
 * cover the parsing of names, which needs no waiting.
 */
using static GlobalAudioHandler;

public sealed class GlobalAudioHandlerTests : AudioTest
{
    public GlobalAudioHandlerTests()
    {
        Director.InitAudio();
        Seconds(0.2f);
        Assert.True(Director.IsLoadingBanksDone());
    }

    [Fact]
    public void Music_starts_in_the_menu_and_in_each_battle_and_banks_are_free_afterwards()
    {
        // Repeating the whole round reveals banks that are not given back, as they would turn up
        // in the exact lists of a later round.
        for (var round = 0; round < 3; round++)
        {
            Director.EnterMenu(false);
            Seconds(2);
            Assert.Equal("air menu", Heard);
            Assert.Equal("Global Init Meta _Debug sb_mus_meta", LoadedBanks);

            // The second battle follows the first without the menu between.
            for (var battle = 0; battle < 2; battle++)
            {
                Director.SetTransitionState(true, isFullscreen: true, loadingscreen: true);
                Seconds(1);
                // One second outlasts the fade of 0.5, so music and ambience must both be gone
                // behind the loading screen.
                Assert.Equal("", Heard);
                Director.EnterGame();
                Director.SetMusicState(Music.st_mus_orcs, LevelType.st_leveltype_regular, false);
                // With "None" as environment, the music decides: the orc music leads to the dark
                // forest that is checked below.
                Director.SetEnvironment("None", Music.st_mus_orcs);
                // The name of the boss is taken from the path and lowered, which gives the bank
                // "sb_boss_ogre".
                Director.CheckEnemySoundbankFromSoundDefPath("Cha/play_char_boss_Ogre_roar");
                Seconds(2);
                Assert.Equal("air orcs", Heard);
                Assert.Equal("st_env_forest_dark", Audio("ST_Environment"));
                Assert.Equal("Game Global Init Meta _Debug sb_boss_ogre sb_mus_orcs", LoadedBanks);

                Director.SetTransitionState(false, cleanUp: true);
                Director.CloseIngameBanks();
            }
        }
    }

    [Fact]
    public void Music_that_is_asked_for_again_while_it_fades_keeps_its_bank()
    {
        Play(Music.st_mus_orcs);
        Seconds(1);
        Play(Music.st_mus_ice);
        // The orc music is wanted again before its fade is over. An unload prompted by the change
        // to ice must not take its bank away, while the ice bank has to go.
        Play(Music.st_mus_orcs);
        Seconds(3);
        Assert.Equal("orcs", Heard);
        Assert.Equal("Global Init Meta _Debug sb_mus_orcs", LoadedBanks);

        var songs = Count("play_mus_song");
        Play(Music.st_mus_orcs);
        Seconds(1);
        // Asking for the music that is already playing must not post the event again and so
        // restart the song.
        Assert.Equal(songs, Count("play_mus_song"));
    }

    [Fact]
    public void Both_groups_can_be_muted_and_heard_again()
    {
        MuteMusicAndSfx(true);
        Assert.Equal(("muted", "muted"), (Audio("MuteSFX"), Audio("MuteMusic")));
        Proto.SaveGame.Load().Options.MuteMusic = true;
        MuteMusicAndSfx(false);
        // Lifting the mute restores what the options say, so the music stays silent while the
        // sound effects return.
        Assert.Equal(("None", "muted"), (Audio("MuteSFX"), Audio("MuteMusic")));
        Proto.SaveGame.Load().Options.MuteMusic = false;
        // Only the named group is brought up to date. The changed music option takes effect when
        // the focus update reads both again.
        Director.UpdateMuteStates("MuteSFX");
        Assert.Equal("muted", Audio("MuteMusic"));
        Director.UpdateFocus(true);
        Assert.Equal("None", Audio("MuteMusic"));
    }

    [Fact]
    public void A_story_interrupts_the_music_and_gives_it_back()
    {
        Play(Music.st_mus_orcs);
        Seconds(1);
        Director.PlayStoryMusic("st_mus_story_prologue");
        Seconds(2);
        Assert.Equal("story", Heard);
        Director.ExitStoryMusic();
        Seconds(2);
        Assert.Equal("orcs", Heard);
        Assert.DoesNotContain("Story", LoadedBanks);

        // The next story asks for the bank before the last one has released it.
        Director.PlayStoryMusic("st_mus_story_prologue");
        Seconds(2);
        Director.ExitStoryMusic();
        Director.PlayStoryMusic("st_mus_story_epilogue");
        Seconds(2);
        Assert.Equal("story", Heard);
    }

    [Fact]
    public void Sounds_follow_the_speed_of_the_game()
    {
        // The counts add up over the steps: 1.5 is too slow for stretching, 3 turns it on, 2 keeps
        // it on, 1 turns it off and 0.5 changes nothing more.
        foreach (var (scale, enabled, disabled) in ((float, int, int)[])[(1.5f, 0, 0), (3, 1, 0), (2, 1, 0), (1, 1, 1), (0.5f, 1, 1)])
        {
            Clock.Scale = scale;
            Frames(2);
            Assert.Equal((enabled, disabled), (Count("util_timestretch_enable"), Count("util_timestretch_disable")));
            // Slow motion does not slow the sound: at a scale of 0.5 the audio scale remains 1.
            Assert.Equal(MathF.Max(scale, 1), GetAudioTimeScale());
        }
    }

    [Fact]
    public void The_splash_stinger_rings_into_the_first_menu_only()
    {
        Director.EnterSplashScreen();
        Director.EnterSplashScreen();
        Director.EnterMenu(false);
        Frames(2);
        // The second splash call posts no further stinger, and the first menu lets it ring out by
        // posting no stop event.
        Assert.Equal((1, 0), (Count("play_mus_stinger"), Count("stop_mus_stinger_all")));
        Director.EnterMenu(false);
        // The second menu does stop the stinger, but the song is already playing and is not posted
        // again.
        Assert.Equal((1, 1, 1), (Count("play_mus_stinger"), Count("stop_mus_stinger_all"), Count("play_mus_song")));
    }

    [Theory]
    [InlineData("st_mus_orcs:boss", true, Music.st_mus_orcs, LevelType.st_leveltype_boss)]
    [InlineData("ST_MUS_ICE", true, Music.st_mus_ice, LevelType.st_leveltype_regular)]
    [InlineData("st_mus_orcs:elite", false, Music.st_mus_orcs, LevelType.st_leveltype_regular)]
    [InlineData("8", false, Music.Undefined, LevelType.st_leveltype_regular)]
    [InlineData("", false, Music.Undefined, LevelType.st_leveltype_regular)]
    public void A_levels_music_is_read_from_its_text(string text, bool known, Music music, LevelType level)
    {
        // The text is a music name in any case, with an optional level type behind a colon. An
        // unknown type makes the result false but still gives the music that was read. "8" is
        // refused, although the enum parser of .NET would accept a number.
        Assert.Equal(known, TryParseMusicState(text, out var readMusic, out var readLevel));
        Assert.Equal((music, level), (readMusic, readLevel));
    }

    [Fact]
    public void Names_lead_to_banks()
    {
        // The default music uses the bank for generic battles, and names without the "st_mus_"
        // prefix, the empty one included, lead to "Meta".
        Assert.Equal(
            ["sb_mus_genericbattle", "sb_mus_orcs", "Meta", "Meta"],
            ((string[])["st_mus_default", "st_mus_orcs", "", "orcs"]).Select(GetBankNameForMusicState)
        );
        // The word behind "play_spell_" names the bank and later words are ignored. If it is
        // missing, the name ends in an underscore; a sound of the user interface has no bank and
        // gives null.
        Assert.Equal(
            ["sb_sfx_spell_fireball", "sb_sfx_spell_meteor", "sb_sfx_spell_", "sb_story_intro", null],
            ((string[])["play_spell_fireball_cast", "play_spell_meteor", "play_spell", "play_story_intro", "play_ui_back"]).Select(
                GetSoundbankName
            )
        );
        Assert.True(Director.CheckEnemySoundbankFromSoundDefPath("Cha/play_char_boss_Ogre"));
        // The path is recognised as that of a boss, but no battle was entered here and the bank is
        // not loaded.
        Assert.DoesNotContain("ogre", LoadedBanks);
        Assert.False(Director.PreLoadSoundbank("Unused"));
        Assert.True(Director.PreLoadSoundbank("play_spell_fireball_cast"));
        // This can be checked without letting a frame pass, since LoadedBanks also lists banks
        // that are still loading.
        Assert.Contains("sb_sfx_spell_fireball", LoadedBanks);
    }

    /// <summary>
    /// The engine's class needs its full name here, because this method hides it under the same
    /// short name.
    /// </summary>
    private static string Audio(string group) => Brightoak.Engine.Audio.GetState(group);

    private void Play(Music music) => Director.SetMusicState(music, LevelType.st_leveltype_regular, false);
}
