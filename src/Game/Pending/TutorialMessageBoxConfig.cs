// TODO: the look of a tutorial's speech box.
public partial class TutorialMessageBoxConfig;
