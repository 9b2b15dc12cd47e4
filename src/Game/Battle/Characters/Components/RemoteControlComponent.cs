/// <summary>
/// Arbitrates movement from outside. Whatever wants to move the character (an impact, a pull, a tornado) takes a ticket, moves it
/// through here, and hands the ticket back.
/// </summary>
public sealed class RemoteControlComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public const uint INVALID_RC_TICKET = 0;

    // What a client uses to replay the server's impacts and pulls. It is always valid and never handed back.
    public const uint CLIENT_SIDE_IMPACT_TICKET = 1;
    public const uint CLIENT_SIDE_PULL_TICKET = 1;

    private const uint FIRST_RC_TICKET = 2;
    private const float SMOOTHED_CLIENT_POS_ERROR_LERP_RATE = 5;
    private const float CLIENT_POS_ERROR_START_RAMP_DOWN = 10;
    private const float CLIENT_POS_ERROR_END_RAMP_DOWN = 40;

    private readonly List<uint> _remoteControlRequests = [];
    private uint _nextRemoteControlTicket = FIRST_RC_TICKET;
    private Vec2 _smoothedClientPosError;

    public bool IsRemoteControlled => _remoteControlRequests.Count > 0;

    /// <summary>Returns a ticket, or 0 for an immovable character.</summary>
    public uint RequestRemoteControl(string debugReason)
    {
        if (_character.CollisionObject.CollisionSort == CollisionCategory.Immovable)
            return INVALID_RC_TICKET;
        var ticket = _nextRemoteControlTicket++;
        _remoteControlRequests.Add(ticket);
        if (_character.IsServer)
            _character.ReevaluateCurrentBrain("Remote control requested");
        return ticket;
    }

    /// <summary>Moves the character, even for a stale ticket, and returns whether the ticket is still valid.</summary>
    public bool RemoteControl(uint ticket, Vec2 direction, float distance, bool traceCollision, bool clientErrorCompensation)
    {
        if (clientErrorCompensation)
            distance = CompensateClientPositionError(direction, distance);
        var target = _character.Position + direction * distance;
        if (traceCollision)
            _character.LevelGo.TraceCollision(_character.Position, target, false, ref target);
        _character.Position = target;
        return ticket == CLIENT_SIDE_IMPACT_TICKET || _remoteControlRequests.Contains(ticket);
    }

    public void CompleteRemoteControl(uint ticket)
    {
        if (ticket == CLIENT_SIDE_IMPACT_TICKET)
        {
            Log.Characters.Error("Somehow the client tried to complete character remote control with a server cmd ticket.");
            return;
        }
        _remoteControlRequests.Remove(ticket);
        if (_character.IsElevated && IsOnOpponentsIsland())
            _character.LoseElevatedFlag("Remote control component moved character into enemy player's island");
    }

    public void Clear() => _remoteControlRequests.Clear();

    public void Tick()
    {
        if (_character is CharacterClientGo client)
            _smoothedClientPosError = Vec2.Lerp(
                _smoothedClientPosError,
                client.ClientPositionError,
                Ticker.Dt.Fixed * SMOOTHED_CLIENT_POS_ERROR_LERP_RATE
            );
    }

    /// <summary>Shortens a move that would carry a client's character further away from where the server has it.</summary>
    private float CompensateClientPositionError(Vec2 direction, float distance)
    {
        var error = _smoothedClientPosError.Length;
        if (error < CLIENT_POS_ERROR_START_RAMP_DOWN)
            return distance;
        var against = Math.Clamp(-Vec2.Dot(_smoothedClientPosError / error, direction), 0, 1);
        var ramp = MathTools.RemapClamped(error, CLIENT_POS_ERROR_START_RAMP_DOWN, CLIENT_POS_ERROR_END_RAMP_DOWN, 0, 1);
        return distance * (1 - against * ramp);
    }

    private bool IsOnOpponentsIsland()
    {
        var scene = _character.LevelScene;
        if (scene.Registry.GetPlayerOwner(_character.GetOpponentTeamMask())?.Squad?.AnyAliveHero is not { } hero)
            return false;
        var island = scene.Pathfinder.IslandId_Safe(LevelGo.ToPathFinderTile(_character.Position));
        return island != -1 && island == scene.Pathfinder.IslandId_Safe(LevelGo.ToPathFinderTile(hero.Position));
    }
}
