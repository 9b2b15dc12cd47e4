/*
 * Holds the numbers of one load or scene period and turns them into a log text and an analytics
 * event. ResetCounters creates it, Update and the event methods fill it frame by frame, and
 * GetReport adds duration, averages, percentiles and end sizes to a copy. The derived rates and
 * the event therefore make sense only on what GetReport returns.
 */
using System.Diagnostics;
using System.Globalization;

public sealed partial class Profiling
{
    /// <summary>The measurements of one period. Frame times are in milliseconds, sizes in bytes.</summary>
    public struct Report
    {
        public bool SceneLoad;
        /// <summary>
        /// A load from A to B has the names A and B. The scene period after it has B in both, since
        /// each period starts with the end name of the one before.
        /// </summary>
        public string StartName,
            EndName;
        /// <summary>
        /// A reason here gets the report sent even if no threshold is exceeded.
        /// </summary>
        public string? SelfReported;
        public int LostFocus;
        public float Duration;
        public int Frames,
            JankyFrames;
        public float DeltatimeAvg,
            DeltatimeStdDev,
            DeltatimeHighest;

        /// <summary>Frames by the number of display refreshes that they took.</summary>
        public int[] FpsCounts;
        /// <summary>
        /// Read from the histogram of frame times, so they are multiples of 0.1 ms and at most 100.
        /// </summary>
        public float Deltatime90Percentile,
            Deltatime95Percentile,
            Deltatime99Percentile;
        public int OnLowMemory,
            CollectionCount;
        public long StartHeapSize,
            EndHeapSize;

        /// <summary>Always 0: the graphics driver does not tell how much memory it holds.</summary>
        public long StartGfxSize,
            EndGfxSize;
        /// <summary>
        /// Filled in for scene periods only. A load leaves it null and its event has no net_
        /// fields.
        /// </summary>
        public RttStats? RttStats;
        /// <summary>
        /// The stopwatch reading at the start of the period, from which the event times are
        /// counted.
        /// </summary>
        public long TimersZeroTick;
        public List<Event>? Events;

        /// <summary>
        /// The cast avoids an integer division, which would give 0 for 3 janky frames in 200
        /// instead of 0.015.
        /// </summary>
        public readonly float JankyFraction => (float)JankyFrames / Frames;
        public readonly float CollectionsPerSecond => CollectionCount / Duration;

        /// <summary>
        /// The format prints whole megabytes and nothing for 0. A heap that grows from 120 to 130
        /// with no graphics size reads "mem=120+ -&gt; 130+".
        /// </summary>
        internal readonly string MemoryText =>
            string.Create(
                CultureInfo.InvariantCulture,
                $"mem={Mb(StartHeapSize):#.}+{Mb(StartGfxSize):#.} -> {Mb(EndHeapSize):#.}+{Mb(EndGfxSize):#.}  gc={CollectionCount}  lowmem={OnLowMemory}  -focus={LostFocus}"
            );

        /// <summary>
        /// The scene path and the options are read at the time of this call, not at the start of
        /// the period.
        /// </summary>
        public readonly Dictionary<string, object?> AsZQAnalyticsEvent()
        {
            var options = Proto.SaveGame.Load().Options;
            Dictionary<string, object?> fields = new()
            {
                ["start_name"] = StartName,
                ["end_name"] = EndName,
                ["scene_info"] = FindFirst<IClientLevelScene>()?.GameplayConfig?.LevelPath ?? "",
                ["is_scene_load"] = SceneLoad,
                ["duration"] = Duration,
                ["frames"] = Frames,
                ["janky_frames"] = JankyFrames,
                ["janky_pct"] = JankyFraction,
                ["deltatime_avg"] = DeltatimeAvg,
                ["deltatime_std_dev"] = DeltatimeStdDev,
                ["deltatime_highest"] = DeltatimeHighest,
                ["deltatime_90_percentile"] = Deltatime90Percentile,
                ["deltatime_95_percentile"] = Deltatime95Percentile,
                ["deltatime_99_percentile"] = Deltatime99Percentile,
                ["on_low_memory"] = OnLowMemory,
                ["collection_count"] = CollectionCount,
                ["collection_per_sec"] = CollectionsPerSecond,
                ["start_heap_size"] = Mb(StartHeapSize),
                ["end_heap_size"] = Mb(EndHeapSize),
                ["start_gfx_size"] = Mb(StartGfxSize),
                ["end_gfx_size"] = Mb(EndGfxSize),
                ["max_mem_usage"] = Mb(Math.Max(StartHeapSize + StartGfxSize, EndHeapSize + EndGfxSize)),
                ["self_reported"] = SelfReported,
                ["mp_transport"] = options.UseMultiPlayerTcpTransport ? "tcp" : "udp",
                ["lowres_gfx"] = options.UseLowresHeroSprites || options.UseLowresLevelSprites,
            };
            for (var i = 0; i < FpsCounts.Length; i++)
                fields[$"fps_counts_{i}"] = FpsCounts[i];
            if (Events is { Count: > 0 })
            {
                // A lambda in a struct can't capture the struct's own fields, so the value is
                // copied to a local first.
                var zero = TimersZeroTick;
                // Gives "title:milliseconds" pairs. An event that was noted before the period
                // began and waited for it has a negative time: 30 ms ahead reads -30.
                fields["timers"] = string.Join(
                    ",",
                    Events.Select(e =>
                        string.Create(
                            CultureInfo.InvariantCulture,
                            $"{e.Title}:{Stopwatch.GetElapsedTime(zero, e.Timestamp).TotalMilliseconds:0.#}"
                        )
                    )
                );
            }
            if (RttStats is { } rtt)
                AddNetworkFields(fields, rtt);
            return fields;
        }

        private static void AddNetworkFields(Dictionary<string, object?> fields, RttStats rtt)
        {
            var (p90, p95, p99) = rtt.GetPercentiles();
            fields["net_rtt_avg"] = rtt.GetMean();
            fields["net_rtt_std_dev"] = rtt.GetStdDev();
            fields["net_rtt_highest"] = rtt.MaxRtt;
            fields["net_rtt_90_percentile"] = p90;
            fields["net_rtt_95_percentile"] = p95;
            fields["net_rtt_99_percentile"] = p99;
            fields["net_reconnects"] = rtt.Reconnects;
        }

        /// <summary>
        /// Divides as float to keep fractions: 1572864 bytes are 1.5.
        /// </summary>
        private static float Mb(long bytes) => bytes / 1024f / 1024f;
    }
}
