/*
 * Runs the same public methods on both sides of the connection: on a client they send a command,
 * on the server they act. Auto-play and speed requests are checked against the director, then
 * stored locally, so a client's value is what it asked for. A client's concession only travels to
 * the server, whose handler checks that the level may be left and then calls ConcedeDefeat again.
 * Emotes go through the server to the clients, and MaySendEmote meters them with an allowance that
 * refills over time.
 */
using Proto;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

// Auto-play, game speed, conceding and emotes. All of these stay open while the battle is paused.
public sealed partial class PlayerGo
{
    /// <summary>More than a finger can send, also when a slow line delivers several together.</summary>
    private const float MaxEmotesAtOnce = 5,
        EmotesPerSecond = 4;

    public bool CurrentAutoPlayEnabled { get; private set; }
    public GameSpeedMode CurrentGameSpeedMode { get; private set; }

    private DirectorGo? Director => LevelScene.Registry.Director;

    public void SetAutoPlayMode(bool enable)
    {
        // Without a director the comparison with true fails, so enabling is refused. A refused
        // request is not dropped: it goes on as false, which is stored and, on a client, sent.
        // Switching off needs no permission.
        if (enable && Director?.CanEnableAutoPlay != true)
        {
            LogFault(Log.Director, CmdSetAutoPlayMode, $"Auto mode {enable} requested for game mode that does not support it");
            enable = false;
        }
        Log.Director.Log(
            IsServer ? $"Server requested to set auto play mode {enable}" : $"Client requesting auto play mode to be changed to {enable}"
        );
        CurrentAutoPlayEnabled = enable;
        if (IsClient)
            BuildCommand(CmdSetAutoPlayMode).WriteBool(enable).Send();
    }

    /// <summary>A client only asks: its time scale follows the server's director.</summary>
    public void SetGameSpeedMode(GameSpeedMode mode)
    {
        // An enum variable can hold any number, so the two accepted modes are named here. Unlike
        // auto-play, a refused speed leaves the current mode as it was.
        if (mode is not (GameSpeedMode.Speed1X or GameSpeedMode.Speed2X))
        {
            LogFault(Log.Director, CmdSetGamePlaySpeedMode, $"Invalid Auto mode {mode} requested");
            return;
        }
        // Only the double speed needs the director's consent; going back to Speed1X passes even
        // without a director.
        if (mode == GameSpeedMode.Speed2X && Director?.CanChangeGameSpeed != true)
        {
            LogFault(
                Log.Director,
                CmdSetGamePlaySpeedMode,
                $"Auto mode {mode} requested for game mode that does not support changing the game speed"
            );
            return;
        }

        Log.Director.Log(
            IsServer ? $"Server requested to set game speed mode {mode}" : $"Client requesting game speed mode to be changed to {mode}"
        );
        CurrentGameSpeedMode = mode;
        if (IsServer)
            Director?.SetGameSpeedTimeScale(mode == GameSpeedMode.Speed2X ? 2 : 1);
        else
            BuildCommand(CmdSetGamePlaySpeedMode).WriteUInt((uint)mode).Send();
    }

    public void ConcedeDefeat()
    {
        // The client changes nothing itself. The server's handler calls this method again and
        // reaches the lines below.
        if (IsClient)
        {
            BuildCommand(CmdConcedeDefeat).Send();
            return;
        }
        _tutorial.Disable();
        GameMode.ConcedeDefeat(Team);
    }

    public void SendMultiplayerEmote(EmoteId emoteId)
    {
        AssertIsClient();
        BuildCommand(CmdShowEmoteIcon).WriteInt((int)emoteId).Send();
    }

    /// <summary>The server passes an emote on to all clients; each shows it unless its own player sent it.</summary>
    public void OnCmdShowEmoteIcon(EmoteId emoteId)
    {
        if (emoteId == 0 || !Enum.IsDefined(emoteId))
            return;
        if (IsServer)
            BuildCommand(CmdShowEmoteIcon).WriteInt((int)emoteId).Send();
        else if (!IsLocalPlayer)
            ClientLevelScene?.ShowRemoteEmote(emoteId);
    }

    private bool MaySendEmote()
    {
        var now = Clock.UnscaledTime;
        // Time since the last call earns allowance, up to the cap. With 0.5 left and 0.25 s gone,
        // it becomes 0.5 + 0.25 * 4 = 1.5; the emote costs 1 and leaves 0.5. Unscaled time keeps
        // the rate the same at double speed.
        _emoteAllowance = MathF.Min(_emoteAllowance + (now - _lastEmoteAt) * EmotesPerSecond, MaxEmotesAtOnce);
        // Moved on even when the emote is refused, because the elapsed time has already been
        // credited and would otherwise count twice.
        _lastEmoteAt = now;
        if (_emoteAllowance < 1)
            return false;
        _emoteAllowance--;
        return true;
    }

    // Skipping the school level is a concession too.
    private void OnCmdConcedeDefeat()
    {
        // A missing level configuration counts as allowing the exit, since null is not false. The
        // school level passes whatever the other two conditions say.
        if (
            (GameMode.LevelConfig?.CanExitLevel != false && GameMode.AllowLevelEnds)
            || LevelScene.GameplayConfig.Mode == GameplayConfig.Types.GameModeType.SchoolLevel
        )
            ConcedeDefeat();
    }
}
