/*
 * Checks the arithmetic on the three material amounts: subtracting stops at zero for each amount
 * separately, while adding and clearing change the object in place.
 */
using Proto;

public class GearUpgradeMaterialTests : GameTest
{
    [Fact]
    public void Only_amounts_that_fall_short_become_zero()
    {
        var material = new GearUpgradeMaterial
        {
            Common = 5,
            Rare = 5,
            Epic = 5,
        };

        material.Subtract(new GearUpgradeMaterial { Common = 1, Rare = 5 });
        Assert.Equal(new GearUpgradeMaterial { Common = 4, Epic = 5 }, material);

        // Common 4 - 5 and Rare 0 - 1 both fall short and become 0, while Epic still drops from 5
        // to 4. The two shortfalls give a single error.
        material.Subtract(
            new GearUpgradeMaterial
            {
                Common = 5,
                Rare = 1,
                Epic = 1,
            }
        );
        Assert.Equal(new GearUpgradeMaterial { Epic = 4 }, material);
        Assert.Single(ClaimErrors());
    }

    [Fact]
    public void Material_is_added_and_cleared()
    {
        var material = new GearUpgradeMaterial
        {
            Common = 1,
            Rare = 2,
            Epic = 3,
        };
        // Adding the object to itself must double it. The unset message field in the next call is
        // null and has to count as nothing.
        material.Add(material);
        material.Add(new Prize().GearMaterials);
        Assert.Equal(
            new GearUpgradeMaterial
            {
                Common = 2,
                Rare = 4,
                Epic = 6,
            },
            material
        );
        material.Clear();
        Assert.Equal(new GearUpgradeMaterial(), material);
    }
}
