using Brightoak.Rules;
using Proto;
using static Proto.ElementalDungeonsClientSetup.Types;

/// <summary>
/// Which dungeons are open. A login tells of two days, and afterwards only the end of a floor does, so the calendar goes on by itself: the
/// dungeons take turns in the order of their sets.
/// </summary>
internal sealed class DungeonCalendar(Player player)
{
    private ElementalDungeonInfo _info = new();
    private long _day;

    public ElementalDungeonInfo Info
    {
        get
        {
            var today = GameCalendar.DayNumber(player.ServerTimeRaw);
            if (today > _day && _info.TomorrowTimeStamp > 0)
                TurnTo(today);
            return _info;
        }
        set
        {
            _info = value;
            _day = GameCalendar.DayNumber(value.TomorrowTimeStamp - 1);
        }
    }

    /// <summary>Leaves what a login on the day before would have brought, by which all floors of the new day are still to be won.</summary>
    private void TurnTo(long today)
    {
        var sets = player.GameConfiguration.ElementalDungeons.DungeonSets;
        var known = sets.ToList().FindIndex(set => set.Id == _info.TodaysDungeon);
        var knownDay = GameCalendar.DayNumber(_info.TomorrowTimeStamp) - 1;
        _day = today;
        if (known < 0)
            return;

        var monday = GameCalendar.DayNumber(GameCalendar.WeekOf(today * GameCalendar.Day).From.Seconds);
        _info = new()
        {
            TodaysDungeon = On(today - 1).Id,
            TomorrowsDungeon = On(today).Id,
            TomorrowTimeStamp = today * GameCalendar.Day,
            WeeksElementalTypes = { Enumerable.Range(0, 7).Select(day => On(monday + day).ElementalType) },
        };

        DungeonSet On(long day)
        {
            var turn = (known + day - knownDay) % sets.Count;
            return sets[(int)(turn < 0 ? turn + sets.Count : turn)];
        }
    }
}
