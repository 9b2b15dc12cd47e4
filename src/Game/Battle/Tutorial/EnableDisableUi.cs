namespace Tutorial;

/// <summary>Changes which actions are allowed, for this step and all later ones. Clients only learn the resulting mask.</summary>
public sealed class EnableDisableUi : TutorialStep
{
    public TutorialState.UiFlag Enabled;
    public TutorialState.UiFlag Disabled;

    internal override Type Code => Type.EnableUi;
}
