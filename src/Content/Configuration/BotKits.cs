using Brightoak.Rules;
using Proto;
using Proto.Config;
using Hero = Proto.Config.LoadoutInstance.Types.Hero;

namespace Brightoak.Content.Configuration;

/// <summary>
/// What the heroes of computer-run players wear and have learnt. It grows with the level of the player who meets them, as that player's
/// own collection does.
/// </summary>
internal static class BotKits
{
    private const int MaxRank = 3;

    /// <summary>The player levels from which a kit is worth another level of each hero. Found by letting teams with and without one fight.</summary>
    private static readonly int[] s_worthALevel = [9, 14, 18, 20, 22, 24, 28];

    /// <summary>Equips a team without making it stronger: its heroes lose the levels that their kit is worth.</summary>
    public static LoadoutInstance Equip(LoadoutInstance team, int playerLevel, ICatalogue catalogue)
    {
        var worth = s_worthALevel.Count(level => level <= playerLevel);
        foreach (var (place, hero) in team.Heroes.Index())
        {
            var row = Roster.Heroes.First(row => row.Id == hero.HeroId);
            hero.Level = Math.Max(1, hero.Level - worth);
            hero.GearPieces.Add(Gear(row, playerLevel, catalogue));
            hero.Passives.Add(Skills(row, playerLevel));
            if (catalogue.GetSpecialAbilityUpgradeCount(row.Id) > 0)
                hero.SpecialAbilityLevel = Math.Clamp((playerLevel - 12) / 6, 0, MaxRank);
            if (playerLevel >= 9 + place)
                hero.SkinId = HeroExtras.Skins().HeroSkins_.LastOrDefault(skin => skin.HeroId == row.Id)?.Id ?? HeroSkinId.Default;
        }

        // Whoever has learnt to lead does so, and carries the team's soul.
        var leader = team.Heroes.FirstOrDefault(hero => hero.Passives.Any(skill => skill.PassiveId == PassiveId.ImprovedTactics));
        leader ??= team.Heroes[0];
        team.HeroLeader = leader.HeroId;
        if (playerLevel > SoulTable.PlayerLevel)
            leader.HeroSoul = SoulTable.SoulOfBots(playerLevel);
        return team;
    }

    /// <summary>A slot more at every second level. The pieces differ from hero to hero.</summary>
    private static IEnumerable<Hero.Types.Gear> Gear(HeroRow row, int playerLevel, ICatalogue catalogue)
    {
        var finest =
            playerLevel < 12 ? Rarity.Common
            : playerLevel < 24 ? Rarity.Rare
            : Rarity.Epic;
        return from slot in Roster.GearSlotsOf(row).Index().Take(Math.Max(0, (playerLevel - 4) / 2))
            let fitting = catalogue
                .GearKinds.Where(kind => kind.Type == slot.Item && kind.Rarity <= finest)
                .OrderByDescending(kind => kind.Element == row.Element)
                .ThenByDescending(kind => kind.Rarity)
                .ToList()
            where fitting.Count > 0
            select new Hero.Types.Gear
            {
                GearId = fitting[((int)row.Id + slot.Index) % Math.Min(fitting.Count, 3)].Id,
                Level = 1 + playerLevel / 20,
            };
    }

    private static IEnumerable<Hero.Types.Passive> Skills(HeroRow row, int playerLevel) =>
        from skill in row.Passives.Index()
        let rank = Math.Clamp((playerLevel - 2 - 3 * skill.Index) / 8, 0, MaxRank)
        where rank > 0
        select new Hero.Types.Passive { PassiveId = skill.Item, Level = rank };
}
