/*
 * Takes the main menu to the place where the tutorial goes on after a step, and clears panel
 * stacks for a transition or for the start of a tutorial. FinishStep hands a step's transition to
 * TriggerStepDoneTransition, which resets the stacks before it focuses or pushes panels. ShowPanel
 * also serves the developers' jump to a trigger's location.
 */
using ClearStack = Proto.MainMenuScene.Types.ClearStack;
using OnDoneTransition = Proto.Tutorial.Step.Types.OnDoneTransition;
using Panel = Proto.MainMenuScene.Types.Panel;

public sealed partial class TutorialRunner
{
    public static void TriggerStepDoneTransition(OnDoneTransition transition)
    {
        if (transition.MainMenu is not { } place)
            return;

        // Logs instead of throwing, so that a step finished outside the menu still counts as done
        // and the tutorial goes on.
        if (MainMenuScene.Instance is not { } menu)
        {
            EngineLog.Write(LogLevel.Error, "Unable to do main menu transition, because currently not in main menu scene!");
            return;
        }

        ResetPanelStacks(menu, place.ClearStack);
        switch (place.Panel)
        {
            case Panel.Invalid or Panel.Any:
                throw new ArgumentOutOfRangeException(nameof(transition), place.Panel, "A transition needs a panel");
            case Panel.Heroes:
                menu.SetStateFocusPanel(Panel.Heroes);
                var heroes = (HeroesPanel)menu.GetPanel(Panel.Heroes)!;
                heroes.SetTab(place.CardsTab);
                // A filter could hide the card that the next step points at.
                heroes.ClearFilters();
                if (transition.CenterOnUiElement is { } element)
                    heroes.CenterOnTutorialElement(element);
                break;
            case Panel.Map:
                menu.SetStateFocusPanel(Panel.Gamemode);
                menu.PushStack(Panel.Campaign);
                // If the area is unknown or there is no map panel, the player stays on the
                // campaign panel pushed above.
                if (
                    Init.Instance.MetaGame.GetAreaById(transition.PoiFocus?.PoiRef) is not { } area
                    || menu.GetPanel(Panel.Map) is not MapPanel map
                )
                    break;

                map.Setup(area, true, transition.PoiFocus!.Difficulty);
                menu.PushStack(Panel.Map);
                break;
            default:
                ShowPanel(menu, place.Panel);
                break;
        }
    }

    /// <summary>A root panel is already on top of its column once that has the focus.</summary>
    internal static void ShowPanel(MainMenuScene menu, Panel panel)
    {
        menu.SetStateFocusPanel(panel);
        // Pushes nothing if the panel is already current or is the root of a column, because the
        // focus change has then brought it up.
        if (menu.GetCurrentPanel().TutorialPanelId != panel && !menu.PanelRoots.Any(root => root.AnimRoot.TutorialPanelId == panel))
            menu.PushStack(panel);
    }

    private static void ResetPanelStacks(MainMenuScene menu, ClearStack clear)
    {
        // Protobuf keeps enum numbers it doesn't know. Without this check such a value would match
        // neither condition below and silently clear nothing.
        if (!Enum.IsDefined(clear))
            throw new ArgumentOutOfRangeException(nameof(ClearStack), clear, "unknown value");
        if (clear is ClearStack.ClearAll or ClearStack.ClearTarget)
            menu.ResetCurrentPanelStack();
        if (clear is ClearStack.ClearAll or ClearStack.ClearOther)
            menu.ResetOtherPanelStacks();
    }
}
