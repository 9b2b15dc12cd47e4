/// <summary>A scripted sequence whose tracks each start once, after a delay of their own.</summary>
public class LevelSequence(GameModeBase gameMode) : GameModeComponent(gameMode)
{
    public sealed class Track
    {
        /// <summary>
        /// Seconds left, counted only while the sequence runs. Zero or less starts the track at the
        /// first tick.
        /// </summary>
        public float CountdownToStart;
        public bool Started;
        public Action? OnStart;
    }

    protected readonly List<Track> _tracks = [];
    protected bool _started;

    public override void Tick()
    {
        if (!_started)
            return;
        foreach (var track in _tracks)
        {
            if (track.Started)
                continue;
            track.CountdownToStart -= Ticker.Dt.Fixed;
            // Set before OnStart, so a callback that throws isn't run again. Callbacks must not
            // add or remove tracks during this loop.
            track.Started = track.CountdownToStart <= 0;
            if (track.Started)
                track.OnStart?.Invoke();
        }
    }
}
