/*
 * Checks how a character definition builds its animation table and when a variation overrides its
 * values.
 */
using static CharacterGo;

public class CharacterDefTests : GameTest
{
    [Fact]
    public void Poses_are_found_by_name_and_the_first_of_a_name_stays()
    {
        var walk = new AnimationDef();
        // The second "Walk", the null entry and the one without an Id make the three errors
        // claimed below; WalkAnim keeps its place.
        var def = new CharacterDef
        {
            CharTypeId = "Goblin",
            WalkAnim = walk,
            Animations = [new() { Id = "Walk" }, null, new(), new() { Id = "Dance" }],
        };

        def.TransferAnimDefsNotThreadsafe();

        Assert.Same(walk, def.AnimationTable![new AnimationId("Walk")]);
        Assert.Equal(["Dance", "Stand", "Walk"], def.AnimationTable.Keys.Select(id => id.ToString()).Order());
        Assert.Equal(3, ClaimErrors().Count);
    }

    [Fact]
    public void Only_another_form_has_values_of_its_own()
    {
        var def = new CharacterDef { WalkSpeed = 7 };
        Assert.Equal(7, def.GetWalkSpeed(null));
        // A variation with the Id "default" is the normal form, so its speed of 9 is ignored.
        Assert.Equal(7, def.GetWalkSpeed(new CharacterVariationsDef { Id = "default", WalkSpeed = 9 }));
        Assert.Equal(9, def.GetWalkSpeed(new CharacterVariationsDef { Id = "Beast", WalkSpeed = 9 }));
    }
}
