/// <summary>
/// Posts events and sound definitions to the AudioEventHandler and counts what reaches the
/// recording output. AudioTest supplies the sound project and a clock with steps of 0.05 seconds,
/// so cooldowns, delays and timeouts can be worked out in frames. Where Clock.Scale is 2, Seconds
/// still counts unscaled time, and twice as much game time passes. Events come either from objects
/// made in the test or from entries under "AudioEvents/" in the Catalogue.
/// </summary>
public sealed class AudioEventHandlerTests : AudioTest
{
    private readonly AudioEventHandler _events;

    public AudioEventHandlerTests() => _events = AudioEventHandler.GetOrCreate();

    [Fact]
    public void There_is_one_handler_and_a_new_one_after_it_is_destroyed()
    {
        Assert.Equal("AudioEventHandler (SingletonAudioScript)", _events.Object.Name);
        Assert.Same(_events, AudioEventHandler.GetOrCreate());
        DestroyNow(_events.Object);
        Assert.Null(AudioEventHandler.Instance);
        // An object of this name is taken as the home of the next handler, in place of one made
        // for the purpose.
        var manager = New("AudioManager");
        Assert.Same(manager, AudioEventHandler.GetOrCreate().Object);
    }

    [Fact]
    public void A_cooldown_is_game_time_and_a_refused_sound_does_not_lengthen_it()
    {
        Clock.Scale = 2;
        Frames(2);
        var hit = new AudioEvent { Name = "play_hit", Cooldown = 1 };
        for (var i = 0; i < 40; i++)
        {
            _events.PostAudioEvent(hit, null);
            Frames();
        }
        // Forty frames are 2 seconds, or 4 seconds of game time, which leaves room for a sound at
        // about 0, 1, 2 and 3; rounding may cost one. A cooldown in real time would give only 2,
        // and one that refused sounds prolong would give 1.
        Assert.InRange(Count("play_hit"), 3, 4);
    }

    [Fact]
    public void Chance_lets_all_some_or_none_through()
    {
        // At 50 percent about 100 of the 200 posts are expected. The range of 70 to 130 is more
        // than four standard deviations wide on each side, so chance alone will hardly break the
        // test.
        foreach (var (percent, least, most) in ((int, int, int)[])[(100, 200, 200), (50, 70, 130), (0, 0, 0)])
        {
            var audioEvent = new AudioEvent { Name = "play_" + percent, Probability = percent };
            for (var i = 0; i < 200; i++)
                _events.PostAudioEvent(audioEvent, null);
            Assert.InRange(Count(audioEvent.Name), least, most);
        }
    }

    [Fact]
    public void A_definitions_delay_adds_to_the_events_each_time_anew()
    {
        Clock.Scale = 2;
        Frames(2);
        Catalogue.AddReady("AudioEvents/Abl/leap", new AudioEvent { Name = "play_leap", Delay = 0.4f });
        for (var time = 1; time <= 2; time++)
        {
            // The delays add up to 0.4 + 0.6 = 1 second of game time, or 0.5 real seconds: too
            // long for the first wait of 0.4, but over after 0.2 more. If the sum were written
            // back into the shared event, the second pass would need 0.8 real seconds and fail.
            _events.PostAudioEvent(new SoundDef("Abl/leap") { Delay = 0.6f }, "", null);
            Seconds(0.4f);
            Assert.Equal(time - 1, Count("play_leap"));
            Seconds(0.2f);
            Assert.Equal(time, Count("play_leap"));
        }
    }

    [Fact]
    public void Spells_wait_for_their_bank_but_not_for_ever()
    {
        _events.PostAudioEvent(new SoundDef("play_spell_fireball_cast"), "", null);
        _events.PostAudioEvent(new SoundDef("play_spell_unknown_cast"), "", null);
        // "Unused" and an empty definition stand for no sound, and posting them must not throw.
        _events.PostAudioEvent(new SoundDef("Unused"), "", null);
        _events.PostAudioEvent(default(SoundDef), "", null);
        Seconds(9.5f);
        // The project has a bank for the fireball spell but none for the unknown one, which is
        // still waiting after 9.5 seconds without a warning. The timeout has to fall within the
        // next second.
        Assert.Equal((1, 0), (Count("play_spell_fireball_cast"), Count("play_spell_unknown_cast")));
        Assert.DoesNotContain(Warnings, w => w.Contains("timeout"));
        Seconds(1);
        Assert.Single(Warnings, w => w.EndsWith("Audio event timeout, bank loading failed for event: play_spell_unknown_cast"));
    }

    [Fact]
    public void All_characters_of_a_size_share_their_sounds()
    {
        (CharacterDef.CharacterSize, CharacterGo.UiOwnerTypes, string)[] cases =
        [
            (CharacterDef.CharacterSize.Huge, CharacterGo.UiOwnerTypes.Normal, "Cha/Enm/Shared/play_char_enemy_shared_hit_sfx_large"),
            (CharacterDef.CharacterSize.Large, CharacterGo.UiOwnerTypes.Boss, "Cha/Enm/Shared/play_char_enemy_shared_hit_sfx_medium"),
            (CharacterDef.CharacterSize.Huge, CharacterGo.UiOwnerTypes.Hero, "Cha/Gen/play_char_player_shared_hit_sfx"),
        ];
        // Size chooses the suffix for enemies, where Huge gives "large" and Large gives "medium".
        // A hero gets the player sound, with no size in its name.
        foreach (var (size, owner, path) in cases)
        {
            Catalogue.AddReady("AudioEvents/" + path, new AudioEvent { Name = Path.GetFileName(path) });
            _events.PlayGenericCharacterSound(default, "hit", size, owner, null);
            Assert.Equal(1, Count(Path.GetFileName(path)));
        }
        // A definition with an event of its own is played as it is, and the shared sound is left
        // out.
        _events.PlayGenericCharacterSound(new SoundDef { audioEvent = new AudioEvent { Name = "play_own" } }, "hit", 0, 0, null);
        Assert.Equal(1, Count("play_own"));

        // No such event was added to the Catalogue, so the path that was tried shows up in the
        // warning; size 0 leads to "small".
        _events.PlayGenericCharacterSound(default, "death", 0, 0, null);
        Frames();
        Assert.Single(
            Warnings,
            w => w.Contains("Failed to load audio event: \\AudioEvents/Cha/Enm/Shared/play_char_enemy_shared_death_sfx_small")
        );
    }
}
