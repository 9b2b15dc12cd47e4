// TODO: the client's start and end flows. Until they exist, starting a level goes straight to the main menu.
public abstract partial class GameModeDescriptor
{
    public void TriggerStartFlow(bool pickLoadout, GameModeClientFlow clientFlow)
    {
        Init.Instance.GameActions.Queue(new GameActionMainMenu());
        Init.Instance.GameActions.Start(false);
    }

    public virtual GameModeClientFlow CreateFlow(Proto.GameplayConfig config) => new() { GameplayConfig = config };

    public virtual void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) { }

    public virtual void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) { }
}
