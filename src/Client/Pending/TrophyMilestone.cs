using Brightoak.UI;

// TODO: the badge of a milestone on the trophy road.
public partial class TrophyMilestone : Component, ITemplate
{
    public void Build(UiRect root) => root.Sized(76, 76).Image("icon_trophy", 76);

    public void Setup(int requiredTrophies, Proto.Config.TrophyProgress.Types.Item.Types.RequirementIcon mode, int level) { }
}
