public sealed class RaceModeLevelDef
{
    /// <summary>The tag of the characters that serve as the teams' bases.</summary>
    public string BaseTag = "";
}
