/*
 * Holds the state of one pull and carries it to clients. The component creates it on the server,
 * moves the character by it each tick and ends it; Serialize writes the state, and Deserialize
 * rebuilds it on a client, where it then runs on its own Timer. Start and Release let the holder
 * of a top-priority pull control it, and both act through the component so that its pending flag
 * stays right.
 */
using Network;

public sealed partial class PullComponent
{
    public sealed class PullRequest(PullComponent pullComponent)
    {
        public enum PullType
        {
            /// <summary>
            /// Keeps its speed when an obstacle shortens the distance, so it arrives sooner.
            /// </summary>
            ConstantSpeed = 0,

            /// <summary>Slows down when an obstacle shortens the distance.</summary>
            ConstantTime = 1,
        }

        public uint RemoteControlTicket;
        public PullType Type;

        /// <summary>Null on clients.</summary>
        public CollisionParams? CollisionParams;
        public Vec2 PullFromPosition;
        public Vec2 PullTowardsPosition;
        public float Speed;
        public float Duration;
        /// <summary>
        /// Not sent, so a client's copy starts from 0.
        /// </summary>
        public float Timer;

        /// <summary>The pull counts as an external influence on the character's brain.</summary>
        public bool Constrained;
        public string Pose = "";
        public bool Paused;
        public bool ReachedTarget;

        private readonly PullComponent _pullComponent = pullComponent;

        /// <summary>Starts a paused pull.</summary>
        public void Start()
        {
            if (!Paused)
                return;
            Paused = false;
            _pullComponent.OnPullStarted(this);
        }

        /// <summary>Releases this top-priority pull. If it is over and another has taken its place, that one is left alone.</summary>
        public void Release(bool syncToClient)
        {
            // With no top-priority pull at all the call still goes through, so that syncToClient
            // can make the server send the empty state.
            if (_pullComponent._topPriorityPull is null || _pullComponent._topPriorityPull == this)
                _pullComponent.ReleaseTopPriorityPull(syncToClient);
        }

        /// <summary>
        /// The initializer runs in written order, so its reads must follow the writes in Serialize
        /// exactly.
        /// </summary>
        internal static PullRequest Deserialize(TypedBinaryReader r, PullComponent owner) =>
            new(owner)
            {
                RemoteControlTicket = RemoteControlComponent.CLIENT_SIDE_PULL_TICKET,
                Type = (PullType)r.ReadInt(),
                PullTowardsPosition = r.ReadVector2AbsPos(),
                PullFromPosition = r.ReadVector2AbsPos(),
                Duration = r.ReadFloat(),
                Speed = r.ReadFloat(),
                Constrained = r.ReadBool(),
                Pose = r.ReadString(),
                Paused = r.ReadBool(),
                ReachedTarget = r.ReadBool(),
            };

        internal void Serialize(TypedBinaryWriter w)
        {
            w.WriteInt((int)Type);
            w.WriteVector2(PullTowardsPosition);
            w.WriteVector2(PullFromPosition);
            w.WriteFloat(Duration);
            w.WriteFloat(Speed);
            w.WriteBool(Constrained);
            w.WriteString(Pose);
            w.WriteBool(Paused);
            w.WriteBool(ReachedTarget);
        }
    }
}
