/// <summary>A character's tags: those from the map, that of its encounter, and those that it hands on to its spawns.</summary>
public sealed class GameplayTags
{
    /// <summary>
    /// Can hold the same tag twice. Setting SetupTags rebuilds it, so a tag added here directly is
    /// lost then.
    /// </summary>
    public readonly List<string> TagList = [];
    public bool PassTagsToSpawn;

    private string _encounterTag = "";
    private string _setupTags = "";

    public string EncounterTag
    {
        get => _encounterTag;
        set
        {
            // Takes out one copy only. If the setup tags are "boss,wave1" and the encounter tag
            // goes from "wave1" to "wave2", the list ends as boss, wave1, wave2.
            if (_encounterTag != "")
                TagList.Remove(_encounterTag);
            _encounterTag = value;
            TagList.Add(value);
        }
    }

    /// <summary>Separated by commas.</summary>
    public string SetupTags
    {
        get => _setupTags;
        set
        {
            _setupTags = value;
            TagList.Clear();
            foreach (var piece in value.Split(',', StringSplitOptions.RemoveEmptyEntries))
                TagList.Add(piece.Trim(' '));
            // The clearing above dropped the encounter tag too, so it is put back.
            if (_encounterTag != "")
                TagList.Add(_encounterTag);
        }
    }

    /// <summary>Separated by commas.</summary>
    public string TagsToGiveSpawns { get; set; } = "";

    public bool HasTag(string tag) => TagList.Contains(tag);

    /// <summary>
    /// False for an empty sequence, whereas HasAllTags is then true.
    /// </summary>
    public bool HasAnyTag(IEnumerable<string> tags) => tags.Any(HasTag);

    public bool HasAllTags(IEnumerable<string> tags) => tags.All(HasTag);

    public string GetDebugCombinedTagsString() =>
        StringTools.AddTags(TagsToGiveSpawns, StringTools.AddTag(_encounterTag, _setupTags)) ?? "";

    /// <summary>
    /// The encounter tag is left out, so spawns don't get it from here.
    /// </summary>
    public string GetTagsForSpawnString() => StringTools.AddTags(TagsToGiveSpawns, PassTagsToSpawn ? _setupTags : "") ?? "";
}
