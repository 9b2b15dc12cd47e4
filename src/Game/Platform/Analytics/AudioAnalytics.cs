/*
 * Samples the mute settings and the device's volume on a throttled update, and adds up how long
 * each audio state lasts. OnUpdate first samples, then sits out a warm-up, then measures, and
 * flushes when the timer runs out or the game context has changed. The context is static, so any
 * code can announce a change, while the sums belong to the component. A successful flush clears
 * the sums and makes the new context the one to report next.
 */
using System.Globalization;

/// <summary>Measures how long sound and music are on, and reports it now and then as an "audio_session" event.</summary>
public sealed class AudioAnalytics : Component
{
    private const string DefaultContext = "metagame";
    /// <summary>
    /// A sample is due 0.0625 s after the last, but a tick takes at least 0.1 s. The tick after a
    /// sample only runs the countdown below zero, so sampling happens on every second tick, at
    /// least 0.2 s apart.
    /// </summary>
    private const float TickSeconds = 0.1f,
        SampleSeconds = 0.0625f,
        FlushSeconds = 600;
    private const int SamplesPerDeviceStatus = 160;

    private static float m_soft_volume_percentage_sfx,
        m_soft_volume_percentage_music;
    private static string m_game_context = DefaultContext,
        m_previous_game_context = DefaultContext;

    private bool m_hardware_muted,
        m_headphones_on;
    private int m_media_volume = 100;
    /// <summary>
    /// Nothing is measured for the first 10 s. The flush timer starts after that, so without a
    /// context change the first report is due about 60 s after the start and later ones every 600
    /// s.
    /// </summary>
    private float m_warmup_timer = 10,
        m_flush_timer = 50;
    /// <summary>
    /// Kept as a double so that small differences stay exact when the clock's value is large.
    /// </summary>
    private double m_update_time;
    private float m_seconds_to_next_audio_sample;
    private float m_avg_count,
        m_avg_sfx_volume_sum,
        m_avg_music_volume_sum,
        m_avg_device_media_volume_sum;
    private float m_session_time,
        m_audio_measured_time,
        m_audio_active_time;
    private float m_muted_hardware_time,
        m_muted_sfx_time,
        m_muted_music_time,
        m_headphones_time;
    private int m_device_status_update_cycle;

    static AudioAnalytics() =>
        EngineHost.OnReset(static () =>
        {
            m_soft_volume_percentage_sfx = m_soft_volume_percentage_music = 0;
            m_game_context = m_previous_game_context = DefaultContext;
        });

    /// <summary>Reads the device's audio state. A desktop has no portable way to ask, so it counts as audible.</summary>
    public Func<(int Volume, bool Headphones)> ReadDevice { get; set; } = static () => (100, false);

    /// <summary>Makes the next tick report what was measured in the old context.</summary>
    public static void AnnounceGameContextChange(string newContext)
    {
        if (newContext == m_game_context)
            return;
        // The old context is kept because the sums gathered so far belong to it; the difference
        // between the two fields is the signal to flush.
        m_previous_game_context = m_game_context;
        m_game_context = newContext;
    }

    /// <summary>
    /// Leaves m_session_time alone, so session_time keeps growing from report to report while the
    /// other figures start again.
    /// </summary>
    public void ResetSessionData()
    {
        m_avg_count = m_avg_sfx_volume_sum = m_avg_music_volume_sum = m_avg_device_media_volume_sum = 0;
        m_audio_measured_time = m_audio_active_time = m_muted_hardware_time = m_muted_sfx_time = m_muted_music_time = m_headphones_time = 0;
    }

    public void Flush()
    {
        // Without a sample the averages would divide by zero. An early return keeps the sums and
        // leaves the contexts different, so a context change is tried again on the next tick.
        if (m_avg_count <= 0 || !Init.IsItSasfe)
            return;
        Init.Analytics.SendGameEvent(
            "audio_session",
            new()
            {
                ["avg_sfx_volume"] = Whole(m_avg_sfx_volume_sum / m_avg_count),
                ["avg_music_volume"] = Whole(m_avg_music_volume_sum / m_avg_count),
                ["avg_device_media_volume"] = Whole(m_avg_device_media_volume_sum / m_avg_count),
                ["session_time"] = Whole(m_session_time),
                ["audio_measured_time"] = Whole(m_audio_measured_time),
                ["audio_active_time"] = Whole(m_audio_active_time),
                ["muted_hardware_time"] = Whole(m_muted_hardware_time),
                ["muted_sfx_time"] = Whole(m_muted_sfx_time),
                ["muted_music_time"] = Whole(m_muted_music_time),
                ["headphones_time"] = Whole(m_headphones_time),
                ["game_context"] = m_previous_game_context,
            }
        );
        ResetSessionData();
        m_previous_game_context = m_game_context;
    }

