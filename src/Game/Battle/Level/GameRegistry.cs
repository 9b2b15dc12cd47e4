/*
 * Files each replicated object under its kind: lists for characters, players, magic and cameras,
 * and single slots for the level, the director and the cheat manager. AddGo picks the place by the
 * object's runtime type, and RemoveGo finds it again by id alone. The queries scan the lists anew
 * on each call, so there is no index to keep in step with them. A search for one object returns
 * the first match in list order, or null.
 */
using static CombatMaths;

/// <summary>
/// The replicated objects of one battle scene by their kind, in the order of their arrival. The lazy sequences walk the live lists: take a
/// snapshot before doing anything that spawns or removes objects.
/// </summary>
public sealed class GameRegistry
{
    /// <summary>
    /// The numbers given to the lists are starting capacities, not limits; a list grows when it is
    /// exceeded.
    /// </summary>
    public readonly List<CharacterGo> AllCharacters = new(100);
    public readonly List<PlayerGo> AllPlayers = new(10);
    public readonly List<MagicInstanceGo> AllMagic = new(100);
    public readonly List<CameraOperatorGo> AllCameras = new(10);
    public DirectorGo? Director;
    public LevelGo? Level;
    public CheatManagerGo? CheatManager;

    /// <summary>
    /// Null, or an object of a kind without a case, is ignored. Nothing checks for duplicates: an
    /// object added twice is listed and counted twice, while a second level, director or cheat
    /// manager replaces the first.
    /// </summary>
    public void AddGo(NetworkBehaviour? go)
    {
        switch (go)
        {
            case LevelGo level:
                Level = level;
                break;
            case DirectorGo director:
                Director = director;
                break;
            case CheatManagerGo cheats:
                CheatManager = cheats;
                break;
            case CameraOperatorGo camera:
                AllCameras.Add(camera);
                break;
            case CharacterGo character:
                AllCharacters.Add(character);
                break;
            case PlayerGo player:
                AllPlayers.Add(player);
                break;
            case MagicInstanceGo magic:
                AllMagic.Add(magic);
                break;
        }
    }

    /// <summary>
    /// The search stops at the first list that held the id, so an id must belong to one object
    /// across all kinds. An unknown id changes nothing.
    /// </summary>
    public void RemoveGo(SyncedObjectId id)
    {
        if (Remove(AllCharacters, id) || Remove(AllPlayers, id) || Remove(AllMagic, id) || Remove(AllCameras, id))
            return;
        // A slot is cleared only if its present holder has this id, so the late removal of a
        // replaced object leaves its successor in place.
        if (CheatManager?.SyncedObjectId == id)
            CheatManager = null;
        else if (Director?.SyncedObjectId == id)
            Director = null;
        else if (Level?.SyncedObjectId == id)
            Level = null;
    }

    /// <summary>
    /// With 12 characters, 2 players, 3 magic instances, 1 camera, a level, a director and no cheat
    /// manager, this gives 12 + 2 + 3 + 1 + 1 + 1 + 0 = 20.
    /// </summary>
    public int CountSyncedGos() =>
        AllCharacters.Count
        + AllPlayers.Count
        + AllMagic.Count
        + AllCameras.Count
        + (Director is null ? 0 : 1)
        + (Level is null ? 0 : 1)
        + (CheatManager is null ? 0 : 1);

    /// <summary>The first player whose team lies in the mask.</summary>
    public PlayerGo? GetPlayerOwner(TeamId teamMask)
    {
        foreach (var player in AllPlayers)
        {
            if (IsTeamInMask(player.Team, teamMask))
                return player;
        }
        return null;
    }

    /// <summary>The first player of exactly this team.</summary>
    public PlayerGo? GetPlayer(TeamId team)
    {
        foreach (var player in AllPlayers)
        {
            // Plain equality, unlike GetPlayerOwner: a mask that combines several teams does not
            // match a player of one of them.
            if (player.Team == team)
                return player;
        }
        return null;
    }

    /// <summary>
    /// The island is compared while the caller enumerates, so the result reflects the players'
    /// islands at that moment, not at the call.
    /// </summary>
    public IEnumerable<PlayerGo> GetPlayersOnPathfinderIsland(int pfIsland) =>
        AllPlayers.Where(player => player.MainPathfinderIsland == pfIsland);

    /// <summary>
    /// Exists is asked first, so the type and team are read only from characters that pass it.
    /// </summary>
    public CharacterGo? FindFirstCharacter(Proto.CharacterTypeId typeId, TeamId teamMask) =>
        AllCharacters.Find(character => Exists(character) && character.TypeId == typeId && IsTeamInMask(character.Team, teamMask));

    public CharacterGo? FindFirstCharacter(string tag, TeamId teamMask) =>
        AllCharacters.Find(character => Exists(character) && character.HasTag(tag) && IsTeamInMask(character.Team, teamMask));

    /// <summary>
    /// Without a tag the result is empty, so callers can pass an optional tag without checking it.
    /// </summary>
    public IEnumerable<CharacterGo> GetCharactersWithTag(string? tag) =>
        string.IsNullOrEmpty(tag) ? [] : AllCharacters.Where(character => Exists(character) && character.HasTag(tag));

    public CharacterGo? GetFirstCharacterWithInstanceName(string instanceName) =>
        AllCharacters.Find(character => character.InstanceName == instanceName);

    /// <summary>
    /// Goes through the players' squads, not AllCharacters, so heroes come grouped by player, and a
    /// squad member is included whether or not it is registered here.
    /// </summary>
    public IEnumerable<CharacterGo> GetAllHeroes() => AllPlayers.SelectMany(static player => player.Squad.Members);

    public IEnumerable<CharacterGo> GetAllServerControlled() => AllCharacters.Where(static character => character.IsServerControlled);

    /// <summary>Bots don't count.</summary>
    public bool IsEveryPlayerDeveloper() => AllPlayers.TrueForAll(static player => player.IsBot || player.Developer);

    public GameplayQuery.Query QueryAllCharacters() => new(AllCharacters);

    public GameplayQuery.Query QueryAllCharactersWp() => QueryAllCharacters().Protect();

    /// <summary>
    /// Removes the first match and closes the gap, which keeps the others in order. Removing id 7
    /// from 4, 7, 9 stops at index 1, leaves 4, 9 and returns true.
    /// </summary>
    private static bool Remove<T>(List<T> objects, SyncedObjectId id)
        where T : NetworkBehaviour
    {
        for (var i = 0; i < objects.Count; i++)
        {
            if (objects[i].SyncedObjectId != id)
                continue;
            objects.RemoveAt(i);
            return true;
        }
        return false;
    }
}
