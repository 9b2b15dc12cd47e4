public partial class Blackboard
{
    /// <summary>How a character comes into the battle.</summary>
    public enum ArrivalBehaviourType
    {
        None = 0,
        Spawning = 1,
        FollowPath = 2,
        GetOntoPathfinder = 3,
        Animate = 4,
    }
}
