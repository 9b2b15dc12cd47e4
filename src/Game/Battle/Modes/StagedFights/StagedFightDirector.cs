/*
 * Holds the state that server and client share, and the order in which stages are played. The
 * constructor links the stages into _stageSequence by their next tags; SetCustomStageSequence can
 * replace that chain with a single stage. Both sides go through ChangeActors when the cast
 * changes, and it hands out and takes back the extra attacks. Tags are compared exactly, so those
 * given from outside are lower-cased before they are stored.
 */
using Morrowen.Utils.Runtime.Extensions;
using static StagedFightDef;

/// <summary>
/// Runs one staged fight. In each stage it takes over the characters that the stage names; when one of them has no health left, the next
/// stage begins. They can die only once the fight has released them.
/// </summary>
public sealed partial class StagedFightDirector
{
    /// <summary>
    /// The numbers go over the network as they are, so server and client must agree on them.
    /// </summary>
    public enum State
    {
        None = 0,
        Intro = 1,
        Gameplay = 2,
        Finished = 3,
    }

    private sealed record ControlledCharacter(CharacterGo Character, ControlledCharacterDef Def)
    {
        public List<MagicInstanceGo> SpawnedStageSpells { get; } = [];
    }

    /// <summary>
    /// The key under which _stageSequence keeps the first stage. Stages a and b give the links
    /// start to a and a to b.
    /// </summary>
    private const string SequenceStart = "";

    private readonly LevelGo _levelGo;
    private readonly StagedFightDef _def;

    /// <summary>From a stage's tag to the next one's. Never a circle.</summary>
    private readonly Dictionary<string, string> _stageSequence = [];
    private readonly Dictionary<string, StageDefOverride> _stageDefOverrides = [];
    private StageDef? _currentStage;
    private List<ControlledCharacter> _controlled = [];
    private string _title = "";
    /// <summary>
    /// Advanced by the server's Tick and reset by EnterState.
    /// </summary>
    private float _serverStateTimer;

    public StagedFightDirector(LevelGo levelGo, StagedFightDef def)
    {
        _levelGo = levelGo;
        _def = def;
        Name = def.Name;
        // Comes after Name is taken, which keeps the authored spelling, and before the sequence is
        // built, which copies the tags.
        def.LowerCaseNames();
        BuildDefaultStageSequence();
    }

    /// <summary>As authored: triggers and commands address the fight in this spelling.</summary>
    public string Name { get; }
    public bool IsRunning => _currentStage is not null;
    public State CurrentState { get; private set; }
    public CharacterGo? PrimaryEnemy { get; private set; }

    /// <summary>
    /// Falls back to the first stage listed, and to an empty tag when there are no stages.
    /// </summary>
    public string GetFirstStagedFightDefTag() =>
        string.IsNullOrEmpty(_def.FirstStageTag) ? _def.Stages.FirstOrDefault()?.Tag ?? "" : _def.FirstStageTag;

    public string GetPrimaryEnemyTiledName() =>
        _def.Stages.SelectMany(static stage => stage.Characters ?? []).FirstOrDefault()?.TiledName ?? "";

    /// <summary>
    /// Returns null and logs an error for an unknown tag, so callers must handle null.
    /// </summary>
    public StageDef? FindStage(string tag)
    {
        var stage = Array.Find(_def.Stages, stage => stage.Tag == tag);
        if (stage is null)
            Log.StagedFight.Error($"Unable to find Staged Fight stage '{tag}' in fight '{Name}'");
        return stage;
    }

    public void AddStageDefOverride(string targetTag, StageDefOverride stageOverride)
    {
        // The first override for a tag stays; a second one is logged and dropped.
        if (!_stageDefOverrides.TryAdd(targetTag.ToLowerInvariant(), stageOverride))
            Log.StagedFight.Error("Invalid override! Already have an override with TargetTag: " + targetTag);
    }

    public void SetCustomStageSequence(string onlyPlayThisStage)
    {
        _stageSequence.Clear();
        // The stage gets no successor, so the fight completes after it whatever its own next tag
        // says. The tag isn't checked here but when the fight starts.
        _stageSequence[SequenceStart] = onlyPlayThisStage.ToLowerInvariant();
        Log.StagedFight.Log($"Fight '{Name}' now plays only stage '{_stageSequence[SequenceStart]}'");
    }

    private void BuildDefaultStageSequence()
    {
        var previous = SequenceStart;
        var tag = GetFirstStagedFightDefTag();
        while (!string.IsNullOrEmpty(tag) && FindStage(tag) is { } stage)
        {
            // With a leading to b and b back to a, the links start to a and a to b are stored,
            // then a is found again and the loop stops. Without this check it would never end.
            if (_stageSequence.ContainsValue(tag))
            {
                Log.StagedFight.Error($"Stage '{previous}' of fight '{Name}' leads back to '{tag}'; the fight ends there");
                break;
            }
            _stageSequence[previous] = tag;
            previous = tag;
            tag = stage.NextStageTag;
        }
        Log.StagedFight.Log($"Built default stage sequence of {_stageSequence.Count} stages");
    }

    /// <summary>Characters that stay keep their extra attacks; on the server those that leave are released.</summary>
    private void ChangeActors(List<ControlledCharacter> requiredActors)
    {
        // Characters that are gone would otherwise turn up among the removed ones and be called
        // below.
        _controlled.RemoveAll(static actor => !Exists(actor.Character));
        // If characters 1 and 2 give way to 2 and 3, then 1 is removed, 3 is added and 2 is left
        // alone.
        _controlled.CompareRange(
            requiredActors,
            out var added,
            out var removed,
            static (a, b) => a.Character.SyncedObjectId == b.Character.SyncedObjectId
        );
        // The list is kept, not copied, so callers hand over a new one.
        _controlled = requiredActors;
        foreach (var (character, _) in removed)
        {
            if (FindExtraAttacks(character) is { } attacks)
                character.RemoveGenericActions(attacks);
            // The check on the fight spares a character that another fight holds by now.
            if (_levelGo.IsServer && character.StagedFight?.Fight == this)
                character.ReleaseFromStagedFight();
        }
        foreach (var (character, _) in added)
        {
            if (FindExtraAttacks(character) is { } attacks)
                character.AddGenericActions(attacks);
        }
    }

    private AbilityDef[]? FindExtraAttacks(CharacterGo character) =>
        _def.CharacterExtensions?.FirstOrDefault(extension => extension.TiledName == character.InstanceName)?.ExtraAttacks;
}
