/// <summary>Frames of an eighth of a second, so that times are exact.</summary>
public abstract class MotionTest : EngineTest
{
    protected MotionTest() => EngineHost.StartHeadless(new EighthClock());

    protected static void Run(float seconds) => Frames((int)(seconds * 8));

    private sealed class EighthClock : IClockSource
    {
        public double RealTime { get; private set; }

        public float NextFrame()
        {
            RealTime += 0.125;
            return 0.125f;
        }
    }
}
