using Network;
using Proto;
using ZQChannelLogger;

// Everything that a user or a bot does reaches the server as one of these commands. Nothing in a payload is trusted.
public sealed partial class PlayerGo
{
    public const int CmdSpecialAbility = 3;
    public const int CmdCancelSquadAttack = 4;
    public const int CmdSquadAttack = 5;
    public const int CmdCastSpell = 6;
    public const int CmdReviveHero = 10;
    public const int CmdConcedeDefeat = 11;
    public const int CmdRecallSquad = 12;
    public const int CmdKillCharacter = 14;
    public const int CmdStopTutorialStep = 15;
    public const int CmdSpellCardDragStart = 16;
    public const int CmdSpellCardDragMove = 17;
    public const int CmdSpellCardDragEnd = 18;
    public const int CmdHeroAbilityDragStart = 19;
    public const int CmdHeroAbilityDragMove = 20;
    public const int CmdHeroAbilityDragEnd = 21;
    public const int CmdShowEmoteIcon = 22;
    public const int CmdSetAutoPlayMode = 23;
    public const int CmdInactivityForfeit = 24;
    public const int CmdSetGamePlaySpeedMode = 25;

    // Reserved numbers that are never sent; they are treated as unknown.
    public const int CmdSpecialTargetAbility = 7;
    public const int CmdSpecialAbilityCone = 9;
    public const int CmdCheatWin = 13;

    /// <summary>The test by which the HUD offers spells, abilities, revives and recalls.</summary>
    private bool InteractionsEnabled => !IsPaused && !GameMode.IsGameOver;

    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => sender == ClientId;

    public override void OnCommand(int cmd, TypedBinaryReader payload, float networkDelay)
    {
        if (cmd == CmdShowEmoteIcon)
        {
            var emoteId = (EmoteId)payload.ReadInt();
            if (IsClient || MaySendEmote())
                OnCmdShowEmoteIcon(emoteId);
        }
        else if (cmd != CmdCancelSquadAttack)
            OnServerCommand(cmd, payload, networkDelay);
    }

    /// <summary>Whether the player can see a position through the fog of war.</summary>
    public bool IsTargetValid(Vec2 worldPosition)
    {
        AssertIsServer();
        return !FowIsEnabled || CameraRectForAutoPlay.Contains(worldPosition);
    }

    public void AssertIsDeveloper()
    {
        if (!Developer)
            throw new NetworkStreamException("non developer tried to call development code");
    }

    public void HandleKillCharacter(CharacterGo hero) => BuildCommand(CmdKillCharacter).WriteSyncedObjectId(hero.SyncedObjectId).Send();

    private void OnServerCommand(int cmd, TypedBinaryReader payload, float networkDelay)
    {
        AssertIsServer();
        switch (cmd)
        {
            case CmdSpecialAbility:
                OnCmdSpecialAbility(payload);
                break;
            case CmdCastSpell:
                OnCmdCastSpell(payload, networkDelay);
                break;
            case CmdReviveHero:
                OnCmdReviveHero(payload.ReadSyncedObjectId());
                break;
            case CmdConcedeDefeat:
                OnCmdConcedeDefeat();
                break;
            case CmdRecallSquad:
                OnCmdRecallSquad(payload.ReadInt());
                break;
            case CmdSquadAttack or CmdKillCharacter:
                // Developer clients send these; the server does not act on them.
                break;
            case CmdStopTutorialStep:
                _tutorial.StopCurrentStep();
                break;
            case >= CmdSpellCardDragStart and <= CmdHeroAbilityDragEnd:
                OnDragReport(cmd, payload);
                break;
            case CmdSetAutoPlayMode:
                SetAutoPlayMode(payload.ReadBool());
                break;
            case CmdInactivityForfeit:
                OnInactivityForfeitCmd();
                break;
            case CmdSetGamePlaySpeedMode:
                SetGameSpeedMode((Options.Types.GameSpeedMode)payload.ReadUInt());
                break;
            default:
                LogFault(Log.Player, 0, $"Player.OnCommand: unknown command {cmd}");
                break;
        }
    }

    /// <summary>Logs a command that an honest client never sends. Of each kind only the first is logged: a flood would slow the battle.</summary>
    private void LogFault(StdChannel channel, int cmd, string text)
    {
        if (_loggedFaults.Add(cmd))
            channel.Error(text);
    }

    private void CountUserAction() => UserActivityTimer.OnAction();

    private static bool IsFinite(Vec2 v) => float.IsFinite(v.x) && float.IsFinite(v.y);

    /// <summary>The nearest position that lies on a cell of the map.</summary>
    private Vec2 ClampIntoMap(Vec2 position)
    {
        var grid = LevelScene.Pathfinder;
        return MathTools.Clamp(position, Vec2.Zero, new Vec2(grid.Width, grid.Height) * HeroSquad.CellSize - Vec2.One);
    }
}
