using Brightoak.Content;
using CharacterAssets;
using LevelData;
using Proto;

/// <summary>
/// Enemies.txt holds what each enemy does to heroes who only stand there, and what its death does. Then come those of its abilities that
/// it didn't use by itself, which only staged fights ask for. The last section tells how enemies come into a fight.
/// </summary>
public sealed class EnemyBookTests : BookTest
{
    [Fact]
    public void Enemies_do_what_they_should()
    {
        var book = new List<string>();
        foreach (var asset in NewCharacterAssets.Instance!.AllCharacterAssets.Where(static asset => asset.Def.HeroFormation is null))
        {
            if (asset.typeId == Dummy)
                continue;
            var (notes, enemy) = Meet(asset.typeId);
            enemy.SetChargeNormalised(1);
            enemy.SetAlerted("test");
            notes.ForgetPoints();
            List<string> way = [];
            Follow(notes, enemy, 5, way);
            // Some answer a heavy blow.
            if (Exists(enemy) && !enemy.IsDead())
                Hit(Actor, enemy, new() { DirectDamage = 0.55f * enemy.MaxHitpoints });
            Follow(notes, enemy, enemy.Def.CanTeleport ? 20 : 4, way);
            if (Exists(enemy) && !enemy.IsDead())
                enemy.DieOnServer(Actor, Actor.Team, "test", true);
            notes.Run(2);
            notes.RunOut();
            var whole = notes.Finish();
            book.AddRange([$"# {asset.typeId}", .. whole, .. way.Count == 0 ? [] : new[] { $"Way: {string.Join("; ", Describe(way))}" }]);

            var unused = AbilitiesOf(asset.Def).Where(ability => !notes.Used.Contains(ability.Def)).Select(static ability => ability.Id);
            foreach (var ability in unused.ToList())
            {
                (notes, enemy) = Meet(asset.typeId);
                Use(notes, enemy, ability);
                book.AddRange([$"{ability}:", .. notes.Finish().Except(whole)]);
            }
            book.Add("");
        }
        book.AddRange([
            "# Arrivals",
            .. Arrive("Out of a wall", static enemy => (enemy.x, enemy.y) = (300, 1500)),
            .. Arrive(
                "Along a path",
                static enemy =>
                {
                    (enemy.x, enemy.y) = (1100, 1600);
                    enemy.arrivalPath = Way;
                }
            ),
        ]);
        AcceptedText.Check("Enemies.txt", book);
    }

    /// <summary>It is hit on its way, and in the end it has a fight with the leader.</summary>
    private List<string> Arrive(string title, Action<Entity> place)
    {
        var notes = Open(Dummy);
        var entity = new Entity
        {
            type = nameof(CharacterTypeId.BanditWarrior),
            mode = AiMode.Seek,
            level = Level,
            tags = "",
        };
        place(entity);
        var enemy = Battle.Spawn(entity);
        List<string> way = [];
        Follow(notes, enemy, 2, way);
        Hit(Actor, enemy, new() { DirectDamage = 1 });
        Follow(notes, enemy, 10, way);
        return [$"{title}: {string.Join("; ", Describe(way))}", .. notes.Finish()];
    }

    private static IEnumerable<(string Id, AbilityDef Def)> AbilitiesOf(CharacterDef def)
    {
        // Without a way to aim it, only a skill can set it off.
        if (def.SpecialAbility is { AimAssist.Length: > 0 } special)
            yield return (CharacterGo.SPECIAL_ABILITY_ID, special);
        foreach (var action in def.Actions ?? [])
            yield return (action.Id.ToLowerInvariant(), action);
    }

    /// <summary>Where the enemy stands each second, counted from the leader, and what it does there.</summary>
    private static IEnumerable<string> Describe(List<string> way)
    {
        for (var from = 0; from < way.Count; )
        {
            var same = way.Skip(from).TakeWhile(stop => stop == way[from]).Count();
            yield return same == 1 ? way[from] : $"{way[from]} for {same} s";
            from += same;
        }
    }

    private void Follow(BattleNotes notes, CharacterGo enemy, int seconds, List<string> way)
    {
        for (var second = 0; second < seconds; second++)
        {
            notes.Run(1);
            if (!Exists(enemy) || enemy.IsDead())
                continue;
            var from = enemy.Position - Actor.Position;
            way.Add(
                FormattableString.Invariant(
                    $"{enemy.CurrentBrain?.Id} at {20 * (int)MathF.Round(from.x / 20)}, {20 * (int)MathF.Round(from.y / 20)}"
                )
            );
        }
    }

    private (BattleNotes Notes, CharacterGo Enemy) Meet(CharacterTypeId type)
    {
        var notes = Open(Dummy);
        var enemy = Battle.Spawn(
            new Entity
            {
                type = type.ToString(),
                x = Actor.Position.x - 60,
                y = Actor.Position.y + 130,
                mode = AiMode.Stroll,
                level = Level,
                tags = "",
                combatGroupName = "pack",
            }
        );
        return (notes, enemy);
    }
}
