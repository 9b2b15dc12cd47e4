namespace LevelData;

/// <summary>How the summons of one ability are set up in this level. -1 means the default.</summary>
public sealed class SummonLevelSetupDef
{
    public string AbilityId = "";
    public string StagedFightName = "";
    public string StagedFightStageTag = "";
    public bool PassSetupToSummons;
    public Proto.CharacterTypeId CharacterId;
    public int LevelBase = -1;
    public int LevelMultiply = -1;
    public int LevelAdd;
    public bool IsBoss;
    public int CharactersPerSummon = -1;
    public int MaxTotalCharacters = -1;
    public int MaxConcurrentCharacters = -1;
    public bool PassMyTagsToSummons;
    public string TagsToPassToSummons = "";
}
