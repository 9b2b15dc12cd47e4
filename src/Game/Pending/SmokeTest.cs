// TODO: the soak test that plays one level after another.
public sealed partial class SmokeTest
{
    public Proto.LevelLoadout? GetLoadout() => null;

    public void AdvanceSmokeTest() { }
}

public partial class Init
{
    public SmokeTest? CurrentSmokeTest { get; set; }
}
