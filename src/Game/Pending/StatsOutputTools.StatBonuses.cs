// TODO: the read-out of a stat bonus.
public static partial class StatsOutputTools
{
    public static string CreateString(StatBonusDef statBonusDef) => "";
}
