using Brightoak.Content.Configuration;
using Google.Protobuf.Collections;
using Proto;
using Proto.Api;
using Proto.Config;
using Proto.Player;

namespace Brightoak.Desktop;

/// <summary>Heroes and spells that a developer wants to see in a battle, whether or not the player owns them.</summary>
public sealed record SquadChoice(IReadOnlyList<CharacterTypeId> Heroes, IReadOnlyList<SpellTypeId> Spells)
{
    public static readonly SquadChoice Usual = new([], []);

    /// <summary>Reads a list such as "Zao,Rage". Throws for a name that the roster doesn't have.</summary>
    public static SquadChoice Parse(string names)
    {
        List<CharacterTypeId> heroes = [];
        List<SpellTypeId> spells = [];
        foreach (var name in names.Split(',', StringSplitOptions.TrimEntries))
        {
            if (Find(Roster.Heroes.Select(static row => row.Id), name) is { } hero)
                heroes.Add(hero);
            else if (Find(Roster.Spells.Select(static row => row.Id), name) is { } spell)
                spells.Add(spell);
            else
                throw new FormatException(
                    $"The roster has no {name}. It has {string.Join(", ", Roster.Heroes.Select(static row => row.Id))}; "
                        + $"and the spells {string.Join(", ", Roster.Spells.Select(static row => row.Id))}."
                );
        }
        if (heroes.Count > Roster.SquadSize || spells.Count > Roster.SquadSize)
            throw new FormatException($"A squad has {Roster.SquadSize} heroes and {Roster.SquadSize} spells at most.");
        return new SquadChoice(heroes, spells);
    }

    /// <summary>Gives the chosen ones the first places of the seat's squad. The seat gets copies, because it may share the player's own model.</summary>
    public void Join(GameServerStartArgs.Types.Player seat, GameplayConfig config, GameConfiguration configuration)
    {
        if (this == Usual)
            return;
        var mode = GameModeList.Shared.GetDescriptor(config.Mode)!;
        seat.Inventory = seat.Inventory.Clone();
        seat.Progress = seat.Progress.Clone();
        var squad = mode.GetLevelLoadout(seat.Progress, config)!.Clone();
        var level = squad.Heroes.Max(id => seat.Inventory.FindHero(id)?.Level ?? 1);

        PutFirst(squad.Heroes, Heroes);
        PutFirst(squad.SpellIds, Spells);
        if (!squad.Heroes.Contains((CharacterTypeId)squad.HeroLeader))
            squad.HeroLeader = 0;
        mode.StoreLevelLoadoutLocally(seat.Progress, squad, config);

        foreach (var id in Heroes.Where(id => seat.Inventory.FindHero(id) is null))
            seat.Inventory.Heroes.Add(CreateHero(configuration.FindHero(id)!, level));
        foreach (var id in Spells.Where(id => seat.Inventory.Spells.All(spell => spell.TypeId != id)))
            seat.Inventory.Spells.Add(new Inventory.Types.Spell { TypeId = id, Level = level });
    }

    private static T? Find<T>(IEnumerable<T> ids, string name)
        where T : struct, Enum =>
        ids.Where(id => name.Equals($"{id}", StringComparison.OrdinalIgnoreCase)).Select(static id => (T?)id).FirstOrDefault();

    private static void PutFirst<T>(RepeatedField<T> places, IReadOnlyList<T> chosen)
        where T : struct, Enum
    {
        T[] squad = [.. chosen, .. places.Except(chosen)];
        places.Clear();
        places.Add(squad.Take(Roster.SquadSize));
    }

    private static Inventory.Types.Hero CreateHero(Hero hero, int level) =>
        new()
        {
            Id = hero.Id,
            Level = level,
            SpecialAbilityLevel = 1,
            PassivesOwned = { hero.Passives.Select(static id => new Inventory.Types.Passive { Id = id, Level = 1 }) },
        };
}
