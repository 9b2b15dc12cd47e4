using Brightoak.Content.Configuration;
using Proto;
using static CombatMaths;
using PowerTags = Combat.PowerTags;

/// <summary>Heroes.txt holds what each hero's power does, and Skills.txt what each skill changes.</summary>
public sealed class HeroBookTests : BookTest
{
    /// <summary>The hero uses the power twice, and each time a foe strikes the squad. In a second scene it falls in the middle of it and comes back.</summary>
    [Fact]
    public void Powers_do_what_they_should()
    {
        var book = new List<string>();
        foreach (var hero in Roster.Heroes.Select(static row => row.Id))
        {
            var notes = Open(hero);
            for (var use = 0; use < 2; use++)
            {
                UsePower(notes);
                notes.Run(2);
                foreach (var friend in Battle.Heroes)
                    Strike(Foes[0], friend);
                notes.Run(4);
            }
            notes.RunOut();
            var whole = notes.Finish();

            notes = Open(hero);
            UsePower(notes);
            notes.Run(0.5f);
            Actor.DieOnServer(null, TeamId.None, "test", true);
            notes.Run(1);
            Actor.Revive(Actor.Position, true);
            notes.Run(3);
            notes.RunOut();
            book.AddRange([$"# {hero}", .. whole, "Fallen after half a second:", .. notes.Finish().Except(whole)]);
            if (hero.GetCharacterDef()!.SpecialAbilityUpgrades is { Length: > 0 and var most })
            {
                notes = Open(hero, edit: args => args.Players[0].Inventory.Heroes[0].SpecialAbilityLevel = most);
                UsePower(notes);
                notes.Run(4);
                notes.RunOut();
                book.AddRange([$"With power level {most}:", .. notes.Finish().Except(whole)]);
            }
            foreach (var action in hero.GetCharacterDef()!.Actions ?? [])
            {
                if (action.AimAssist is not { Length: > 0 })
                    continue;
                notes = Open(hero);
                Use(notes, Actor, action.Id.ToLowerInvariant());
                book.AddRange([$"{action.Id}:", .. notes.Finish().Except(whole)]);
            }
            book.Add("");
        }
        AcceptedText.Check("Heroes.txt", book);
    }

    /// <summary>In each scene the hero is hurt, hindered and strengthened, lands a critical hit, falls and comes back.</summary>
    [Fact]
    public void Skills_change_what_they_should()
    {
        var book = new List<string>();
        var without = new Dictionary<CharacterTypeId, List<string>>();
        foreach (var skill in Roster.Heroes.SelectMany(static row => row.Passives).Distinct())
        {
            var hero = Roster.Heroes.First(row => row.Passives.Contains(skill)).Id;
            if (!without.TryGetValue(hero, out var before))
                without[hero] = before = Fight(hero, 0);
            var after = Fight(hero, skill);
            book.AddRange([$"# {skill} of {hero}", .. after.Except(before), "in place of:", .. before.Except(after), ""]);
        }
        AcceptedText.Check("Skills.txt", book);
    }

    private List<string> Fight(CharacterTypeId hero, PassiveId skill)
    {
        var notes = Open(
            hero,
            edit: args =>
            {
                if (skill != 0)
                    args.Players[0]
                        .Inventory.Heroes[0]
                        .PassivesOwned.Add(new Proto.Player.Inventory.Types.Passive { Id = skill, Level = 3 });
            }
        );
        WriteStats(notes);
        notes.Run(2);
        Hit(Foes[0], Actor, new() { DirectDamage = 0.7f * Actor.MaxHitpoints });
        notes.Run(1);
        WriteStats(notes);
        Hit(Foes[0], Actor, new() { SideEffectId = SideEffectId.Slowed, SideEffectTimer = 3 });
        notes.Run(1);
        Hit(Actor, Actor, new() { SideEffectId = SideEffectId.Speed, SideEffectTimer = 1 });
        notes.Run(1);
        Hit(Actor, Foes[2], new() { DirectDamage = 100 }, PowerTags.RegularAttack | PowerTags.CriticalAttack);
        notes.Run(1);
        Hit(Actor, Foes[1], new() { DirectDamage = 1000 }, PowerTags.RegularAttack);
        Hit(Actor, Battle.Heroes.Find(friend => friend != Actor)!, new() { Healing = 100 }, PowerTags.SpecialAbility);
        notes.Run(3);
        Actor.DieOnServer(null, TeamId.None, "test", true);
        notes.Run(0.5f);
        Actor.Revive(Actor.Position, true);
        notes.Run(0.5f);
        WriteStats(notes);
        return notes.Finish();
    }

    private void WriteStats(BattleNotes notes)
    {
        notes.Write($"health {Actor.Hitpoints:0} of {Actor.MaxHitpoints:0}");
        notes.Write($"defence {Actor.CalculateDefense(true):0}, against magic {Actor.CalculateMagicalDefense(true, false):0}");
        notes.Write($"charges in {1 / Actor.CalculateChargeRate():0} s");
    }
}
