using Brightoak.Content;
using CharacterAssets;
using LevelData;
using Proto;

/// <summary>Enemies.txt holds what each enemy does to heroes who only stand there, and what its death does.</summary>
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
            var notes = Open(Dummy);
            var enemy = Battle.Spawn(
                new Entity
                {
                    type = asset.typeId.ToString(),
                    x = Actor.Position.x - 60,
                    y = Actor.Position.y + 130,
                    mode = AiMode.Stroll,
                    level = Level,
                    tags = "",
                    combatGroupName = "pack",
                }
            );
            enemy.SetChargeNormalised(1);
            enemy.SetAlerted("test");
            notes.ForgetPoints();
            notes.Run(9);
            if (Exists(enemy) && !enemy.IsDead())
                enemy.DieOnServer(Actor, Actor.Team, "test", true);
            notes.Run(2);
            notes.RunOut();
            book.AddRange([$"# {asset.typeId}", .. notes.Finish(), ""]);
        }
        AcceptedText.Check("Enemies.txt", book);
    }
}
