// TODO: remove once the application's constants stand.
public static partial class Globals
{
    public const float SPELL_CAST_DURATION = 1;
}
