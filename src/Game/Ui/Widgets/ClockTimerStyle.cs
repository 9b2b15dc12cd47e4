/// <summary>The colours of a timer, and the units in which it writes the time.</summary>
public class ClockTimerStyle : Asset
{
    public enum ETimeStyle
    {
        MAX_TWO_TIME_UNITS = 0,
        THREE_TIME_UNITS = 1,
        HOURS = 2,
    }

    public Color TimerTextColor = Color.FromHex("006CA1");
    public bool ShowInfoText;
    public Color InfoTextColor = Color.White;
    public Color BackgroundImageColor = Color.White;
    public ETimeStyle TimeUnits;
}