    /// <summary>
    /// Without this the first delta would span all the time the clock had already counted.
    /// </summary>
    protected override void OnStart() => m_update_time = Clock.RealTime;

    protected override void OnUpdate()
    {
        var now = Clock.RealTime;
        var delta = (float)(now - m_update_time);
        if (delta < TickSeconds)
            return;
        // Set only when a tick is taken, so the time of skipped frames adds up and is not lost.
        m_update_time = now;
        if (m_seconds_to_next_audio_sample > 0)
            m_seconds_to_next_audio_sample -= delta;
        else
            SampleVolumes();

        if (m_warmup_timer > 0)
        {
            m_warmup_timer -= delta;
            // Throws away the volume samples taken during the warm-up, so the averages cover the
            // same span as the times.
            if (m_warmup_timer <= 0)
                ResetSessionData();
            return;
        }

        Measure(delta);
        m_flush_timer -= delta;
        // A context change flushes at once, without waiting for the timer.
        if (m_flush_timer > 0 && m_previous_game_context == m_game_context)
            return;
        Flush();
        m_flush_timer = FlushSeconds;
    }

    private void SampleVolumes()
    {
        // The count starts at 0, so the first sample reads the device. It is then set to 160 and
        // passes 160 samples before the next read, which makes one read in 161.
        if (m_device_status_update_cycle-- < 1)
        {
            UpdateDeviceStatus();
            m_device_status_update_cycle = SamplesPerDeviceStatus;
        }
        m_soft_volume_percentage_sfx = VolumeOf("MuteSFX");
        m_soft_volume_percentage_music = VolumeOf("MuteMusic");
        m_avg_count++;
        // Each sample adds 0 or 100, so the average is the share of samples with sound on: three
        // of four give 75.
        m_avg_sfx_volume_sum += m_soft_volume_percentage_sfx;
        m_avg_music_volume_sum += m_soft_volume_percentage_music;
        m_avg_device_media_volume_sum += m_media_volume;
        m_seconds_to_next_audio_sample = SampleSeconds;
    }

    private void UpdateDeviceStatus()
    {
        (m_media_volume, m_headphones_on) = ReadDevice();
        m_hardware_muted = m_media_volume <= 0;
    }

    private void Measure(float delta)
    {
        m_session_time += delta;
        m_audio_measured_time += delta;
        // Muted hardware rules out active time. With the device audible, one unmuted group is
        // enough: a 0.1 s tick with effects off and music on adds 0.1 to both the active and the
        // muted effects time. With both groups muted, neither hardware nor active time grows.
        if (m_hardware_muted)
            m_muted_hardware_time += delta;
        else if (m_soft_volume_percentage_sfx > 0 || m_soft_volume_percentage_music > 0)
            m_audio_active_time += delta;
        if (m_soft_volume_percentage_sfx <= 0)
            m_muted_sfx_time += delta;
        if (m_soft_volume_percentage_music <= 0)
            m_muted_music_time += delta;
        if (m_headphones_on)
            m_headphones_time += delta;
    }

    /// <summary>
    /// A missing audio handler counts as muted, and the null test must come first.
    /// </summary>
    private static float VolumeOf(string muteGroup) =>
        GlobalAudioHandler.Instance is null || GlobalAudioHandler.GetMuteState(muteGroup) ? 0 : 100;

    /// <summary>
    /// The cast cuts off the fraction, so 74.9 becomes "74". The invariant culture keeps the text
    /// the same on every device.
    /// </summary>
    private static string Whole(float value) => ((int)value).ToString(CultureInfo.InvariantCulture);
}
