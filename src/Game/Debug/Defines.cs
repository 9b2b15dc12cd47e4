/// <summary>Build flags: a release build without cheats, following the rules of the phone edition.</summary>
public static class Defines
{
    public static readonly bool ALLOW_CHEATS = false;
    public static readonly bool GOLD = true;
    public static readonly bool SERVER = false;
    public static readonly bool DEVELOPMENT_BUILD = false;
    public static readonly bool PLATFORM_EDITOR = false;
    public static readonly bool PLATFORM_STANDALONE = false;
    public static readonly bool PLATFORM_STANDALONE_WIN = false;
    public static readonly bool PLATFORM_ANDROID = true;
    public static readonly bool PLATFORM_IOS = false;
}
