// TODO: the school level's start and end flows.
public sealed partial class SchoolLevelModeDescriptor
{
    public Proto.LevelLoadout? GetLevelLoadout(Proto.Player.Progress.GameProgress progress, Proto.GameplayConfig config) => null;

    public GameModeClientFlow CreateFlow(Proto.GameplayConfig config) => new() { GameplayConfig = config };

    public GameModeClientFlow CreateFlow(Proto.Tutorial.TutorialId tutorialId, string tutorialLevelPath) => new();
}
