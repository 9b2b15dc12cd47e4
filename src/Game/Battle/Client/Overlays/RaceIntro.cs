/*
 * Turns the time of the level's phases into a row of titles. A phase change sets the timer or
 * switches it off, Tick derives the title state from the time left, and SetTitleState shows the
 * banner of a new state and plays its sound. Titles end by themselves, so a new state does not
 * take the old one down. SetPlayers has to come while at least 3.9 seconds are left, or the
 * players are not shown. Without a ClientLevelScene the states still advance, but nothing is seen
 * or heard.
 */
using static LevelSkeletonAnimations;
using Phase = LevelPhase.Phase;

/// <summary>Opens a two-player battle on a client: the players' names, "get ready", a countdown and "go".</summary>
public sealed class RaceIntro : GameModeComponent
{
    public enum TitleState
    {
        Unknown = 0,
        ShowPlayers = 1,
        GetReady = 2,
        C3 = 3,
        C2 = 4,
        C1 = 5,
        Go = 6,
        Off = 7,
    }

    /// <summary>
    /// The three lengths match the gaps between Tick's thresholds: 1.9 to 1.3, 1.3 to 0.7, and 0.7
    /// to 0. Change both together, as nothing links them.
    /// </summary>
    public const float Countdown3Time = 0.6f;
    public const float Countdown2Time = 0.6f;
    public const float Countdown1Time = 0.7f;
    public const string SkeletonName = "Multiplayer_Signposting";
    public const string SkeletonPool = "UI/InGame/MultiplayerSignposting";
    private const float Inactive = -1;

    private readonly LevelPhase _phase;
    private readonly ClientLevelScene? _scene;
    private readonly float _preparePhaseTotalTime;
    private readonly float _goShownTime;
    private List<PlayerGo> _players = [];
    private float _raceModeTimer = Inactive;

    public RaceIntro(GameModeBase gameMode, float preparePhaseTotalTime, float goShownTime)
        : base(gameMode)
    {
        _phase = gameMode.LevelPhase;
        _scene = gameMode.LevelGo.LevelScene as ClientLevelScene;
        _preparePhaseTotalTime = preparePhaseTotalTime;
        _goShownTime = goShownTime;
        _scene?.SkeletonAnimations.PrepareSkeletonAnim(SkeletonName, SkeletonPool);
    }

    public TitleState State { get; private set; }

    public void SetPlayers(IEnumerable<PlayerGo> players) => _players = [.. players];

    /// <summary>
    /// Entering Preparing with 2 of 5 seconds gone sets the timer to 3. If no time is left, or on a
    /// change other than into Preparing or from there to Running, the titles are switched off.
    /// </summary>
    public override void OnGamePhaseChange(Phase fromPhase, Phase toPhase) =>
        _raceModeTimer = (fromPhase, toPhase) switch
        {
            (_, Phase.Preparing) when _phase.CurrentTimer < _preparePhaseTotalTime => _preparePhaseTotalTime - _phase.CurrentTimer,
            (Phase.Preparing, Phase.Running) => _goShownTime,
            _ => Inactive,
        };

    public override void Tick()
    {
        if (_raceModeTimer < 0)
            return;
        if (_phase.CurrentPhase == Phase.Running)
        {
            // Counts Go down in fixed steps. The step that reaches 0 or less sets Off, and a
            // negative rest stops Tick from then on.
            _raceModeTimer -= Ticker.Dt.Fixed;
            SetTitleState(_raceModeTimer > 0 ? TitleState.Go : TitleState.Off);
        }
        else if (_phase.CurrentPhase == Phase.Preparing)
        {
            // Read from the phase's clock instead of being counted down. The floor of 0 keeps it
            // from turning negative, which would mean inactive, so C1 stays until the phase
            // changes.
            _raceModeTimer = MathF.Max(_preparePhaseTotalTime - _phase.ClientTimer, 0);
            // With 5 seconds in all, a clock of 1 leaves 4 and shows the players, 2 leaves 3 for
            // GetReady, 3.5 leaves 1.5 for C3, and 4.5 leaves 0.5 for C1. Without players,
            // GetReady fills the first part too.
            SetTitleState(
                _raceModeTimer switch
                {
                    >= 3.9f when _players.Count > 0 => TitleState.ShowPlayers,
                    >= 1.9f => TitleState.GetReady,
                    >= 1.3f => TitleState.C3,
                    >= 0.7f => TitleState.C2,
                    _ => TitleState.C1,
                }
            );
        }
    }

