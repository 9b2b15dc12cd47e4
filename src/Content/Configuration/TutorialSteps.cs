using Proto;
using Proto.Tutorial;
using static Proto.Tutorial.MessageBox.Types;
using ClearStack = Proto.MainMenuScene.Types.ClearStack;
using ModalKind = Proto.ModalOpen.Types.Modal;
using Panel = Proto.MainMenuScene.Types.Panel;
using State = Proto.Trigger.Types.State;

namespace Brightoak.Content.Configuration;

/// <summary>The vocabulary in which tutorials are written. Texts are entries of the tutorial table.</summary>
internal static class TutorialSteps
{
    public static UIElement Element(UIElementId id) => new() { Id = id };

    public static Trigger When(params State[] states) => new() { State = { states } };

    public static Trigger On(Panel panel, params State[] states)
    {
        // Clearing the stacks would close the very sub-panel that a tutorial is about.
        var clear = panel is Panel.Any or Panel.Gamemode ? ClearStack.ClearAll : ClearStack.ClearNone;
        return new()
        {
            State = { states },
            MainMenu = new() { Panel = panel, ClearStack = clear },
        };
    }

    public static Trigger In(ModalKind modal, params State[] states) =>
        new()
        {
            State = { states },
            ModalOpen = new() { Modal = modal },
        };

    /// <summary>Otho speaks in the middle of a dimmed screen.</summary>
    public static Step Say(string text) =>
        new()
        {
            MessageBox = new()
            {
                Text = text,
                Style = Style.Head,
                CharacterImage = "otho",
                CharacterNameLocId = "MetaGameTexts/hro:otho",
                Width = 0.88f,
                VerticalAnchor = VerticalAnchor.ScreenMiddle,
                HorizontalAnchor = HorizontalAnchor.ScreenCenter,
            },
            Spot = new(),
            ContinueAction = Ok(),
        };

    /// <summary>A box with a button beside a lit element.</summary>
    public static Step Explain(UIElement target, string text)
    {
        var step = Point(target, text);
        step.Hand = null;
        step.ContinueAction = Ok();
        return step;
    }

    public static Step Tap(UIElementId target, string text) => Tap(Element(target), text);

    public static Step Tap(UIElement target, string text) =>
        Point(target, text).With(step => step.ContinueAction = new() { UiClick = new() { Element = target } });

    public static Step Hold(UIElement target, string text) =>
        Point(target, text).With(step => step.ContinueAction = new() { UiClickHold = new() { Element = target } });

    public static Step WaitFor(Trigger trigger) => new() { ContinueTrigger = trigger };

    public static Step WaitForAny(IEnumerable<Trigger> triggers) => new() { ContinueTriggers = { triggers } };

    extension(Step step)
    {
        public Step With(Action<Step> change)
        {
            change(step);
            return step;
        }

        public Step Until(Trigger trigger) => step.With(s => s.ContinueTrigger = trigger);

        /// <summary>The steps of the onboarding funnel that are reached when this step begins and ends. They must rise from step to step.</summary>
        public Step Reaches(OnboardingStepId start, OnboardingStepId end = OnboardingStepId.Unknown) =>
            step.With(s => s.OnboardingStepIdStart = start).With(s => s.OnboardingStepIdEnd = end);

        /// <summary>Skips the step if the panel is showing already.</summary>
        public Step UnlessOn(Panel panel) =>
            step.With(s =>
                s.ContinueTriggers.Add(
                    new Trigger
                    {
                        MainMenu = new() { Panel = panel, CardsTab = Proto.MainMenuScene.Types.CardsPanelTabs.TabAny },
                    }
                )
            );

        /// <summary>Skips the step, or ends it, once any of these holds.</summary>
        public Step UnlessAny(params Trigger[] triggers) => step.With(s => s.ContinueTriggers.Add(triggers));

        /// <summary>
        /// From the end of this step on, the tutorial does not start again. It belongs where the player has done what the tutorial teaches: whoever
        /// closes the game before gets the tutorial again.
        /// </summary>
        public Step Seen() => step.With(static s => s.SetTutorialSeenWhenDone = true);

        public Step Setup(Step.Types.SpecialSetup setup) => step.With(s => s.SpecialSetup = setup);

        /// <summary>Scrolls the lit element to the middle of the screen first.</summary>
        public Step Focused() =>
            step.With(static s =>
                s.Focus = new()
                {
                    Target = s.Spot.Target,
                    CenterX = 0.5f,
                    CenterY = 0.5f,
                }
            );

        /// <summary>For targets in the upper part of the screen.</summary>
        public Step BoxBelow() =>
            step.With(static s => s.MessageBox.VerticalAnchor = VerticalAnchor.SpotTop)
                .With(static s => s.MessageBox.OffsetY = s.Hand is null ? 0.01f : 0.06f);

        public Step ThenGoTo(Panel panel) =>
            step.With(s =>
                s.OnDoneTransition = new()
                {
                    MainMenu = new() { Panel = panel, CardsTab = Proto.MainMenuScene.Types.CardsPanelTabs.TabHeroes },
                }
            );
    }

    private static ContinueAction Ok() => new() { MessageBoxButton = new() { ButtonText = "ok_button" } };

    private static Step Point(UIElement target, string text) =>
        new()
        {
            Spot = new() { Target = target, UseRect = true },
            Hand = new() { Target = target, UseRect = true },
            MessageBox = new()
            {
                Text = text,
                Width = 0.8f,
                OffsetY = 0.03f,
                VerticalAnchor = VerticalAnchor.SpotBottom,
                HorizontalAnchor = HorizontalAnchor.ScreenCenter,
            },
        };
}
