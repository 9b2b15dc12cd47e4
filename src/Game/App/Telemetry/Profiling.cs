/*
 * Keeps one running report and one histogram of frame times, which every period starts afresh.
 * StartLoad closes the scene period and opens a load; EndLoad does the reverse. In between, Update
 * counts each frame and other code adds events. On closing, GetReport derives the statistics, a
 * log line and a crash report key are written, and SendIf decides about the analytics event.
 * Collecting must come before ResetCounters, which discards the old numbers.
 */
using System.Diagnostics;
using System.Globalization;

/// <summary>Cuts the client's life into load periods and scene periods, logs the measurements of each, and reports those that went badly.</summary>
public sealed partial class Profiling
{
    public readonly record struct Event(string Title, long Timestamp)
    {
        public override string ToString() => $"{Title}:{Timestamp / 10000}";
    }

    private const float MaxCollectionCountPerSec = 1,
        MaxLoadingCollectionCountPerSec = 5;
    /// <summary>
    /// A fraction despite its name: 1 janky frame in 100 is still accepted, 2 are not.
    /// </summary>
    private const float MaxJankyFramesPct = 0.01f,
        MaxStdDev = 10,
        MaxSceneLoadTime = 5;
    private const int MaxRtt90Pct = 1000;
    /// <summary>
    /// 1000 buckets of 0.1 ms cover 0 to 100 ms. Update's factor of 10000, from seconds to buckets,
    /// has to change along with these two.
    /// </summary>
    private const int BucketCount = 1000;
    private const float MillisecondsPerBucket = 0.1f;

    private readonly int[] _frameDeltaTimes = new int[BucketCount];
    /// <summary>
    /// Negative until the first ResetCounters; Update ignores frames until then.
    /// </summary>
    private double _startTime = -1;
    private float _lastDeltaTime;
    private int _lastCollectionCount;
    private List<Event>? _nextReportEvents;
    private Report _report;

    static Profiling() => EngineHost.OnReset(static () => Instance = null);

    public Profiling()
    {
        Instance = this;
        App.LowMemory += OnLowMemory;
    }

    /// <summary>Null where there is no root, as in a battle server.</summary>
    public static Profiling? Instance { get; private set; }

    private static int Collections => GC.CollectionCount(GC.MaxGeneration);

    /// <summary>
    /// Has to be called when the instance is done with, or the event keeps it alive and counting. A
    /// newer instance stays in place.
    /// </summary>
    public void DestroyInstance()
    {
        App.LowMemory -= OnLowMemory;
        if (Instance == this)
            Instance = null;
    }

    public void StartLoad(string targetName)
    {
        CollectSceneStats();
        ResetCounters(true, targetName);
    }

    public void EndLoad()
    {
        CollectLoadStats();
        ResetCounters(false, _report.EndName);
    }

    public void ResetCounters(bool sceneLoad, string targetName)
    {
        // The right side still reads the old report, so its end name becomes the new start name.
        // FpsCounts has places for 0 to 10 refreshes.
        _report = new Report
        {
            SceneLoad = sceneLoad,
            StartName = _report.EndName,
            EndName = targetName,
            FpsCounts = new int[11],
            StartHeapSize = GC.GetTotalMemory(false),
            TimersZeroTick = Stopwatch.GetTimestamp(),
            Events = _nextReportEvents,
        };
        _nextReportEvents = null;
        _startTime = Clock.RealTime;
        _lastDeltaTime = 0;
        Array.Clear(_frameDeltaTimes);
        _lastCollectionCount = Collections;
    }

    public void Update(float deltaTime)
    {
        if (_startTime < 0)
            return;
        var refreshInterval = 1f / Screen.RefreshRate;
        _report.Frames++;
        // A frame of 0.01672 s goes to bucket 167. Anything from 99.9 ms up lands in the last
        // bucket, while DeltatimeHighest keeps the true value.
        _frameDeltaTimes[Math.Clamp((int)(deltaTime * 10000), 0, BucketCount - 1)]++;
        _report.FpsCounts[Math.Clamp((int)MathF.Round(deltaTime / refreshInterval), 0, _report.FpsCounts.Length - 1)]++;
        _report.DeltatimeHighest = MathF.Max(_report.DeltatimeHighest, deltaTime * 1000);
        // Janky means more than one refresh longer than the frame before. At 60 Hz a 40 ms frame
        // after one of 16 ms counts; a second 40 ms frame does not.
        if (deltaTime > _lastDeltaTime + refreshInterval)
            _report.JankyFrames++;
        _lastDeltaTime = deltaTime;
    }

    public void AppLostFocus() => _report.LostFocus++;

    public void OnLowMemory() => _report.OnLowMemory++;

    public void SelfReportBadExperience(string reason) => _report.SelfReported = reason;

    /// <summary>Notes that a step of a load begins (">") or ends ("&lt;").</summary>
    public void LoadingEvent(string name) => AddEvent(name, true);

    public void SceneEvent(string name) => AddEvent(name, false);

