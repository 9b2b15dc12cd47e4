/*
 * Runs the start of a battle on the client as a chain of queued actions. TriggerStartFlow opens
 * the loadout modal or goes straight on, and both ways meet in OnStartRequest, which queues the
 * first action and starts the sequencer. A changed loadout goes to the server first, and only its
 * accepted reply queues the mode's own start. Modes that ask the server for a start wrap the call
 * in WaitForStart, so that an error reply or a failed call ends in AbandonStart. The
 * GameModeClientFlow carries the configuration and the players' choices from step to step.
 */
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Session;

// From a mode's screen to the battle scene: choose a loadout, store it, then run the mode's own start.
public abstract partial class GameModeDescriptor
{
    /// <summary>
    /// Looked up through Init.Instance on every use, so that a descriptor shared between battles
    /// keeps no player of its own. These three need a running application.
    /// </summary>
    protected static Player Player => Init.Instance.Player;
    protected static SessionClient Server => Player.SessionClient;
    protected static GameActionSequencer Actions => Init.Instance.GameActions;

    public abstract GameModeClientFlow CreateFlow(GameplayConfig config);

    /// <summary>Returns null if there is nothing to wait for.</summary>
    public abstract GameActionBase? CreateLevelStartAction(GameModeClientFlow clientFlow);

    /// <summary>
    /// Loads the scene with no server call and no match id. Modes that need more for a dev start
    /// override it.
    /// </summary>
    public virtual GameActionBase CreateDevStartAction(GameModeClientFlow flow) =>
        new GameActionCallback(_ => ClientLevelScene.LoadScene(flow, null));

    public void TriggerStartFlow(bool pickLoadout, GameplayConfig gameplayConfig) =>
        TriggerStartFlow(pickLoadout, CreateFlow(gameplayConfig));

    public void TriggerStartFlow(bool pickLoadout, GameModeClientFlow clientFlow)
    {
        // The flow must already carry its GameplayConfig: this and the later steps read it without
        // a null check.
        var config = clientFlow.GameplayConfig!;
        if (!pickLoadout || config.Dev?.UseDevLoadout == true)
        {
            OnStartRequest(false, null, clientFlow);
            return;
        }

        Init.ClientInterface.ShowLevelLoadoutModal(
            GetLevelLoadout(Player.GameProgress, config) ?? new LevelLoadout(),
            (changed, chosenLoadout, adReward) =>
            {
                // Must be set before OnStartRequest, which builds the start action from this flow.
                clientFlow.FreePlayAdRewardRequest = adReward;
                OnStartRequest(changed, chosenLoadout, clientFlow);
            },
            GetLoadoutId(config),
            config,
            clientFlow.FreePlayAdPlacementId
        );
    }

    public void TriggerRetryFlow(GameModeClientFlow flow) => TriggerStartFlow(false, flow);

    public void OnStartRequest(bool changed, LevelLoadout? chosenLoadout, GameModeClientFlow clientFlow)
    {
        // A multiplayer start opens the matchmaking modal instead, so it gets no loading screen.
        if (!IsMultiplayerMode())
            Init.Instance.LoadingScreen.ShowScreen();

        // All three conditions must hold for a store call. A changed loadout with SkipStoreLoadout
        // set, for example, goes straight to the mode's start.
        var first =
            changed && chosenLoadout is not null && !clientFlow.SkipStoreLoadout
                ? StoreLoadoutAndStart(chosenLoadout, clientFlow)
                : CreateStartAction(clientFlow);
        if (first is not null)
            Actions.Queue(first);
        // Runs even if nothing was queued above, because CreateLevelStartAction may return null.
        Actions.Start(false);
    }

    /// <summary>Waits for a call of the start flow. A failed or refused call ends the flow.</summary>
    protected static GameActionBase WaitForStart<TRequest, TResponse>(
        ApiCall<TRequest, TResponse> call,
        Action<TResponse, GameActionBase> onAccepted
    )
        where TRequest : IMessage
        where TResponse : class, IMessage, new() =>
        GameActionWaitForServer.New(
            call,
            (_, action) =>
            {
                // A call that got through can still carry a refusal, so the reply is checked
                // before onAccepted sees it. Only the refusal has an error modal to pass on; the
                // failure callback below passes null.
                if (ServerCall.ErrorOf(call.Response) is { } error)
                    AbandonStart(action, ErrorBroker.ReportServerError(error, call));
                else
                    onAccepted(call.Response, action);
            },
            static (_, action) => AbandonStart(action, null)
        );

    /// <summary>Ends a start flow without a battle, once the player has read the error.</summary>
    protected static void AbandonStart(GameActionBase action, Modal? errorModal)
    {
        var root = Init.Instance;
        if (root.LoadingScreen.IsVisible)
            root.Run(root.LoadingScreen.HideScreenAsync());
        action.QueueFront(new GameActionWaitForModal(errorModal));

        // A retry or a next level starts from a result scene that has already left the stack and takes no more input.
        action.QueueAfter(
            new GameActionCallback(_ =>
            {
                // Evaluated when the action runs, not when it is queued. Nothing is loaded if the
                // stack is empty, a load is already under way or the top scene's path is listed in
                // Scenes.All.
                var top = root.PeekSceneStack();
                if (top != "" && !root.IsLoadingScene() && Scenes.All.All(scene => scene.Path != top))
                    root.LoadScene(top, false);
            })
        );
    }

    /// <summary>Ends a start flow whose configuration or reply lacks something that the battle needs.</summary>
    protected static void AbandonIncompleteStart(GameActionBase action, string devMessage) =>
        AbandonStart(action, ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, devMessage));

    /// <summary>
    /// A cloud battle is joined through the assignment and ignores matchId; a local one uses
    /// matchId and ignores the assignment.
    /// </summary>
    protected static void LoadBattle(
        GameModeClientFlow flow,
        bool serverInCloud,
        Proto.Matchmaker.PlayerAssignment assignment,
        string matchId
    )
    {
        if (serverInCloud)
            ClientLevelScene.LoadScene(assignment, flow, null);
        else
            ClientLevelScene.LoadScene(flow, matchId);
    }

    private GameActionBase StoreLoadoutAndStart(LevelLoadout loadout, GameModeClientFlow flow)
    {
        var config = flow.GameplayConfig!;
        var request = new StoreLoadoutRequest
        {
            Loadout = loadout,
            GameMode = GetLoadoutGameModeId(),
            StoreMethod = LoadoutStoreMethod.ById,
            DoValidation = true,
            Difficulty = config.DifficultyOfLevel,
            LoadoutId = GetLoadoutId(config),
            LoadoutFilterId = config.LoadoutFilterId,
        };
        return WaitForStart(
            Server.StoreLoadout(request),
            (_, action) =>
            {
                // Written only once the server has accepted the loadout, so a refused one leaves
                // the local progress as it was.
                StoreLevelLoadoutLocally(Player.GameProgress, loadout, config);
                if (CreateStartAction(flow) is { } start)
                    action.QueueAfter(start);
            }
        );
    }

    /// <summary>
    /// DevMode takes precedence over the mode's normal start. A config without a Dev block counts
    /// as a normal start.
    /// </summary>
    private GameActionBase? CreateStartAction(GameModeClientFlow flow) =>
        flow.GameplayConfig!.Dev?.DevMode == true ? CreateDevStartAction(flow) : CreateLevelStartAction(flow);
}
