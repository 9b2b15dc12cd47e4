/// <summary>The pages of a debug options menu.</summary>
public enum DebugOptionsPage
{
    Context,
    MainMenu,
    Tutorials,
    Reminders,
    Dialogues,
    Code,
    Performance,
    Graphs,
    Features,
    Shop,
    Progress,
    Recording,
    TimeMachine,
    ServerTimeMachine,
    TimeZone,
    SmokeTest,
    Qa,
    Ad,
    PvP,
}
