/*
 * Steps through a mini-cut's commands with one runner for each. Construction creates the runners,
 * takes over characters if the definition asks for it, sets combat and spools to the first command
 * that has to wait. Each Tick updates that runner and, once CanPass allows it, spools on to the
 * next waiting one. The server's command index travels through PackUpdate and holds clients back
 * at synchronisation points. The owner must call Stop after the end, since reaching the end only
 * clears IsPlaying.
 */
using Network;

namespace MiniCut;

/// <summary>
/// Plays one mini-cut from its construction on. Both sides play the same commands; a client waits at synchronisation points until the
/// server has passed them, and never ends by itself.
/// </summary>
public sealed class MiniCutPlayer
{
    private readonly MiniCutDef _def;
    private readonly LevelGo _levelGo;
    private readonly Blackboard _blackboard;
    private readonly List<CommandRunnerBase> _runners;
    /// <summary>
    /// Separate from IsPlaying, which is already false when a finished player is stopped. It makes
    /// the server give back combat and the characters only once.
    /// </summary>
    private bool _hasStopped;
    private int _currentCommandIdx;
    /// <summary>
    /// Stays 0 on a client until the first update, so no synchronisation point can be passed before
    /// that.
    /// </summary>
    private int _serverCommandIdx;
    private float _runningTime;

    public MiniCutPlayer(LevelGo levelGo, MiniCutDef def, CombatMaths.TeamId teamMask, Action<MiniCutDef.EventCmdDef>? cb)
    {
        _levelGo = levelGo;
        _def = def;
        _blackboard = new Blackboard(def, levelGo, teamMask);
        // Commands mustn't be null. Creating all runners before Start means that an empty command
        // throws before combat is changed or a character grabbed.
        _runners = [.. def.Commands.Select(command => CreateRunner(command, cb))];
        Start();
    }

    public bool IsPlaying { get; private set; }
    public string Id => _def.Id;

    private string Side => _levelGo.IsServer ? "SERVER" : "CLIENT";
    private IEnumerable<CharacterGo> Characters => _levelGo.LevelScene.Registry.AllCharacters.Where(static character => Exists(character));

    /// <summary>
    /// Gives null past the end, where a client remains after its last command until it is stopped.
    /// </summary>
    public CommandRunnerBase? GetCommandRunner(int idx) => idx >= 0 && idx < _runners.Count ? _runners[idx] : null;

    public void Tick()
    {
        if (!IsPlaying)
            return;
        if (GetCommandRunner(_currentCommandIdx) is { } runner)
        {
            runner.Update(Ticker.Dt.Fixed);
            // A runner started by this spool gets its first Update in the next tick.
            if (CanPass(_currentCommandIdx))
                _currentCommandIdx = Spool(_currentCommandIdx + 1);
        }
        if (_levelGo.IsServer && _currentCommandIdx >= _runners.Count)
        {
            Log.MiniCut.LogFormat("[{0}] MiniCut {1} ran to end after time {2}", Side, Id, _runningTime);
            IsPlaying = false;
        }
        _runningTime += Ticker.Dt.Fixed;
    }

    /// <summary>Gives combat and the characters back. With <paramref name="spoolRemaining"/> the commands that are left are finished at once.</summary>
    public void Stop(bool spoolRemaining)
    {
        Log.MiniCut.Log($"[{Side}] Stopping MiniCut {Id}");
        if (IsPlaying && spoolRemaining)
        {
            // Begins with the current command, which has already run. A runner that can wait must
            // therefore override RunToEnd, as the default would call Run a second time.
            foreach (var runner in _runners.Skip(_currentCommandIdx))
                runner.RunToEnd();
        }
        IsPlaying = false;
        if (!_hasStopped && _levelGo.IsServer)
        {
            _levelGo.ServerLevelScene.Combat.Enabled = true;
            foreach (var character in Characters.Where(static character => character.IsInMinicut()))
                character.ReleaseFromMinicut(Id);
        }
        _hasStopped = true;
        // Comes after the spooling, so that effects started there are stopped too. Actors that no
        // longer exist are left out.
        foreach (var (actor, setup) in _blackboard.StartedAttachedVfx.Where(static effect => Exists(effect.Actor)))
            actor.Renderer?.StopEffect(setup);
        _blackboard.StartedAttachedVfx.Clear();
    }

    /// <summary>
    /// Exactly one int: GameMiniCuts.UnpackUpdate skips one int when a client has no player for the
    /// id, so the two must change together.
    /// </summary>
    public void PackUpdate(TypedBinaryWriter w) => w.WriteInt(_currentCommandIdx);

    public void UnpackUpdate(TypedBinaryReader r) => _serverCommandIdx = r.ReadInt();

    /// <summary>
    /// The first match decides. A container with both a CharacterAnimation and a Delay would only
    /// play the animation.
    /// </summary>
    private CommandRunnerBase CreateRunner(MiniCutDef.CommandContainerDef command, Action<MiniCutDef.EventCmdDef>? callback) =>
        command switch
        {
            { CharacterAnimation: { } cmd } => new CmdCharacterAnimationRunner(_blackboard, cmd),
            { StartCharacterVfx: { } cmd } => new CmdStartVfxRunner(_blackboard, cmd),
            { StopCharacterVfx: { } cmd } => new CmdStopVfxRunner(_blackboard, cmd),
            { SetVisible: { } cmd } => new CmdSetCharacterVisibleRunner(_blackboard, cmd),
            { Delay: { } cmd } => new CmdDelayRunner(_blackboard, cmd),
            { CharacterMovement: { } cmd } => new CmdCharacterMovementRunner(_blackboard, cmd),
            { SkeletonAnim: { } cmd } => new CmdSkeletonAnimRunner(_blackboard, cmd),
            { CustomEvent: { } cmd } => new CmdCustomEventRunner(_blackboard, cmd, callback),
            _ => throw new NotImplementedException($"MiniCut '{Id}' has an empty command"),
        };

    private void Start()
    {
        if (_levelGo.IsServer)
        {
            if (_def.CharacterAi == MiniCutDef.AiToggle.Disabled)
            {
                // Has to happen before the spooling below: with the AI disabled, TryGrab doesn't
                // take anybody over and only accepts actors that are already grabbed.
                foreach (var character in Characters.Where(character => CombatMaths.IsTeamInMask(character.Team, _blackboard.TeamMask)))
                    character.GrabForMinicut(Id);
            }
            _levelGo.ServerLevelScene.Combat.Enabled = _def.Combat == MiniCutDef.CombatToggle.Full;
        }
        IsPlaying = true;
        _currentCommandIdx = Spool(0);
    }

    /// <summary>Runs commands up to the first that has to be waited for, and returns its index.</summary>
    private int Spool(int firstIndex)
    {
        for (var i = firstIndex; i < _runners.Count; i++)
        {
            // Commands that don't wait all run within one call, so a cheer and the delay after it
            // start in the same tick.
            _runners[i].Run();
            if (!CanPass(i))
                return i;
        }
        return _runners.Count;
    }

    /// <summary>
    /// The server needs only a finished runner. A client also waits at a synchronisation point: at
    /// index 0 it stays while the server index is 0 and passes once that is 1.
    /// </summary>
    private bool CanPass(int index) =>
        _runners[index].IsDone() && (_levelGo.IsServer || !_runners[index].SyncPoint || index < _serverCommandIdx);
}
