/*
 * Defines the numbers by which server and clients name the level's commands, and sorts those that
 * arrive. A sender starts with BuildCommand, writes the values and calls Send; at the other end
 * OnCommand handles the client's answer itself, passes staged fights to the game mode and leaves
 * the rest to OnClientCommand. A payload carries no field names, so each branch must read the same
 * types in the same order as the sender wrote them.
 */
using Network;

/// <summary>The level's numbered commands. All but <see cref="CmdContinue"/> go from the server to the clients.</summary>
public sealed partial class LevelGo
{
    /// <summary>
    /// These numbers travel over the connection, so server and clients must agree on them. Give a
    /// new command an unused number, and don't renumber the others.
    /// </summary>
    public const int CmdGameover = 1;

    /// <summary>A client's answer to the offer to go on after a lost battle.</summary>
    public const int CmdContinue = 2;
    public const int CmdDisplayTitle = 101;
    public const int CmdLockCamera = 102;
    public const int CmdUnlockCamera = 103;
    public const int CmdSetCameraZoomValue = 104;
    public const int CmdSetFadeOverlayValue = 105;
    public const int CmdStartStopEffectsWithTag = 106;
    public const int CmdStartSkeletonAnim = 108;
    public const int CmdUpdateSkeletonAnim = 109;
    public const int CmdStopSkeletonAnim = 110;
    public const int CmdSetCameraLeadingDistOffset = 111;
    public const int CmdDisplaySpeechBubble = 112;
    public const int CmdSetEncounterCompletedCheat = 113;
    public const int CmdSetUiElementActive = 114;
    public const int CmdTriggerVfx = 115;
    public const int CmdTriggerVfxOnCharacters = 116;
    public const int CmdDeactivateSwitchableCollision = 117;
    /// <summary>
    /// Keeps its number, but OnCommand only logs an error when it arrives.
    /// </summary>
    public const int CmdCharacterDied = 200;
    public const int CmdMagicTowerFloorChange = 201;
    public const int CmdMagicTowerFloorChangeEnd = 202;
    public const int CmdDisplayEvent = 204;
    /// <summary>
    /// This number and the next three must stay contiguous, since OnCommand recognises staged
    /// fights by the range from 205 to 208.
    /// </summary>
    public const int CmdStagedFightStartFight = 205;
    public const int CmdStagedFightStartStage = 206;
    public const int CmdStagedFightEndStage = 207;
    public const int CmdStagedFightCompleteFight = 208;
    public const int CmdServerCreatedAll = 210;
    public const int CmdStopClientEffectsAtEndLevel = 211;

    /// <summary>
    /// Server only. The event writes its own payload, which UiEvent.Deserialize reads back in
    /// OnClientCommand, so the two must change together.
    /// </summary>
    public void DisplayUiEvent(UiEvent uiEvent)
    {
        AssertIsServer();
        var command = BuildCommand(CmdDisplayEvent);
        uiEvent.Serialize(command);
        command.Send();
    }

    /// <summary>
    /// The answer to the continue offer is the one command accepted from a client. This checks the
    /// number only; whether the answer still applies is decided in OnContinue.
    /// </summary>
    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => cmd == CmdContinue;

    public override void OnCommand(int cmd, TypedBinaryReader payload)
    {
        switch (cmd)
        {
            case CmdContinue:
                AssertIsServer();
                OnContinue(payload.ReadBool());
                break;
            case CmdLockCamera
            or CmdUnlockCamera
            or CmdSetCameraZoomValue
            or CmdSetCameraLeadingDistOffset
            or CmdSetEncounterCompletedCheat:
                // Reserved: the camera operator replicates these now.
                AssertIsServer();
                break;
            case CmdCharacterDied:
                Log.Level.Error($"LevelGo.OnCommand: deprecated command {cmd}");
                break;
            // The payload is passed on unread, so the game mode reads it from its first value.
            // Command 207, for example, lies in the range and lands here.
            case >= CmdStagedFightStartFight and <= CmdStagedFightCompleteFight:
                GameMode.OnCommand(cmd, payload);
                break;
            // What has no case above must be meant for a client, so a new command from client to
            // server needs its own case here and in AcceptsCommandFrom.
            default:
                AssertIsClient();
                OnClientCommand(cmd, payload);
                break;
        }
    }

    private void OnClientCommand(int cmd, TypedBinaryReader r)
    {
        switch (cmd)
        {
            case CmdGameover:
                ReadGameOver(r);
                break;
            case CmdDisplayTitle:
                ShowTitle(r);
                break;
            case CmdSetFadeOverlayValue:
                // Arguments are evaluated from left to right, so the first float read is
                // BeginFade's first argument. Without a scene or its UI the call is skipped and
                // neither is read.
                ClientLevelScene?.LevelUi?.BeginFade(r.ReadFloat(), r.ReadFloat());
                break;
            case CmdStartStopEffectsWithTag:
                // Named arguments are evaluated in the order written here, so the flag is read
                // before the tag whatever the order of the method's parameters. Swapping them
                // would break the reading.
                SetStateOfVfxWithTag(shouldStart: r.ReadBool(), tag: r.ReadString());
                break;
            case CmdStartSkeletonAnim:
                StartBanner(r);
                break;
            case CmdUpdateSkeletonAnim:
                UpdateBanner(r);
                break;
            case CmdStopSkeletonAnim:
                StopBanner(r.ReadString());
                break;
            case CmdDisplaySpeechBubble:
                // The payload is text, float, integer and character type, in that order.
                ShowSpeechBubble(r.ReadString(), r.ReadFloat(), r.ReadInt(), (Proto.CharacterTypeId)r.ReadUInt());
                break;
            case CmdSetUiElementActive:
                SetUiElementActive((Proto.UIElementId)r.ReadUInt(), r.ReadBool());
                break;
            case CmdTriggerVfx:
                PlayAtMarkers(r.ReadString(), r.ReadString());
                break;
            case CmdTriggerVfxOnCharacters:
                PlayOnCharacters(r.ReadString(), r.ReadString(), r.ReadBool());
                break;
            case CmdDeactivateSwitchableCollision:
                // An empty name is ignored here; an unknown one gets a warning from
                // DeactivateSwitchableCollision.
                if (r.ReadString() is { Length: > 0 } name)
                    DeactivateSwitchableCollision(name);
                break;
            // A game mode that is no IFloorChangeListener ignores this, and the number is then not
            // read.
            case CmdMagicTowerFloorChange:
                (GameMode as IFloorChangeListener)?.OnFloorChangeStartCommand(r.ReadInt());
                break;
            case CmdMagicTowerFloorChangeEnd:
                (GameMode as IFloorChangeListener)?.OnFloorChangeEndCommand();
                break;
            case CmdDisplayEvent:
                ClientLevelScene?.UiEvents.Display(UiEvent.Deserialize(r));
                break;
            case CmdServerCreatedAll:
                // Only notes that the message has come; nothing else happens at this point.
                _clientReceivedServerCreateAll = true;
                break;
            case CmdStopClientEffectsAtEndLevel:
                ClearPresentation();
                break;
            default:
                Log.Level.Error($"LevelGo.OnCommand: unknown command {cmd}");
                break;
        }
    }
}
