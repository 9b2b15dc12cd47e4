/*
 * Checks what happens around a character's death: chained death powers, armour that takes damage
 * before health, and a hero who falls and is revived. The tests hurt characters directly through
 * the shared tools and then step the battle until the outcome can be read. The revival is also
 * checked on a client's replica, with and without mirroring.
 */
using LevelData;
using Proto;
using static CharacterGo;

public class DeathTests : BattleTest
{
    [Fact]
    public void Two_barrels_in_reach_of_each_other_explode_once_each()
    {
        Define(
            CharacterTypeId.ExplodingBarrel,
            """
            "ArcheType": "Building", "RegularAttack": null, "DeathPower": { "IsAoe": true, "RangeFilter": "Medium", "BaseDamage": 200 }
            """
        );
        Start();
        CharacterGo[] barrels =
        [
            Battle.Spawn(CharacterTypeId.ExplodingBarrel, 560, 2500),
            Battle.Spawn(CharacterTypeId.ExplodingBarrel, 640, 2500, crew: AiCrew.PlayerCrew1),
        ];
        CharacterGo[] bystanders =
        [
            Battle.Spawn(TestCharacters.Dummy, 600, 2580, AiMode.Coma),
            Battle.Spawn(TestCharacters.Dummy, 600, 2420, AiMode.Coma, AiCrew.PlayerCrew1),
        ];
        Battle.Step(2);
        List<CharacterGo> died = [],
            gone = [];
        Battle.Server.GameplayEvents.AddOnCharacterDied((target, _, _) => died.Add(target));
        Battle.Server.GameplayEvents.AddOnCharacterDiedAndGone(gone.Add);

        barrels[0].Hurt(1000);
        Battle.SecondsUntil(() => !barrels.Any(Objects.Exists), 10);

        // The second barrel comes first because the first one's blast kills it before the first
        // one's own death is reported.
        Assert.Equal([barrels[1], barrels[0]], died);
        Assert.Equal(barrels.ToHashSet(), gone.ToHashSet());
        Assert.Equal(2, gone.Count);
        // From 1000 health, 800 means exactly one blast of 200 for each bystander.
        Assert.All(bystanders, static bystander => Assert.Equal(800, bystander.Hitpoints));
    }

    [Fact]
    public void Armour_is_replaced_not_added_and_is_hit_first()
    {
        var hero = Start().Hero;
        // The weaker armour neither adds to the stronger nor lowers it: 100 - 70 leaves 30. Of the
        // second hit, 30 goes to the armour and 40 to health, which leaves 960.
        hero.ReceiveArmor(100);
        hero.ReceiveArmor(60);
        hero.Hurt(70);
        Assert.Equal((30, 1000), (hero.Armor, hero.Hitpoints));
        hero.Hurt(70);
        Assert.Equal((0, 960), (hero.Armor, hero.Hitpoints));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fallen_hero_is_kept_and_comes_back_at_the_same_place_on_every_side(bool mirrored)
    {
        var hero = Start(new() { Heroes = [TestCharacters.Hero, TestCharacters.Ranged] }).Hero;
        var client = Battle.AddClient(mirrored);
        var replica = client.Find(hero)!;
        // The stun is there so that the check below can show that death clears side effects.
        hero.Under(CombatMaths.SideEffectId.Stunned).Hurt(5000);
        Battle.Run(6);
        Assert.All(
            [hero, replica],
            static side =>
                Assert.Equal(
                    (AliveState.Dead, 0, CombatMaths.SideEffectId.None),
                    (side.Alive, side.Hitpoints, side.SideEffectComponent.ActiveSideEffects)
                )
        );

        var place = new Vec2(300, 900);
        hero.Revive(place, false);
        Battle.SecondsUntil(() => !replica.IsDead(), 1);

        // A mirrored client has its own coordinates, so the replica's position is converted before
        // it is compared.
        Assert.InRange(Vec2.Distance(client.ToServer(replica.Position), place), 0, 30);
        Assert.Equal(1000, replica.Hitpoints);
        var enemy = Battle.Spawn(TestCharacters.Melee, 300, 1100);
        Battle.SecondsUntil(enemy.IsDead, 10);
        // The enemy's death alone would not show that the revived hero fights again.
        Assert.True(hero.Analytics.DamageDealt > 0);
    }
}
