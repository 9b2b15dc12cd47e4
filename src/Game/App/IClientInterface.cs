/// <summary>What the game's code asks of the screens.</summary>
public partial interface IClientInterface
{
    /// <summary>Seconds since 1970.</summary>
    long GetUnixTime();
}
