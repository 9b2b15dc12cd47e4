// TODO: the school level's start and end flows.
public sealed partial class SchoolLevelModeDescriptor
{
    public GameModeClientFlow CreateFlow(Proto.Tutorial.TutorialId tutorialId, string tutorialLevelPath) =>
        CreateFlow(Proto.GameplayConfig.CreateSchoolLevel(GetGameModeId(), tutorialLevelPath));
}
