/*
 * Builds the configuration messages for hero souls: the souls themselves, their tiers and
 * captures, and the pools of random bonuses. A soul's position in s_ids decides its quality, its
 * kind of fixed bonus, its strength and the tiers that offer it, so the order of the arrays is
 * itself data. Soul turns one id and its position into a full message, which Souls uses for the
 * whole list and SoulOfBots for a single pick. Nothing is cached: every call builds new messages
 * from the constant tables.
 */
using Proto;
using Proto.Config;
using Bonus = Proto.RandomStatBonus.Types.Bonus;
using SoulCapture = Proto.SoulTiers.Types.SoulCapture;

namespace Brightoak.Content.Configuration;

/// <summary>Ten souls, two of each quality, in three tiers.</summary>
internal static class SoulTable
{
    /// <summary>The player level that opens souls.</summary>
    public const int PlayerLevel = 8;

    public const int FirstSlots = 6;

    /// <summary>
    /// Must equal the length of s_pools, because Tier looks up its pools by tier number; a larger
    /// value would run past the end of that array.
    /// </summary>
    private const int Tiers = 3;

    /// <summary>
    /// Ordered from worst to best: quality n sits at index n - 1. The names also end up in text
    /// keys, so "lesser" becomes hrs:lesser_soul, and renaming one needs a matching text.
    /// </summary>
    private static readonly (string Name, string Tint)[] s_qualities =
    [
        ("lesser", "#B8C4CC"),
        ("regular", "#6FD36A"),
        ("greater", "#4FA8FF"),
        ("grand", "#C070FF"),
        ("titan", "#FFC93C"),
    ];

    /// <summary>
    /// Neighbours form pairs of one quality, so five qualities need exactly ten ids. Inserting an
    /// id in the middle would shift the quality and bonus of those after it.
    /// </summary>
    private static readonly HeroSoulId[] s_ids =
    [
        HeroSoulId._1,
        HeroSoulId._2,
        HeroSoulId._3,
        HeroSoulId._4,
        HeroSoulId._5,
        HeroSoulId._6,
        HeroSoulId._7,
        HeroSoulId._8,
        HeroSoulId._9,
        HeroSoulId._10,
    ];

    /// <summary>
    /// Index 0 belongs to tier 1. Tier links to these ids and RandomBonuses defines them, so both
    /// stay in step through this table.
    /// </summary>
    private static readonly (RandomStatBonusId Minor, RandomStatBonusId Major)[] s_pools =
    [
        (RandomStatBonusId.HeroSoulTier1Minor, RandomStatBonusId.HeroSoulTier1Major),
        (RandomStatBonusId.HeroSoulTier2Minor, RandomStatBonusId.HeroSoulTier2Major),
        (RandomStatBonusId.HeroSoulTier3Minor, RandomStatBonusId.HeroSoulTier3Major),
    ];

    /// <summary>All fragments of the first soul, so that it is ready to capture.</summary>
    public static Prize FirstSoul() =>
        new()
        {
            HeroSouls =
            {
                new HeroSoulsStack { Id = s_ids[0], Fragments = Fragments(1) },
            },
        };

    /// <summary>Every fourth player level after the one that opens souls brings room for one more.</summary>
    public static int NewSlotsAt(int playerLevel) => playerLevel > PlayerLevel && playerLevel % 4 == 0 ? 1 : 0;

    /// <summary>Better souls come with the level. Only the fixed bonuses count.</summary>
    public static LoadoutInstance.Types.Hero.Types.HeroSoul SoulOfBots(int playerLevel)
    {
        // Integer division moves one soul up per three levels: levels 8 to 10 give index 0, level
        // 11 gives 1, and from level 35 it stays at 9. The clamp also keeps levels below 8 on the
        // first soul.
        var index = Math.Clamp((playerLevel - PlayerLevel) / 3, 0, s_ids.Length - 1);
        return new() { Id = s_ids[index], Stats = Soul(s_ids[index], index).FixedBonuses };
    }

    /// <summary>
    /// Select passes the position along with the id, which is how Soul receives its index.
    /// </summary>
    public static HeroSouls Souls() => new() { HeroSouls_ = { s_ids.Select(Soul) } };

