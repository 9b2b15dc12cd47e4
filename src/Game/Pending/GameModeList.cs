using Proto;

// TODO: the game modes' descriptors. Until they exist, starting a level goes straight to the main menu.
public sealed partial class GameModeList
{
    public SchoolLevelModeDescriptor SchooLevel { get; } = new();

    public SchoolLevelModeDescriptor? GetDescriptor(GameplayConfig.Types.GameModeType mode) => SchooLevel;

    public void TriggerStartFlow(bool pickLoadout, GameModeClientFlow flow) => TriggerRetryFlow(flow);

    public void TriggerRetryFlow(GameModeClientFlow? flow)
    {
        Init.Instance.GameActions.Queue(new GameActionMainMenu());
        Init.Instance.GameActions.Start(false);
    }
}
