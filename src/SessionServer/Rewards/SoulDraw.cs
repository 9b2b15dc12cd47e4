using static Proto.Chest.Types;
using Origin = Proto.HeroSoulsStack.Types.FixedStats;

namespace Brightoak.Server;

/// <summary>Draws a chest's special souls, which arrive whole and already captured.</summary>
internal static class SoulDraw
{
    private sealed record Candidate(HeroSoulId Id, float Weight, Origin Origin);

    public static List<HeroSoulsStack> Draw(PlayerRecord player, ChestContents contents)
    {
        var souls = new List<HeroSoulsStack>();
        void Add(IEnumerable<Candidate> candidates, int min, int max, bool allowDuplicates) =>
            souls.AddRange(Pick(player.Random, candidates, player.Random.Between(min, max), allowDuplicates));

        foreach (var reward in contents.SpecialSouls)
            Add(Candidates(reward), reward.CountMin, reward.CountMax, reward.AllowDuplicates);
        if (contents.SpecialTierSouls is { } ofTier)
            Add(Candidates(player, ofTier), ofTier.CountMin, ofTier.CountMax, ofTier.AllowDuplicates);
        foreach (var reward in contents.SpecialQualitySouls)
            Add(Candidates(player, reward), reward.CountMin, reward.CountMax, reward.AllowDuplicates);
        return souls;
    }

    private static IEnumerable<Candidate> Candidates(SpecialSoulsReward reward) =>
        from option in reward.Options
        let capture = option.CaptureType == default ? reward.CaptureType : option.CaptureType
        select new Candidate(
            option.Id,
            option.Weight,
            option.FullStats is { } stats ? new() { FullStats = stats, CaptureType = capture } : AtTier(option.StatsAtTier, capture)
        );

    private static IEnumerable<Candidate> Candidates(PlayerRecord player, SpecialTierSoulReward reward)
    {
        var origin = AtTier(reward.FixedTier, reward.CaptureType);
        return from id in Souls.Tier(player, origin).AvailableSouls
            where RewardFilters.Admits(reward.Filter, Souls.Definition(player, id))
            select new Candidate(id, 1, origin);
    }

    /// <summary>The souls of one quality share its weight.</summary>
    private static IEnumerable<Candidate> Candidates(PlayerRecord player, SpecialQualitySoulReward reward) =>
        from option in reward.Options
        let souls = player
            .Config.HeroSouls.HeroSouls_.Where(soul => soul.Quality == option.Quality && RewardFilters.Admits(reward.Filter, soul))
            .ToList()
        from soul in souls
        select new Candidate(soul.Id, option.Weight / souls.Count, AtTier(reward.FixedTier, reward.CaptureType));

    /// <param name="tier">0 for the player's own.</param>
    private static Origin AtTier(int tier, SoulCaptureType capture) =>
        tier > 0 ? new() { StatsAtTier = tier, CaptureType = capture } : new() { UsePlayerTier = true, CaptureType = capture };

    private static IEnumerable<HeroSoulsStack> Pick(Random random, IEnumerable<Candidate> candidates, int count, bool allowDuplicates)
    {
        var left = candidates.Where(candidate => candidate.Weight > 0).ToList();
        for (var i = 0; i < count && left.Count > 0; i++)
        {
            var roll = random.NextSingle() * left.Sum(candidate => candidate.Weight);
            var picked = left.Find(candidate => (roll -= candidate.Weight) < 0) ?? left[^1];
            if (!allowDuplicates)
                left.RemoveAll(candidate => candidate.Id == picked.Id);
            yield return new() { Id = picked.Id, FixedStats = picked.Origin.Clone() };
        }
    }
}
