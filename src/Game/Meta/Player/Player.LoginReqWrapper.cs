using Proto.Api.Session;

public sealed partial class Player
{
    /// <summary>One attempt to log in.</summary>
    public sealed class LoginReqWrapper : WaitObject
    {
        public enum EState
        {
            GAME_SERVICE_AUTH = 0,
            LOGIN_SENT = 1,
            LOGIN_SUCCESS = 2,
            LOGIN_FAILED = 3,
        }

        public EState State { get; set; }
        public string? DevError { get; set; }

        /// <summary>Request and reply hold credentials; never log either.</summary>
        public Session.ApiCall<LoginRequest, LoginResponse>? Req { get; set; }

        public override bool KeepWaiting => State < EState.LOGIN_SUCCESS;
    }
}
