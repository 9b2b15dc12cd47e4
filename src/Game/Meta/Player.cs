/// <summary>The player as the client knows them.</summary>
public partial class Player
{
    /// <summary>None before the first login.</summary>
    public Proto.Vantor.AppConfiguration? AppConfiguration { get; set; }
}