    /// <summary>
    /// Longer captures give more affinity in total but less per hour: 15 in 8 hours, 30 in 24, 60
    /// in 72.
    /// </summary>
    public static SoulTiers SoulTiers() =>
        new()
        {
            Tiers = { Enumerable.Range(1, Tiers).Select(Tier) },
            SoulCapture =
            {
                new SoulCapture
                {
                    // HoursCaptured is left unset here and therefore reads as zero.
                    CaptureType = SoulCaptureType.Release,
                    AffinityGained = 10,
                    Free = true,
                },
                new SoulCapture
                {
                    CaptureType = SoulCaptureType.Small,
                    AffinityGained = 15,
                    HoursCaptured = 8,
                    Free = true,
                },
                new SoulCapture
                {
                    CaptureType = SoulCaptureType.Medium,
                    AffinityGained = 30,
                    HoursCaptured = 24,
                    Gold = 1000,
                },
                new SoulCapture
                {
                    CaptureType = SoulCaptureType.Large,
                    AffinityGained = 60,
                    HoursCaptured = 72,
                    Gems = 60,
                },
            },
            SoulQualityInfo =
            {
                s_qualities.Select(
                    (quality, index) =>
                        new SoulTiers.Types.SoulQualityInfo
                        {
                            Quality = (SoulQuality)(index + 1),
                            FragmentsRequired = Fragments(index + 1),
                            LevelColorTint = quality.Tint,
                            LocalizedName = $"[GeneralTexts/hrs:{quality.Name}_soul]",
                        }
                ),
            },
        };

    /// <summary>
    /// Strength grows with the tier: minor pools reach 0.02, 0.04 and 0.06, major pools 0.05, 0.10
    /// and 0.15.
    /// </summary>
    public static RandomStatBonuses RandomBonuses() =>
        new()
        {
            RandomStatBonuses_ =
            {
                s_pools.SelectMany((pool, index) => new[] { Pool(pool.Minor, 0.02f * (index + 1)), Pool(pool.Major, 0.05f * (index + 1)) }),
            },
        };

    /// <summary>
    /// From 20 for quality 1 to 60 for quality 5. Souls, the quality list and the first soul's
    /// prize share this formula, so their numbers agree.
    /// </summary>
    private static int Fragments(int quality) => 10 + 10 * quality;

    private static Proto.Config.HeroSoul Soul(HeroSoulId id, int index)
    {
        // Indexes 0 and 1 give quality 1, indexes 8 and 9 give quality 5.
        var quality = index / 2 + 1;
        // Runs from 0.08 at quality 1 to 0.24 at quality 5. Even positions get it as damage, odd
        // ones as hitpoints.
        var bonus = 0.04f + 0.04f * quality;
        return new()
        {
            Id = id,
            DevName = $"{s_qualities[quality - 1].Name}_{(index % 2 == 0 ? "might" : "vigour")}",
            Quality = (SoulQuality)quality,
            FragmentsNeeded = Fragments(quality),
            LevelColorTint = s_qualities[quality - 1].Tint,
            FixedBonuses = index % 2 == 0 ? new() { DamagePercent = bonus } : new() { HitpointsPercent = bonus },
            MinorRandomBonusCount = 1 + quality / 3,
            MajorRandomBonusCount = quality / 2,
        };
    }

    /// <summary>
    /// Each tier offers four ids starting three further on, so neighbours overlap by one: souls 1
    /// to 4, 4 to 7 and 7 to 10.
    /// </summary>
    private static SoulTiers.Types.SoulTier Tier(int number)
    {
        var tier = new SoulTiers.Types.SoulTier
        {
            Tier = number,
            AvailableSouls = { s_ids.Skip(3 * (number - 1)).Take(4) },
            MinorRandomBonus = s_pools[number - 1].Minor,
            MajorRandomBonus = s_pools[number - 1].Major,
        };
        // The last tier has nothing to climb to and is marked as the maximum instead; the others
        // ask for 100 and then 200 affinity.
        if (number == Tiers)
            tier.IsMaxLevel = true;
        else
            tier.AffinityTillNextTier = 100 * number;
        return tier;
    }

    private static RandomStatBonus Pool(RandomStatBonusId id, float most)
    {
        // A function rather than a shared value, so that each bonus owns its range message. The
        // lower end is half the upper, such as 0.01 to 0.02.
        Proto.Math.FloatRange Range() => new() { Min = most / 2, Max = most };
        return new()
        {
            Id = id,
            Bonuses =
            {
                new Bonus { DamagePercent = Range() },
                new Bonus { HitpointsPercent = Range() },
                new Bonus { DefensePercent = Range() },
                new Bonus { MagicalResistancePercent = Range() },
                new Bonus { ChargeRatePercent = Range() },
            },
        };
    }
}
