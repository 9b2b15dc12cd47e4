/*
 * Stores and reads loadouts by id in a list whose length decides which ids are valid. Ids out of
 * range change nothing and log an error, which the tests collect through ClaimErrors.
 */
using Proto;
using Proto.Player.Progress;

public class GameProgressTests : GameTest
{
    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void Only_loadouts_within_the_servers_list_can_be_read_and_stored(int id, bool valid)
    {
        var progress = new GameProgress { LoadoutsById = { new LevelLoadout(), new LevelLoadout(), new LevelLoadout() } };
        var before = progress.Clone();
        // The leader makes this loadout differ from the empty ones; without it a successful store
        // would not show in the comparison with before.
        var loadout = new LevelLoadout { HeroLeader = 5 };

        progress.StoreLoadout((LoadoutId)id, loadout);

        Assert.Same(valid ? loadout : null, progress.GetLoadout((LoadoutId)id));
        Assert.Equal(valid, !progress.Equals(before));
        // An invalid id is reported twice, once by the store and once by the read.
        Assert.Equal(valid ? 0 : 2, ClaimErrors().Count);
        Assert.Equal(3, progress.LoadoutsById.Count);
    }

    [Fact]
    public void A_loadout_out_of_reach_is_reported_by_name()
    {
        new GameProgress().GetLoadout(LoadoutId.CampaignEasy);
        new GameProgress().StoreLoadout(LoadoutId.MagicTower, new LevelLoadout { HeroLeader = 5 });

        Assert.Equal(
            ["Error getting loadout with id CampaignEasy", """Error storing loadout { "heroLeader": 5 } with id MagicTower"""],
            ClaimErrors()
        );
    }
}
