/// <summary>How a battle's clock runs and is shown. Times are values of that clock, in seconds.</summary>
public sealed class GameTimerRulesDef
{
    public sealed class WarningDef
    {
        public enum DisplayType
        {
            UiEvent = 0,
        }

        public float Time = -1;
        public DisplayType WarningDisplay;
        public string DisplayTextKey = "";
        public int[]? DisplayValues;
        public float Duration = 2;
    }

    public bool AppliesForServerInCloud;
    public bool AppliesForLocalServer;
    public bool AppliesForObserver;
    public bool ShowTimer = true;
    public bool RespectTimeScaling = true;
    public bool RespectPauseMode = true;
    public bool EnableTimesUp;

    /// <summary>Used only when neither it nor the target is negative.</summary>
    public float StartTime = -1;
    public float TargetTime = -1;
    public float[]? AppearTimes;
    public float[]? DisappearTimes;
    public WarningDef[]? Warnings;

    /// <summary>From then on a lost game cannot be continued; negative for no limit.</summary>
    public float DisableGameoverContinueTime = -1;
}