    /// <summary>An event of the other kind of period waits for the next period.</summary>
    public void AddEvent(string name, bool loadingEvent)
    {
        // A reference and not a copy, so that a list created on the next line ends up in the
        // field. A loading event during a scene period goes to _nextReportEvents and appears in
        // the report of the load that follows.
        ref var events = ref _report.SceneLoad == loadingEvent ? ref _report.Events : ref _nextReportEvents;
        (events ??= new(32)).Add(new Event(name, Stopwatch.GetTimestamp()));
    }

    /// <summary>
    /// Fills in a copy, so the running period goes on unchanged. The arrays and the event list are
    /// still shared with it.
    /// </summary>
    public Report GetReport()
    {
        var report = _report;
        var frames = report.Frames;
        report.Duration = (float)(Clock.RealTime - _startTime);
        // Each frame counts with the lower edge of its bucket. Three frames of 16 ms and one of 32
        // give 80 / 4 = 20 ms, and the deviation below is sqrt(192) / 4, about 3.46.
        var average = _frameDeltaTimes.Select(static (count, i) => count * i * MillisecondsPerBucket).Sum() / frames;
        report.DeltatimeAvg = average;
        // Not the textbook deviation: the division stands outside the root, and the threshold is tuned to that.
        report.DeltatimeStdDev =
            MathF.Sqrt(_frameDeltaTimes.Select((count, i) => count * MathF.Pow(i * MillisecondsPerBucket - average, 2)).Sum()) / frames;

        // The three calls share bucket and left and continue downwards, so the highest percentile
        // must come first. With 195 frames in bucket 167 and 5 in bucket 400, the 99th stops at 40
        // ms with 195 left; the 95th needs 190 or fewer and goes on to 16.7 ms, where the 90th
        // stays.
        var bucket = BucketCount;
        var left = frames;
        report.Deltatime99Percentile = WalkDown(0.99f);
        report.Deltatime95Percentile = WalkDown(0.95f);
        report.Deltatime90Percentile = WalkDown(0.9f);
        report.CollectionCount = Collections - _lastCollectionCount;
        report.EndHeapSize = GC.GetTotalMemory(false);
        return report;

        float WalkDown(float fraction)
        {
            // Update raises Frames and one bucket together, so left reaches 0 before the buckets
            // run out.
            while (left > (int)(frames * fraction))
                left -= _frameDeltaTimes[--bucket];
            return bucket * MillisecondsPerBucket;
        }
    }

    public void CollectSceneStats()
    {
        var r = GetReport();
        var line = string.Create(
            CultureInfo.InvariantCulture,
            $"[perf] {r.EndName}: duration={r.Duration:#.##}s  frames={r.Frames}  janky={r.JankyFrames} ({r.JankyFraction * 100:#.##}%)  "
                + $"dt.avg={r.DeltatimeAvg:#.##}ms  dt.stdev={r.DeltatimeStdDev:#.##}ms  dt.max={r.DeltatimeHighest:#.##}ms  "
                + $"dt.90/95/99%={r.Deltatime90Percentile:#.##}/{r.Deltatime95Percentile:#.##}/{r.Deltatime99Percentile:#.##}ms  {r.MemoryText}"
        );
        Log.Init.Warning(line);
        if (r.Events is { Count: > 0 })
            Log.Init.Warning(string.Join(",", r.Events));
        r.RttStats = RttStats.TakeLatestReport();
        CrashReports.SetCustomKey("last_scene_profiling_report", line);
        // One of these is enough. Without network statistics the last comparison is with null and
        // gives false.
        var wentBadly =
            r.OnLowMemory > 0
            || r.CollectionsPerSecond >= MaxCollectionCountPerSec
            || r.DeltatimeStdDev > MaxStdDev
            || r.JankyFraction > MaxJankyFramesPct
            || r.RttStats?.GetPercentiles().P90 > MaxRtt90Pct;
        // Under 5 seconds the thresholds are ignored, and only a self-reported reason can get the
        // scene sent.
        SendIf(r, r.Duration >= 5 && wentBadly);
    }

    public void CollectLoadStats()
    {
        var r = GetReport();
        var line = string.Create(
            CultureInfo.InvariantCulture,
            $"[perf] {r.StartName}->{r.EndName}: duration={r.Duration:#.##}s  {r.MemoryText}"
        );
        Log.Init.Warning(line);
        CrashReports.SetCustomKey("last_load_profiling_report", line);
        // Frame times play no part in judging a load; its length, memory warnings and collections
        // do.
        var wentBadly = r.Duration > MaxSceneLoadTime || r.OnLowMemory > 0 || r.CollectionsPerSecond >= MaxLoadingCollectionCountPerSec;
        SendIf(r, r.Duration >= 1 && wentBadly);
    }

    private static void SendIf(in Report report, bool wentBadly)
    {
        // A period in which the app lost focus is never sent, not even with a self-reported
        // reason.
        if (report.LostFocus == 0 && (wentBadly || report.SelfReported is not null))
            Init.Analytics.SendGameEvent("performance", report.AsZQAnalyticsEvent());
    }
}
