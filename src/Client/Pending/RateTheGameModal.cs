// TODO: the rating prompt.
public partial class RateTheGameModal : Modal
{
    public static bool ShouldOpen() => false;

    public static RateTheGameModal? Open(GameModeClientFlow? flow, string? matchId) => null;
}
