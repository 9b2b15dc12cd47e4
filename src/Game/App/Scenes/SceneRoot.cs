/// <summary>The component on a root object of every scene that <see cref="Init"/> loads. It ends the load and receives the back key.</summary>
public class SceneRoot : Component
{
    public enum InitCompleteResult
    {
        NotReady = 0,
        Ready = 1,
        Failed = 2,
    }

    /// <summary>True while no modal, system sheet, game action or spinner stands between the player and the scene.</summary>
    public bool HasUiFocus =>
        Init.Instance is { } init
        && !init.IsModalOpen()
        && !init.GameActions.IsRunning
        && !init.BusySpinner.IsBusy
        && !SystemSheet.IsShowing;

    public static SceneRoot? Of(Scene scene) =>
        scene.Roots.Select(static root => root.Get<SceneRoot>()).FirstOrDefault(static root => root is not null);

    public static void ShowExitGameModal()
    {
        var box = MessageBoxSmallModal.Open();
        box.SetLocalizedTitle(LocalizationEntries.UI_QUIT_GAME)
            .SetLocalizedMessage(LocalizationEntries.UI_WANT_TO_QUIT)
            .SetLocalizedButtonText(LocalizationEntries.UI_QUIT)
            .SetOkButtonColor(Color.Red)
            .SetClickHandler(App.Quit)
            .SetLocalizedButton2Text(LocalizationEntries.UI_CANCEL)
            .SetClickButton2Handler(() => box.Close());
    }

    /// <summary>How far a long initialization is, from 0 to 1.</summary>
    public virtual float InitProgress => 1;

    /// <summary>The loading screen stays up until this is <see cref="InitCompleteResult.Ready"/>.</summary>
    public virtual InitCompleteResult IsAsyncInitComplete() => InitCompleteResult.Ready;

    public virtual void OnBackPressed() { }

    public bool CanTriggerBackPress() =>
        HasUiFocus
        && IsAsyncInitComplete() == InitCompleteResult.Ready
        && !Init.ClientInterface.TutorialInProgress()
        && !Init.ClientInterface.DialogueInProgress()
        && !Init.Vantor.AnyAdIsShowing()
        && !Init.ClientInterface.IsMultiSalvageInProgress();

    protected override void OnUpdate()
    {
        if (!Keys.Down(Key.Escape) || !CanTriggerBackPress())
            return;
        // Otherwise the same press would close the modal that it opens.
        Keys.Swallow();
        OnBackPressed();
    }
}
