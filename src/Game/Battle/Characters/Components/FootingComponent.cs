/// <summary>
/// Leads a character back that a leap, a charge, a knock-back or a teleport has left in a wall, on a building's ground or beyond the map, and
/// a hero also from the track of the opponent in a race.
/// Only servers have it.
/// </summary>
public sealed class FootingComponent(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>In world units per second, about twice as fast as heroes run.</summary>
    private const float LeavingSpeed = 500;

    /// <summary>Null until there was one: whoever was placed on blocked ground stays there.</summary>
    private Vec2i? _lastOpenCell;

    public void Tick()
    {
        var grid = _character.LevelScene.Pathfinder;
        var position = LevelGo.ToPathFinderTile(_character.Position);
        var cell = grid.NearestCell(position);
        var isOpen = cell == position && !grid.IsBlocked(cell);
        if (isOpen && !IsOpponentsTrack(grid.IslandId(cell)))
        {
            _lastOpenCell = cell;
            return;
        }
        if (_lastOpenCell is not { } lastOpen || _character.IsElevated || IsPassingThrough())
            return;
        // Back to where it can walk to the others. Only if that has been closed meanwhile, any open ground will do.
        var island = grid.IslandId_Safe(lastOpen);
        var exit = island >= 0 ? grid.IslandConnection(cell, island) : grid.NearestOpenCell(cell);
        var target = LevelGo.FromPathFinderTile(exit);
        // Nobody could walk through the wall between the tracks.
        if (isOpen)
            _character.JumpToPosition(target, false);
        else
            _character.Position = Vec2.MoveTowards(_character.Position, target, LeavingSpeed * Ticker.Dt.Fixed);
    }

    private bool IsOpponentsTrack(int island)
    {
        if (!_character.IsPlayerControlled)
            return false;
        var hasOwner = false;
        foreach (var player in _character.LevelScene.Registry.AllPlayers)
        {
            if (player.MainPathfinderIsland != island)
                continue;
            if (player.Team == _character.Team)
                return false;
            hasOwner = true;
        }
        return hasOwner;
    }

    /// <summary>Acts that ignore walls take the character out of the collision world until they end. Teleporters are never in it.</summary>
    private bool IsPassingThrough() =>
        _character.RemoteControl.IsRemoteControlled
        || !_character.LevelGo.Collision.Contains(_character.CollisionObject)
            && _character.CurrentActSlotId is not (CharacterGo.ActSlotId.Idle or CharacterGo.ActSlotId.Movement);
}
