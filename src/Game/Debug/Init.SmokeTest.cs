public partial class Init
{
    /// <summary>The running soak test; null in a normal run.</summary>
    public SmokeTestData? CurrentSmokeTest { get; set; }
}
