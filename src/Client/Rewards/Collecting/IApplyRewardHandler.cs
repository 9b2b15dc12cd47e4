namespace Brightoak.UI;

/// <summary>A widget through which the player collects a prize.</summary>
public interface IApplyRewardHandler
{
    /// <summary>Where the flying icons start.</summary>
    Vec3 RewardWorldPoint { get; }

    /// <summary>Called after the last step, also when the server has refused the reward.</summary>
    void OnRewardApplyFinished();
}
