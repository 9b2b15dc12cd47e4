using Brightoak.UI;
using RequirementIcon = Proto.Config.TrophyProgress.Types.Item.Types.RequirementIcon;

/// <summary>The trophies that a step of the road needs: a plain number, or a milestone's badge.</summary>
public class TrophyProgressRequirement : Component, ITemplate
{
    private UiAmount _normalRoot = null!;
    private TrophyMilestone _specialMilestone = null!;

    public void Build(UiRect root)
    {
        _normalRoot = root.Sized(170, 130).Amount("icon_cup", 58, true).At(Anchor.Center);
        _specialMilestone = root.Widget<TrophyMilestone>();
        _specialMilestone.Transform.LocalScale = Vec3.One * 1.6f;
    }

    public void SetMode(int requiredTrophies, RequirementIcon mode, int level)
    {
        _normalRoot.Set(requiredTrophies).SetShown(mode == RequirementIcon.ReqNormal);
        _specialMilestone.Setup(requiredTrophies, mode, level);
    }
}
