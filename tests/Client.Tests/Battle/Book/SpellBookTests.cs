using Brightoak.Content.Configuration;
using Proto;

/// <summary>
/// Spells.txt holds what each card does: first among the foes and by a tower, and five seconds later among the friends. After each cast a
/// foe and the leader exchange blows, and in the end the foe who was hit by both casts dies.
/// </summary>
public sealed class SpellBookTests : BookTest
{
    [Fact]
    public void Cards_do_what_they_should()
    {
        var book = new List<string>();
        CharacterTypeId.DefensiveTower.GetCharacterDef()!.RegularAttack = null;
        foreach (var spell in Roster.Spells.Select(static row => row.Id))
        {
            var notes = Open(Dummy, spell);
            notes.IsOpen = false;
            Battle.Spawn(CharacterTypeId.DefensiveTower, Actor.Position.x + 170, Actor.Position.y + 170, level: Level);
            notes.IsOpen = true;
            foreach (var place in new[] { Foes[0].Position + new Vec2(20, 40), Actor.Position })
            {
                Cast(notes, spell, place);
                notes.Run(2);
                Strike(Foes[0], Actor);
                Strike(Actor, Foes[0]);
                notes.Run(3);
            }
            // Whatever both casts have left on it.
            Foes[0].DieOnServer(null, CombatMaths.TeamId.None, "test", true);
            notes.Run(1);
            notes.RunOut();
            book.AddRange([$"# {spell}", .. notes.Finish(), ""]);
        }
        AcceptedText.Check("Spells.txt", book);
    }

    private void Cast(BattleNotes notes, SpellTypeId spell, Vec2 place)
    {
        Battle.Player.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
        notes.ForgetPoints();
        Battle.Call(
            Battle.Player,
            PlayerGo.CmdCastSpell,
            writer =>
            {
                writer.WriteInt((int)spell).WriteInt(0).WriteInt(0).WriteVector2(place);
                writer.WriteInt(0);
            }
        );
    }
}