    public void SetTitleState(TitleState newState)
    {
        // Tick asks for the same state again and again; only a change may start a banner and its
        // sound.
        if (newState == State)
            return;
        Log.GameMode.Log($"Setting countdown to {newState}");
        switch (newState)
        {
            case TitleState.Unknown or TitleState.Off:
                break;
            case TitleState.ShowPlayers:
                Show(
                    "Versus",
                    "showplayers",
                    new()
                    {
                        DisplayDuration = 1.5f,
                        AttachedObjects = CreatePlayerUis(),
                        AttachedTexts = [Text("Versus", "Versus/VS", LocalizationEntries.SKELETON_VS, 15, 100, new Vec2(265, 100))],
                    }
                );
                break;
            case TitleState.GetReady:
                Show(
                    "GetReady",
                    "getready",
                    new()
                    {
                        AttachedTexts = [Text("GetReady", "GetReady", LocalizationEntries.SKELETON_GET_READY, 15, 100, new Vec2(460, 120))],
                    }
                );
                break;
            case TitleState.C3:
                ShowDigit("3", Countdown3Time);
                break;
            case TitleState.C2:
                ShowDigit("2", Countdown2Time);
                break;
            case TitleState.C1:
                ShowDigit("1", Countdown1Time);
                break;
            case TitleState.Go:
                var word = Text("GO", "G", LocalizationEntries.SKELETON_GO, 150, 300, new Vec2(600, 350));
                // One word replaces the images of both letters, so it is placed on the bone and
                // not where the G was.
                word.ApplySlotOffset = false;
                // The second text has a maximum size of 0, so its label stays hidden and it only
                // empties the slot O.
                Show(
                    "GO",
                    "go",
                    new()
                    {
                        AttachedTexts =
                        [
                            word,
                            new()
                            {
                                BoneId = "GO",
                                SlotId = "O",
                                LocalizedKey = LocalizationEntries.EMPTY,
                            },
                        ],
                    }
                );
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(newState), newState, null);
        }
        State = newState;
    }

    private static AttachedTextParams Text(
        string bone,
        string slot,
        LocalizationGlobals.LocalizedKey key,
        float minSize,
        float maxSize,
        Vec2 size
    ) =>
        new()
        {
            BoneId = bone,
            SlotId = slot,
            LocalizedKey = key,
            FontSizeMin = minSize,
            FontSizeMax = maxSize,
            FontColor = Color.White,
            RectSize = size,
        };

    private void ShowDigit(string digit, float duration) =>
        Show(
            "Countdown",
            "countdown",
            new()
            {
                Slots = new() { ["Counter01"] = digit, ["Counter01_Echo"] = digit },
                ResetAnimationStateAfterPlaying = true,
                DisplayDuration = duration,
            }
        );

    private void Show(string prefix, string stinger, AnimationParams parameters)
    {
        if (_scene is null)
            return;
        // The preparation takes the same time at every game speed.
        parameters.InRealTime = _phase.CurrentPhase == Phase.Preparing;
        // The empty id makes each title a banner of its own, which queues its exit and ends by
        // itself.
        _scene.SkeletonAnimations.DisplayLevelTriggerSkeletonAnim(SkeletonName, "", prefix, parameters);
        GlobalAudioHandler.Instance?.HandleTitleAudio("st_stinger_level_start_" + stinger);
    }

    private List<AttachedObjectParams> CreatePlayerUis()
    {
        List<AttachedObjectParams> plates = [];
        // Zip stops at the shorter list, so a player without a plate is left out. The bones count
        // from 1: Player1_info, then Player2_info.
        foreach (var (ui, player) in (_scene?.LevelUi.RaceIntroPlayerUis(_players.Count) ?? []).Zip(_players))
        {
            ui.Setup(player.DisplayName, player.DisplayClanName, player.DisplayClanBanner, player.HideClan);
            plates.Add(new AttachedObjectParams { BoneId = $"Player{plates.Count + 1}_info", SceneObject = ui.Object });
        }
        return plates;
    }
}
