namespace Brightoak.Engine;

/// <summary>Holds the devices and runs the frames.</summary>
public static class EngineHost
{
    private static readonly List<Action> s_resets = [];
    private static IInputSource s_input = new NoInput();

    public static IRenderDevice Device { get; private set; } = new NoRenderDevice();
    public static ITextShaper Shaper { get; private set; } = new FixedTextShaper();
    public static IImageCodec Codec { get; private set; } = new NoImageCodec();
    public static ISoundOutput Sound { get; private set; } = new SilentOutput();

    /// <summary>Lets frames that nobody will see pass quickly, as before a screenshot.</summary>
    public static bool SkipsDrawing { get; set; }

    internal static InputState Input { get; private set; } = new();

    /// <summary>Installs the devices. The calling thread becomes the main thread.</summary>
    public static void Start(
        IClockSource clock,
        IInputSource input,
        IRenderDevice device,
        ITextShaper shaper,
        IImageCodec codec,
        ISoundOutput sound
    )
    {
        MainThread.Claim();
        Clock.Source = clock;
        s_input = input;
        Device = device;
        Shaper = shaper;
        Codec = codec;
        Sound = sound;
    }

    /// <summary>Starts without display or audio, with a fixed frame time: for battle servers and tests.</summary>
    public static void StartHeadless(IClockSource? clock = null, IInputSource? input = null) =>
        Start(
            clock ?? new SteppedClock(),
            input ?? new NoInput(),
            new NoRenderDevice(),
            new FixedTextShaper(),
            new NoImageCodec(),
            new SilentOutput()
        );

    /// <summary>Runs one frame.</summary>
    public static void Step()
    {
        Clock.BeginFrame();
        s_input.Sample(Input);
        UiSystem.TakeInput(Input);

        Handle.BeginFrame();
        MainThread.RunPosted();
        Handle.AdvanceAll();
        AudioSystem.Step(Sound);
        App.HasFocus = Input.HasFocus && !Input.IsMinimised;
        FrameDriver.NotifyPause(!App.HasFocus);
        EngineLog.Deliver();

        FrameDriver.RunStarts();
        UiSystem.DispatchEvents();

        FrameDriver.RunStarts();
        FrameDriver.RunFixedSteps();
        FrameDriver.RunUpdates();
        Routine.ResumeAll(false);
        MotionSystem.Step(StepPhase.Update);

        FrameDriver.RunStarts();
        FrameDriver.RunLateUpdates();
        MotionSystem.Step(StepPhase.Late);

        FrameDriver.RunStarts();
        UiSystem.LayOut();
        var hurries = App.TakeHurriedFrame();
        var isShown = !SkipsDrawing && (!hurries || DrawSystem.DrawnFrames == 0 || Routine.IsAnyAwaitingDrawing);
        if (!isShown || Input.IsMinimised)
            DrawSystem.Skip();
        else
            DrawSystem.Draw(Device);
        Routine.ResumeAll(true);

        Objects.DestroyPending();
        AssetSystem.ReleaseUnused();
        if (isShown)
            Device.Present(hurries ? 0 : App.TargetFrameRate);
    }

    /// <summary>Runs frames as fast as the machine can.</summary>
    public static void RunFrames(int count)
    {
        for (var i = 0; i < count; i++)
            Step();
    }

    /// <summary>Runs until the game quits or its window is closed; then all objects are destroyed.</summary>
    public static void Run()
    {
        while (!App.IsQuitting && !Input.WantsToClose)
            Step();
        App.RaiseQuitting();
        Scenes.EndAll();
    }

    /// <summary>Adds a callback to every later <see cref="Reset"/>. A class with mutable statics calls it from its static constructor.</summary>
    public static void OnReset(Action reset)
    {
        lock (s_resets)
            s_resets.Add(reset);
    }

    /// <summary>Restores everything static, so that the next run finds a fresh engine.</summary>
    public static void Reset()
    {
        MainThread.Claim();
        Scenes.Reset();
        // By index: a callback may trigger another static constructor.
        for (var i = 0; i < s_resets.Count; i++)
            s_resets[i]();
        FrameDriver.Reset();
        Routine.Reset();
        Handle.Reset();
        Objects.Reset();
        UiSystem.Reset();
        TextSystem.Reset();
        MotionSystem.Reset();
        DrawSystem.Reset();
        AudioSystem.Reset();
        AssetSystem.Reset();
        MainThread.Reset();
        EngineLog.Reset();
        Clock.Reset();
        Screen.Reset();
        App.Reset();
        SceneObject.ResetIds();
        SkipsDrawing = false;
        Input = new InputState();
        StartHeadless();
    }
}
