/*
 * Holds the scripts that play the game, and the steps they share. RunFrame advances the current
 * script once a frame: a yielded null waits for the next frame, and a yielded iterator runs to its
 * end before the script goes on. Each script calls FastForward to change the clock and the
 * transport, then chooses its next click from what the screen shows. When a script ends, RunFrame
 * quits the program.
 */
using System.Collections;
using Brightoak;
using Brightoak.Desktop;
using Brightoak.UI;
using Gesture = TutorialUI.HandAnim.Gesture;

internal sealed partial class ScriptedPlayer
{
    private const float SecondsPerMode = 10;

    private static Vec2 ScreenCenter => new Vec2(Screen.Width, Screen.Height) / 2;

    private static TutorialUI.TutorialUI? Guide => TutorialUI.TutorialUI.Instance;

    /// <summary>
    /// A guide shows a hand, a button or both; FollowTheGuide handles the same two cases and
    /// prefers the button.
    /// </summary>
    private static bool IsGuided =>
        Guide is not null && (Guide.HandAnim.CurrentGesture != Gesture.None || Guide.Object.GetInChildren<ScalingButton>() is not null);

    /// <summary>
    /// PlayOn answers these with Escape before it gets to its random presses, because a game that
    /// ends before its kill fails PullThePlugTests.
    /// </summary>
    private static bool IsAboutToLeave =>
        Root.GetTopModal(true) is var top
        && (
            top is SettingsModal || (top as MessageBoxSmallModal)?.BodyText.Text == LocalizationEntries.UI_WANT_TO_QUIT.GetLocalizedString()
        );

    /// <summary>Clicks through the story and follows the school level's guide. The start itself runs on the program's own clock.</summary>
    public IEnumerator PlayToTheMenu()
    {
        yield return Until(static () => !IsLoading);
        FastForward(new BlockingTransport());
        while (!IsInMenu)
        {
            yield return Pause(0.5f);
            if (IsLoading)
                continue;
            // Without a guide the centre is clicked, unless a level is still undecided. The
            // pattern also lets a missing level scene through, which covers the story.
            if (IsGuided)
                yield return FollowTheGuide();
            else if (ClientLevelScene.FindCurrentClientScene() is not { LevelGo.GameMode.IsGameOver: false })
                yield return _mouse.Click(ScreenCenter);
        }
        // Reaching the menu is not enough: the script ends only once a guide shows there.
        yield return Until(() => IsGuided);
    }

    /// <summary>Enters each mode, lets auto-play fight for a while, gives up and returns to the menu.</summary>
    public IEnumerator PlayEveryMode()
    {
        FastForward(new BlockingTransport());
        // No step of this script follows a guide.
        DebugGlobals.EnableTutorials = false;
        foreach (var mode in SampleBattles.Modes)
        {
            // In the first round this also waits for the start, since IsInMenu is false while the
            // game loads.
            yield return ReturnToTheMenu();
            new DevBattle(mode, AutoPlay: true).Start();
            // As long as the scene or its level is missing, the comparison with null is false and
            // the wait goes on.
            yield return Until(static () =>
                ClientLevelScene.FindCurrentClientScene()?.LevelGo?.GameMode.LevelPhase.CurrentPhase == LevelPhase.Phase.Running
            );
            var scene = ClientLevelScene.FindCurrentClientScene()!;
            yield return Pause(SecondsPerMode);
            // Names the mode that the scene has loaded, not the one asked for, so the test notices
            // a mix-up. The line also restarts the test's time limit.
            Report($"played {scene.GameplayConfig!.Mode}");
            // Auto-play may have decided the battle during the pause.
            if (!scene.GameMode.IsGameOver)
                scene.LocalPlayer!.ConcedeDefeat();
        }
        yield return ReturnToTheMenu();
    }

