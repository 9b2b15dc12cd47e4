/*
 * Keeps a MiniCutPlayer per team mask and mirrors the server's players on the clients. PlayMiniCut
 * creates a player on the server, Tick advances it, and PackUpdate sends its id and command index.
 * On a client UnpackUpdate passes the id to SwitchTo, which keeps, replaces or stops the local
 * player, and then hands over the index. Events raised by a mini-cut come back through
 * HandleMiniCutEvent, which can end the level.
 */
using MiniCut;
using Network;
using static CombatMaths;

/// <summary>Runs one mini-cut for each team mask. The server starts and ends them; clients follow its updates.</summary>
public sealed partial class GameMiniCuts(GameModeBase gameMode) : GameModeComponent(gameMode)
{
    public const string EndLevelEvent = "EndLevel";

    /// <summary>A mask stays listed without a player after its mini-cut, which tells the clients to stop.</summary>
    private readonly OrderedDictionary<TeamId, MiniCutPlayer?> _miniCutPlayers = [];

    // A client asks for an unknown mini-cut only once, not with every update.
    private string? _lastUnknownId;

    public bool IsRunning(TeamId teamMask) => _miniCutPlayers.GetValueOrDefault(teamMask) is { IsPlaying: true };

    /// <summary>The level's own mini-cuts go before the built-in ones.</summary>
    public MiniCutDef? FindMiniCut(string? id)
    {
        // The first match wins, so a level replaces a built-in mini-cut by defining one with the
        // same id, such as "Victory". An id that matches nothing is logged and gives null.
        var def = (_gameMode.LevelConfig.MiniCuts ?? []).Concat(s_builtIn).FirstOrDefault(def => def.Id == id);
        if (def is null)
            Log.MiniCut.Error($"MiniCut '{id}' was not recognized");
        return def;
    }

    public void PlayMiniCut(string? id, TeamId teamMask)
    {
        _levelGo.AssertIsServer();
        if (FindMiniCut(id) is not { } def)
            return;
        if (def.Commands is not { Length: > 0 })
        {
            Log.MiniCut.Log($"Skipping MiniCut '{id}' with 0 commands");
            return;
        }
        // Only the same mask is checked; another mask can have its own mini-cut at the same time.
        if (IsRunning(teamMask))
        {
            Log.MiniCut.Error("A MiniCut is already running");
            return;
        }
        Log.MiniCut.Log($"[SERVER] Starting MiniCut {id} for team {teamMask}");
        // The constructor already runs the first commands, so their effects happen before the
        // player is listed here. A null entry left by an earlier mini-cut is overwritten.
        _miniCutPlayers[teamMask] = new MiniCutPlayer(_levelGo, def, teamMask, HandleMiniCutEvent);
    }

    /// <summary>Shows this client's player the banner of a mini-cut that doesn't run.</summary>
    public void ShowBannerOf(string id)
    {
        _levelGo.AssertIsClient();
        if (_levelGo.LocalPlayer is not { } player || FindMiniCut(id) is not { } def)
            return;
        foreach (var command in def.Commands ?? [])
        {
            // The runner gets a blackboard of its own with the player's team as mask, so its team
            // check passes. Nothing is listed or ticked, and the other commands are ignored.
            if (command.SkeletonAnim is { } banner)
                new CmdSkeletonAnimRunner(new MiniCut.Blackboard(def, _levelGo, player.Team), banner).Run();
        }
    }

    public void PreloadMiniCuts()
    {
        if (_levelGo.ClientLevelScene is not { } scene)
            return;
        foreach (var command in (_gameMode.LevelConfig.MiniCuts ?? []).SelectMany(static def => def.Commands ?? []))
        {
            if (command.SkeletonAnim is { } skeleton)
            {
                scene.SkeletonAnimations.PrepareSkeletonAnim(skeleton.SkeletonName, skeleton.PoolId);
                foreach (var effect in skeleton.AttachedEffects ?? [])
                    scene.PreparePooledAsset(effect.VfxId);
            }
            if (command.StartCharacterVfx is { } start)
                scene.PreparePooledAsset(start.Vfx);
        }
        // The standard built-in banners use this skeleton, and they aren't part of the level's
        // list above.
        scene.SkeletonAnimations.PrepareSkeletonAnim(Signposting, SignpostingPool);
    }

    public void HandleMiniCutEvent(MiniCutDef.EventCmdDef eventCmd)
    {
        _levelGo.AssertIsServer();
        // Other event names have no effect. The phase check keeps a second event from requesting
        // Done again.
        if (eventCmd.EventName == EndLevelEvent && _gameMode.LevelPhase.CurrentPhase != LevelPhase.Phase.Done)
            _gameMode.LevelPhase.RequestPhase(LevelPhase.Phase.Done);
    }

    public override void Tick()
    {
        // Goes by index because entries are set to null on the way. Clients' players stay in place
        // here, as only the server's players finish by themselves.
        for (var i = 0; i < _miniCutPlayers.Count; i++)
        {
            if (_miniCutPlayers.GetAt(i).Value is not { } player)
                continue;
            player.Tick();
            if (player.IsPlaying)
                continue;
            // The player ran to its end, so no commands are left to spool; Stop is still needed to
            // give back combat and the characters.
            player.Stop(false);
            _miniCutPlayers.SetAt(i, null);
        }
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        // Each entry is mask, id and, only if a player exists, its command index. UnpackUpdate
        // must read in exactly this order.
        writer.WriteInt(_miniCutPlayers.Count);
        foreach (var (mask, player) in _miniCutPlayers)
        {
            writer.WriteUInt((uint)mask);
            writer.WriteString(player?.Id ?? "");
            player?.PackUpdate(writer);
        }
    }

    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        for (var left = reader.ReadCount(); left > 0; left--)
        {
            var mask = (TeamId)reader.ReadUInt();
            var id = reader.ReadString();
            var player = _miniCutPlayers[mask] = SwitchTo(id, mask);
            if (player is not null)
                player.UnpackUpdate(reader);
            else if (id != "")
                reader.ReadInt();
        }
    }

    private MiniCutPlayer? SwitchTo(string id, TeamId mask)
    {
        if (_miniCutPlayers.GetValueOrDefault(mask) is { } current)
        {
            if (current.Id == id)
                return current;
            if (id != "")
                Log.MiniCut.Log($"[CLIENT] New minicut {id} replacing {current.Id}");
            // Spooling lets the client catch up on commands it hasn't reached yet, such as a
            // visibility change, before the player is dropped.
            current.Stop(true);
        }
        if (id == "" || id == _lastUnknownId)
            return null;
        if (FindMiniCut(id) is { } def)
            return new MiniCutPlayer(_levelGo, def, mask, HandleMiniCutEvent);
        _lastUnknownId = id;
        return null;
    }
}
