// TODO: replaced by the bot players.
public sealed partial class PlayerGo
{
    public void SetUpBotObjects() { }

    /// <summary>Stops a drag of the client's bot, because the user takes over.</summary>
    public void CancelBotAction() { }

    public void EmoteOnCharacterDied(CharacterGo target, CharacterGo? source, CombatMaths.TeamId sourceTeam) { }

    /// <summary>Each step while the level is not paused: the runner, the picker and then a server bot's cycle.</summary>
    private void TickBot() { }

    /// <summary>Each frame: the runner unless the level is paused, and the emoter.</summary>
    private void UpdateBot() { }
}