    /// <summary>Plays without end: follows every guide, fights on auto-play, and between the levels presses whatever there is.</summary>
    public IEnumerator PlayOn(Random random)
    {
        FastForward(new JournalTransport());
        while (true)
        {
            yield return Pause(0.7f);
            if (IsLoading)
                continue;
            // The order of the branches matters: guides and leaving come before anything random,
            // and a battle without a modal only gets its auto-play switched on. In the menu
            // without a modal, a panel is opened in 1/3 of the rounds, Escape is pressed in 2/3 ×
            // 1/5 = 2/15, and a button or the centre is clicked in the other 8/15.
            if (IsGuided)
                yield return FollowTheGuide();
            else if (IsAboutToLeave)
                SystemMouse.PressEscape();
            else if (!Root.IsModalOpen() && ClientLevelScene.FindCurrentClientScene() is { } battle)
                yield return SwitchOnAutoPlay(battle);
            else if (IsInMenu && !Root.IsModalOpen() && random.Next(3) == 0)
                yield return _mouse.Click(
                    MainMenuScene.Instance!.PanelRoots[(int)(random.Next(2) == 0 ? MenuColumn.Shop : MenuColumn.Home)].ButtonRoot
                );
            else if (random.Next(5) == 0)
                SystemMouse.PressEscape();
            else
                yield return _mouse.Click(PickButton(random) is { } button ? TestMouse.CenterOf(button) : ScreenCenter);
        }
    }

    /// <summary>Prefers the buttons that lead to a battle or a purchase.</summary>
    private static ButtonBase? PickButton(Random random)
    {
        List<ButtonBase> buttons = [];
        FindAll(buttons);
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        buttons.RemoveAll(button => !button.Interactable || !screen.Contains(TestMouse.CenterOf(button)) || !TestMouse.CanReach(button));
        // Next(3) gives 1 or 2 in two of three cases, and then only the buttons that lead on
        // remain. If there are none, the full list stays.
        if (random.Next(3) > 0 && buttons.FindAll(LeadsOn) is { Count: > 0 } preferred)
            buttons = preferred;
        return buttons.Count > 0 ? buttons[random.Next(buttons.Count)] : null;
    }

    /// <summary>
    /// The loadout has to come before the general modal, whose arm would accept any of its scaling
    /// buttons except the one that closes it. Without a modal, a button counts if it opens the
    /// campaign, belongs to a product, or is an area or level on the map.
    /// </summary>
    private static bool LeadsOn(ButtonBase button) =>
        Root.GetTopModal(true) switch
        {
            LoadoutV2Modal loadout => button == loadout.PlayLevelButton,
            { } modal => button != modal.CloseButton && button is ScalingButton,
            _ => button.Object == TutorialHelper.FindSceneObjectWithId(Proto.UIElementId.ElementMainmenuGamemodepanelCampaign)
                || button.Object.GetInParents<ProductDisplay>() is not null
                || button.Object.GetInParents<CampaignPanel>()?.AreaButtons.Any(area => area.Object == button.Object) is true
                || button.Object.GetInParents<MapPanel>()?.LevelButtons.Any(level => level.Button == button) is true,
        };

    /// <summary>
    /// PlayOn calls this in each round of a battle, so it does nothing once auto-play is on, or
    /// while the button is missing or out of reach.
    /// </summary>
    private IEnumerator SwitchOnAutoPlay(ClientLevelScene battle)
    {
        if (battle is { LocalPlayer.CurrentAutoPlayEnabled: false, LevelUi.AutoPlayButton: { } auto } && TestMouse.CanReach(auto))
            yield return _mouse.Click(auto);
    }

    private IEnumerator FollowTheGuide()
    {
        // Targets may still be sliding in.
        yield return Pause(1);
        // The guide is looked up again after the pause; if it has gone by then, nothing is
        // pressed.
        if (Guide?.Object.GetInChildren<ScalingButton>() is { } button)
            yield return _mouse.Click(button);
        else if (Guide?.HandAnim is { CurrentGesture: not Gesture.None } hand)
            yield return _mouse.Drag(hand.From, hand.To, hand.CurrentGesture == Gesture.Hold ? 2 : 0);
    }

    private static IEnumerator ReturnToTheMenu()
    {
        // Closes one modal per round, from the top down, and waits for one that takes no input
        // yet. Running game actions must end as well.
        while (!IsInMenu || Root.IsModalOpen() || Root.GameActions.IsRunning)
        {
            if (!IsLoading && Root.GetTopModal(true) is { InputEnabled: true } modal)
                modal.Close();
            yield return Pause(0.5f);
        }
    }
}
