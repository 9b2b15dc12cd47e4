/// <summary>How one of the bars over a character looks.</summary>
public sealed class HealthProgressBarConfig
{
    public bool enabled;

    /// <summary>Which of its sprites the bar shows.</summary>
    public int spriteIdx;

    public bool enableDividers;

    /// <summary>What was just lost stays white for a moment.</summary>
    public bool enableFlash;
}
