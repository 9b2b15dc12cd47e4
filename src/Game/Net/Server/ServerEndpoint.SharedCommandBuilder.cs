namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>Queues a finished call on its target, to go out with the next tick.</summary>
    private sealed class SharedCommandBuilder : CommandBuilder
    {
        private readonly ServerEndpoint _endpoint;

        public SharedCommandBuilder(ServerEndpoint endpoint)
            : base(null)
        {
            _endpoint = endpoint;
            SetOnDone(OnDone);
        }

        /// <summary>The target; null drops the call.</summary>
        public SyncedObjectInfo? ObjInfo { get; set; }

        private void OnDone(bool send)
        {
            if (send)
                ObjInfo?.QueuedCommands.AddSegment(ArraySegment);
            ObjInfo = null;
            _endpoint._sharedCommandBuilder ??= this;
        }
    }
}
