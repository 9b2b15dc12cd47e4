/*
 * Drives the audio wrapper through its public calls and checks what the sound engine then plays.
 * Each test posts events, ambiences, states or banks through Wrapper, lets time pass with Seconds
 * or Frames, and then reads Count, Heard, Audio or LoadedBanks. Wrapper is cast to its concrete
 * class where a test needs the object or the setting behind it.
 */
using AudioWrappers.Core;

public sealed class MiddlewareAudioWrapperTests : AudioTest
{
    [Fact]
    public void Delays_and_states_run_in_real_time()
    {
        // At double clock speed a 0.5 s delay counted in scaled time would be over after 0.25 s,
        // so the check at 0.4 s tells the two clocks apart.
        Clock.Scale = 2;
        Wrapper.PostEvent("play_now", 0f);
        Wrapper.PostEvent("play_later", 0.5f);
        Wrapper.SetState("Mood", "merry", 0.5f);
        Assert.Equal((1, 0), (Count("play_now"), Count("play_later")));
        Seconds(0.4f);
        Assert.Equal((0, "merry"), (Count("play_later"), Audio.GetState("Mood")));
        Seconds(0.2f);
        Assert.Equal((1, "None"), (Count("play_later"), Audio.GetState("Mood")));
    }

    [Fact]
    public void One_ambience_replaces_the_other_and_ends_the_sounds_around_it()
    {
        New("Caller").Add<GlobalAudioHandler>().Run(Wrapper.PlayAmbienceOneShot("play_owl", 0.2f, 0.2f, true));
        Wrapper.PlayAmbience("play_amb_day");
        // Asking again for the running ambience must not start a second copy, hence the count of 1
        // below.
        Wrapper.PlayAmbience("play_amb_day");
        Seconds(1);
        Assert.Equal(1, Count("play_amb_day"));
        // One owl each 0.2 s makes about five in a second; the range leaves room for one more or
        // less.
        Assert.InRange(Count("play_owl"), 4, 6);

        Wrapper.PlayAmbience("play_amb_night");
        Seconds(0.5f);
        // The count is taken after the change of ambience and must stand still for a further
        // second.
        var owls = Count("play_owl");
        Seconds(1);
        Assert.Equal(("air", owls), (Heard, Count("play_owl")));
    }

    [Fact]
    public void An_object_plays_just_the_named_events_or_not()
    {
        var target = New("Target");
        Wrapper.PostEvent("play_amb_a", target);
        Assert.True(Wrapper.IsEventPlayingOnSceneObject(["play_amb_a"], target));
        Assert.False(Wrapper.IsEventPlayingOnSceneObject(["play_amb_b"], target));
        // The list is matched instance by instance: two copies of one event no longer equal a list
        // that names it once.
        Wrapper.PostEvent("play_amb_a", target);
        Assert.False(Wrapper.IsEventPlayingOnSceneObject(["play_amb_a"], target));
        Wrapper.StopEvent("play_amb_a", target);
        Assert.True(Wrapper.IsEventPlayingOnSceneObject([], target));
    }

    [Fact]
    public void Only_banks_of_the_project_load_and_nothing_sounds_after_the_wrapper_is_gone()
    {
        Wrapper.LoadBank("Nowhere");
        Wrapper.LoadBank("Story");
        Frames(2);
        Assert.Equal((false, true), (Wrapper.IsBankLoaded("Nowhere"), Wrapper.IsBankLoaded("Story")));

        DestroyNow(((MiddlewareAudioWrapper)Wrapper).Object);
        Assert.Null(AudioWrapper.Instance);
        Wrapper.PostEvent("play_late");
        Wrapper.LoadBank("Game");
        Assert.Equal(0, Count("play_late"));
        Assert.DoesNotContain("Game", LoadedBanks);
    }

    [Fact]
    public void Ears_follow_the_camera_that_shows_the_world()
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Transform.Position = new Vec3(100, 50, -10);
        camera.Object.Add<AudioListener>();
        ((MiddlewareAudioWrapper)Wrapper).Is2DListener = true;
        Wrapper.RefreshAudioListener();
        Frames();
        Assert.Null(camera.Get<AudioListener>());
        Assert.Equal(new Vec3(100, 50, -25), Wrapper.GetActiveListener()!.Transform.Position);
    }

    [Fact]
    public void An_emitter_sounds_from_its_own_place_unless_it_is_given_another()
    {
        var place = New("Bell");
        // Kept inactive while its fields are set, so that the Enable trigger fires with all of
        // them in place.
        place.SetActive(false);
        var emitter = place.Add<MiddlewareSpotEmitter>();
        emitter.MiddlewareEvent = "play_amb_bell";
        emitter.OverrideSceneObject = true;
        emitter.Triggers = SoundTriggers.Enable;
        place.SetActive(true);
        Assert.True(Wrapper.IsEventPlayingOnSceneObject(["play_amb_bell"], place));

        emitter.EnableActionOnEvent = true;
        emitter.Triggers = SoundTriggers.Destroy;
        DestroyNow(emitter);
        Assert.False(Wrapper.IsEventPlayingOnSceneObject(["play_amb_bell"], place));
    }
}
