/*
 * Defines the menu tutorials and event dialogues as data: a trigger that says when one may start,
 * and a list of steps that runs from there. The steps come from the builders in TutorialSteps,
 * whose chained calls change the step and hand it back. Order matters at two levels: Tutorials
 * lists its entries by precedence, and within a tutorial the waits for a panel or modal stand
 * before the steps that point at elements inside it. Small helpers at the end build the states
 * that several triggers share. All text arguments are keys, not wording.
 */
using Proto;
using Proto.Tutorial;
using static Brightoak.Content.Configuration.TutorialSteps;
using static Proto.UIElementId;
using Alignment = Proto.Dialogue.Types.DialogueStep.Types.SpeakerAlignment;
using DialogueStep = Proto.Dialogue.Types.DialogueStep;
using GearType = Proto.GearPiece.Types.GearType;
using ModalKind = Proto.ModalOpen.Types.Modal;
using Panel = Proto.MainMenuScene.Types.Panel;
using Speaker = Proto.Dialogue.Types.DialogueSpeaker;
using SpecialSetup = Proto.Tutorial.Step.Types.SpecialSetup;
using State = Proto.Trigger.Types.State;
using TutorialDef = Proto.Tutorial.Tutorial;

namespace Brightoak.Content.Configuration;

/// <summary>The menu's tutorials, of which the first unseen one whose trigger holds runs, and the dialogues of events.</summary>
internal static class TutorialTable
{
    /// <summary>
    /// The hero who answers in the greetings, and whose card and portrait the loadout and gear
    /// tutorials point at. Those two tutorials need the player to have this hero.
    /// </summary>
    private const CharacterTypeId Guide = CharacterTypeId.Otho;

    /// <summary>
    /// Order is precedence. The entries for an already upgraded hero stand before FirstUpgrade
    /// because both use the id LevelFirstHero and both triggers can hold at once, when one hero has
    /// grown and another can level up. With the order reversed, such a player would be asked to
    /// upgrade again. There is one entry per hero because the HeroOwned state names a single hero.
    /// </summary>
    public static IEnumerable<TutorialDef> Tutorials() =>
        [
            FirstLevel(),
            .. Roster.Heroes.Select(static hero => RestOfFirstUpgrade(hero.Id)),
            FirstUpgrade(),
            Loadout(),
            FirstGear(),
            ScratchBoxes(),
            Expedition(),
            KeyChest(),
            Dungeon(),
            Arena(),
        ];

    /// <summary>Each of the events has somebody who greets the player, and somebody who has noticed them after some battles.</summary>
    public static IEnumerable<Dialogue> Dialogues() =>
        [
            Greeting(DialogueId.EventEnterTest, "harbour_raid", "event_enter", Speaker.Prince),
            Notice(DialogueId.EventEcTest, "harbour_raid", "event_currency_1", Speaker.Pirate),
            Greeting(DialogueId.EventTwow1Enter, "winter_court", "winter_enter", Speaker.ThePaleQueen),
            Notice(DialogueId.EventTwow1EcOne, "winter_court", "winter_currency_1", Speaker.ThePaleQueen),
        ];

    /// <summary>
    /// Plays on the event map when the special event is live and the event shown has the given
    /// origin id; the second state keeps one event's greeting from appearing on another's map. The
    /// speaker opens from the left and the guide answers from the right.
    /// </summary>
    private static Dialogue Greeting(DialogueId id, string eventOriginId, string texts, Speaker speaker) =>
        new()
        {
            Id = id,
            TriggerCondition = On(
                Panel.EventMap,
                new State { SpecialEventState = new() { State = SpecialEventStateTrigger.Types.SpecialEventState.Live } },
                new State { ShownSpecialEvent = new() { OriginId = eventOriginId } }
            ),
            Steps =
            {
                new DialogueStep
                {
                    // The prefix must have three texts: "event_enter" needs event_enter_1,
                    // event_enter_2 and event_enter_3.
                    Text = texts + "_1",
                    CustomSpeaker = speaker,
                    SpeakerPlacement = new() { Alignment = Alignment.Left },
                },
                new DialogueStep
                {
                    Text = texts + "_2",
                    HeroSpeaker = Guide,
                    SpeakerPlacement = new() { Alignment = Alignment.Right, FlippedHorizontally = true },
                },
                new DialogueStep
                {
                    Text = texts + "_3",
                    SpeakerPlacement = new() { Alignment = Alignment.Right, FlippedHorizontally = true },
                },
            },
        };

    /// <summary>
    /// Triggered on the event map by 100 of the event's generic currency earned. The origin id ties
    /// the amount to one event, so earnings elsewhere don't count towards it.
    /// </summary>
    private static Dialogue Notice(DialogueId id, string eventOriginId, string text, Speaker speaker) =>
        new()
        {
            Id = id,
            TriggerCondition = On(
                Panel.EventMap,
                new State
                {
                    SpecialEventEventCurrencyEarned = new()
                    {
                        OriginId = eventOriginId,
                        Type = EventCurrencyType.Generic,
                        AmountEarned = 100,
                    },
                }
            ),
            Steps =
            {
                new DialogueStep
                {
                    // Used as it stands, unlike the prefix in Greeting, so callers pass the whole
                    // key with its number, such as event_currency_1.
                    Text = text,
                    CustomSpeaker = speaker,
                    SpeakerPlacement = new() { Alignment = Alignment.Center },
                },
            },
        };

    // While the intro is being played, the campaign button leads straight to the loadout of its next level.
    private static TutorialDef FirstLevel() =>
        Tutorial(
            TutorialId.PlayFirstCampaignLevel,
            On(
                Panel.Gamemode,
                new State
                {
                    LevelIsUnlocked = new() { LevelRef = IntroLevel(0), NotUnlockedLevelRef = IntroLevel(1) },
                }
            ),
            Say("welcome").Setup(SpecialSetup.ShortFunnelLoadoutStore),
            Tap(ElementMainmenuGamemodepanelCampaign, "tap_campaign")
                .Reaches(OnboardingStepId.PlayCampaignPrompt, OnboardingStepId.PlayCampaignAction),
            WaitFor(In(ModalKind.Loadout)),
            // The first step has filled the loadout, so all that is left is to explain it.
            Explain(Element(ElementLoadoutHeroSlots), "hero_slots")
                .Reaches(OnboardingStepId.AssignHeroesPrompt, OnboardingStepId.AssignedAllHeroes),
            WaitFor(In(ModalKind.Loadout)).Reaches(OnboardingStepId.AssignedHeroesDone, OnboardingStepId.OpenSpellsPrompt),
            Explain(Element(ElementLoadoutSpellSlots), "spell_slots")
                .Reaches(OnboardingStepId.AssignSpellsPrompt, OnboardingStepId.AssignedAllSpells),
            WaitFor(In(ModalKind.Loadout)).Reaches(OnboardingStepId.AssignedSpellsDone),
            Tap(ElementLoadoutDone, "tap_start_battle").Reaches(OnboardingStepId.PlayFromLoadoutPrompt, OnboardingStepId.PlayFromLoadout)
        );

    /// <summary>
    /// Leads from the menu to a hero's level-up and then on through SkillsAndGear. The step that
    /// taps the heroes button is skipped when that panel is already open. Several steps pass
    /// Unknown as their start because they only report their end to the funnel. Once a hero has
    /// reached level 2, a restart is picked up by RestOfFirstUpgrade instead, until the step marked
    /// Seen is done.
    /// </summary>
    private static TutorialDef FirstUpgrade() =>
        Tutorial(
            TutorialId.LevelFirstHero,
            On(Panel.Any, new State { AnyHeroCanLevelUp = new() }),
            [
                Say("stronger").Setup(SpecialSetup.InspectheroSetStatsSpecialTab).Reaches(OnboardingStepId.LevelUpHeroPrompt),
                Tap(ElementMainmenuBottombarHeroes, "tap_heroes")
                    .UnlessOn(Panel.Heroes)
                    .ThenGoTo(Panel.Heroes)
                    .Reaches(OnboardingStepId.Unknown, OnboardingStepId.LevelUpHeroClickCardsPanel),
                Tap(ElementMainmenuHeroespanelCanLevelUp, "tap_ready_hero")
                    .Focused()
                    .BoxBelow()
                    .Reaches(OnboardingStepId.Unknown, OnboardingStepId.LevelUpHeroClickHero),
                Tap(ElementInspectheroLevelUp, "tap_level_up").Reaches(OnboardingStepId.Unknown, OnboardingStepId.LevelUpHeroLevelUp),
                // Cards from the shop or a daily bonus may make any hero the first.
                WaitForAny(Roster.Heroes.Select(static hero => When(HasGrown(hero.Id)))),
                .. SkillsAndGear(),
            ]
        );

    /// <summary>For those who closed the game after the upgrade. It counts as the same tutorial.</summary>
    private static TutorialDef RestOfFirstUpgrade(CharacterTypeId hero)
    {
        // One element serves both as the place to scroll to after the first step and as the target
        // of the tap, so the portrait is on screen when the player is asked to touch it.
        var portrait = new UIElement { HeroPortrait = new() { HeroId = hero } };
        // ThenGoTo has to come before the With that sets CenterOnUiElement, since it creates the
        // OnDoneTransition which that line writes to; the other way round would hit a null
        // reference.
        return Tutorial(
            TutorialId.LevelFirstHero,
            On(Panel.Any, HasGrown(hero)),
            [
                Say("grown")
                    .Setup(SpecialSetup.InspectheroSetStatsSpecialTab)
                    .ThenGoTo(Panel.Heroes)
                    .With(step => step.OnDoneTransition.CenterOnUiElement = portrait),
                Tap(portrait, "tap_grown_hero").BoxBelow(),
                .. SkillsAndGear(),
            ]
        );
    }

    /// <summary>
    /// Level 2 is the first level after an upgrade. FirstUpgrade waits for this state and
    /// RestOfFirstUpgrade starts from it, so the two meet at the same point and no progress falls
    /// between them.
    /// </summary>
    private static State HasGrown(CharacterTypeId hero) =>
        new()
        {
            HeroOwned = new() { Id = hero, LevelRequirement = 2 },
        };

    /// <summary>
    /// The common ending of both upgrade tutorials. It expects the player to be opening a hero, and
    /// so first waits for that modal. Seen sits on the gear explanation, the last thing taught:
    /// someone who leaves before it gets the remainder again, while someone who leaves during the
    /// closing taps does not. Each call builds new steps, so a change to one tutorial's steps does
    /// not reach the other's.
    /// </summary>
    private static Step[] SkillsAndGear() =>
        [
            WaitFor(In(ModalKind.Inspecthero)),
            Tap(ElementInspectheroGearSkillsTab, "tap_skills_tab")
                .BoxBelow()
                .Reaches(OnboardingStepId.LevelUpHeroTapSetupPrompt, OnboardingStepId.LevelUpHeroTapSetupAction),
            Explain(Element(ElementInspectheroPassives), "hero_skills")
                .Reaches(OnboardingStepId.LevelUpHeroSkillsPrompt, OnboardingStepId.LevelUpHeroSkillsAction),
            Explain(Element(ElementInspectheroGearslots), "hero_gear").Seen().Reaches(OnboardingStepId.LevelUpHeroGearPrompt),
            Tap(ElementModalGenericClose, "tap_close_upgraded")
                .BoxBelow()
                .ThenGoTo(Panel.Gamemode)
                .Reaches(OnboardingStepId.LevelUpHeroCloseModalPrompt),
            Tap(ElementMainmenuGamemodepanelCampaign, "tap_campaign_again")
                .Reaches(OnboardingStepId.ClickCampaignPrompt, OnboardingStepId.ClickCampaignAction),
        ];

    /// <summary>
    /// Starts in the loadout of the second intro level, after FirstLevel has shown the loadout for
    /// the first. The card must be held rather than tapped, and the wait that follows makes sure
    /// the hero's modal is open before its stats are lit. The final tap sends the player into
    /// battle.
    /// </summary>
    private static TutorialDef Loadout() =>
        Tutorial(
            TutorialId.InspectHeroUnassignHero,
            In(ModalKind.Loadout, new State { LoadoutGameplayConfig = new() { LevelRef = IntroLevel(1) } }),
            Hold(new UIElement { LoadoutCard = new() { HeroId = Guide } }, "hold_hero")
                .BoxBelow()
                .Setup(SpecialSetup.InspectheroSetStatsSpecialTab),
            WaitFor(In(ModalKind.Inspecthero)),
            Explain(Element(ElementInspectheroAllStats), "hero_stats")
                .With(static step =>
                {
                    // Explain makes a box without a character, so both the style and the picture
                    // are set here to show one beside the stats.
                    step.MessageBox.Style = MessageBox.Types.Style.FullBody;
                    step.MessageBox.CharacterImage = "otho_standing";
                })
                .Seen(),
            Tap(ElementModalGenericClose, "tap_close").BoxBelow(),
            WaitFor(In(ModalKind.Loadout)),
            Tap(ElementLoadoutDone, "tap_start_battle")
                .Reaches(OnboardingStepId.ContinueFromLoadoutPrompt, OnboardingStepId.ContinueFromLoadoutAction)
        );

    /// <summary>
    /// Needs an attack piece in the player's possession and the third intro level unlocked. The
    /// slot tapped later is the attack slot too, so there is something to equip; change both types
    /// together. Seen sits on the equip tap, so leaving before that brings the tutorial back. Two
    /// modals lie on top of each other by then, which is why there are two closing taps with a wait
    /// between them.
    /// </summary>
    private static TutorialDef FirstGear()
    {
        // Shared by the scroll and the tap, as in RestOfFirstUpgrade, and again ThenGoTo must
        // precede the line that sets CenterOnUiElement.
        var portrait = new UIElement { HeroPortrait = new() { HeroId = Guide } };
        return Tutorial(
            TutorialId.EquipGear,
            On(
                Panel.Any,
                new State { GearOwned = new() { Type = GearType.Attack } },
                new State { LevelIsUnlocked = new() { LevelRef = IntroLevel(2) } }
            ),
            Say("gear")
                .Setup(SpecialSetup.InspectheroSetSkillsGearTab)
                .ThenGoTo(Panel.Heroes)
                .With(step => step.OnDoneTransition.CenterOnUiElement = portrait),
            Tap(portrait, "tap_hero_card").BoxBelow(),
            WaitFor(In(ModalKind.Inspecthero)),
            Tap(new UIElement { GearSlot = new() { GearType = GearType.Attack } }, "tap_gear_slot"),
            WaitFor(In(ModalKind.InspectGearslot)),
            Tap(ElementInspectGearslotsEquip, "tap_equip").Seen(),
            Tap(ElementModalGenericClose, "tap_close_equipped").BoxBelow(),
            WaitFor(In(ModalKind.Inspecthero)),
            Tap(ElementModalGenericClose, "tap_close_geared").BoxBelow().ThenGoTo(Panel.Gamemode)
        );
    }

    /// <summary>
    /// The same conditions that skip steps for a returning player also end them in normal play.
    /// With two boxes left, the first two steps fall away and tap_second_box shows; with one left,
    /// the third goes as well and tap_third_box remains. That last step has no such condition and
    /// ends with its tap.
    /// </summary>
    private static TutorialDef ScratchBoxes() =>
        Tutorial(
            TutorialId.DailyBonus,
            On(Panel.Gamemode, TilesCovered()),
            // Somebody who closed the game goes on with the next box.
            Say("daily_boxes").UnlessAny(BoxesLeft(2), BoxesLeft(1)),
            Tap(ElementMainmenuGamemodepanelDailyBonus, "tap_daily_boxes").UnlessAny(BoxesLeft(2), BoxesLeft(1)),
            Tap(ElementMainmenuGamemodepanelDailyBonus, "tap_second_box").UnlessAny(BoxesLeft(1)),
            Tap(ElementMainmenuGamemodepanelDailyBonus, "tap_third_box")
        );

    /// <summary>
    /// Names an exact number of boxes, whereas TilesCovered leaves the count unset.
    /// </summary>
    private static Trigger BoxesLeft(int count) => When(new State { DailyBonusAvailable = new() { Count = count } });

    /// <summary>
    /// Waits until the scratch boxes are gone, because they would cover the tile that has to be
    /// tapped, and until no expedition is running, because the lesson ends by sending one. The last
    /// step also carries the Running state as a continue trigger, which ties its end to an
    /// expedition that has really started and not just to a touch of the button.
    /// </summary>
    private static TutorialDef Expedition() =>
        Tutorial(
            TutorialId.Expedition,
            On(
                Panel.Gamemode,
                Unlocked(FeatureId.Expedition),
                TilesUncovered(),
                Expedition(RunningExpeditionTrigger.Types.ExpeditionState.NotRunning)
            ),
            Say("expeditions"),
            Tap(ElementMainmenuGamemodepanelExpedition, "tap_expeditions"),
            WaitFor(On(Panel.Expeditions)),
            Explain(Element(ElementExpeditionAvailableExpeditions), "expedition_list"),
            Tap(ElementExpeditionButton, "tap_send_expedition")
                .Until(When(Expedition(RunningExpeditionTrigger.Types.ExpeditionState.Running)))
        );

    /// <summary>
    /// Needs an available key chest. The tap is tied to the chest's modal opening, in the way
    /// Expedition ties its last step to the running state.
    /// </summary>
    private static TutorialDef KeyChest() =>
        Tutorial(
            TutorialId.KeyChest,
            On(Panel.Gamemode, new State { KeyChestAvailable = new() }),
            Say("keys"),
            Tap(ElementMainmenuGamemodepanelKeyChest, "tap_key_chest").Until(In(ModalKind.ChestOpen))
        );

    /// <summary>
    /// Like Expedition, it needs the feature unlocked and the tiles uncovered, and in addition the
    /// dungeon must be open at that moment, or the floors could not be entered. The reward shown is
    /// that of normal floor 1, while the tap accepts whichever normal floor is open, so it also
    /// suits a player who is further on.
    /// </summary>
    private static TutorialDef Dungeon() =>
        Tutorial(
            TutorialId.ElementalDungeon,
            On(
                Panel.Gamemode,
                Unlocked(FeatureId.ElementalDungeon),
                TilesUncovered(),
                new State { ElementalDungeonOpenState = new() { IsOpen = true } }
            ),
            Say("dungeon"),
            Tap(ElementMainmenuGamemodepanelElementalDungeon, "tap_dungeon"),
            WaitFor(On(Panel.ElementalDungeon)),
            Explain(new UIElement { ElementalDungeonFloorReward = new() { NormalFloor = 1 } }, "dungeon_reward").Focused().BoxBelow(),
            Tap(new UIElement { ElementalDungeonFloor = new() { AnyOpenNormalFloor = true } }, "tap_floor").BoxBelow()
        );

    /// <summary>
    /// Passes no states, so opening the arena panel is the whole condition. Both steps explain and
    /// continue with the button; the player is not asked to tap an arena element.
    /// </summary>
    private static TutorialDef Arena() =>
        Tutorial(
            TutorialId.ArenaCastleConquest,
            On(Panel.Arena),
            Explain(Element(ElementMainmenuArenaCastleConquest), "arena_castle").BoxBelow(),
            Explain(Element(ElementMainmenuArenaTrophyRoad), "arena_trophies").BoxBelow()
        );

    /// <summary>
    /// Steps run in the order given. Callers may list them as arguments or pass one collection,
    /// which lets the upgrade tutorials spread SkillsAndGear into theirs.
    /// </summary>
    private static TutorialDef Tutorial(TutorialId id, Trigger trigger, params Step[] steps) =>
        new()
        {
            Id = id,
            Trigger = trigger,
            Steps = { steps },
        };

    /// <summary>
    /// Counts from zero: index 0 is the first intro level. FirstLevel asks for 0 unlocked and 1 not
    /// yet, Loadout uses 1, FirstGear uses 2, so the intro needs at least three levels.
    /// </summary>
    private static string IntroLevel(int index) => CampaignTable.LevelRef(CampaignTable.Intro, index);

    /// <summary>
    /// IsUnlocked is set explicitly because an unset flag reads as false, which would describe a
    /// locked feature.
    /// </summary>
    private static State Unlocked(FeatureId feature) =>
        new()
        {
            FeatureUnlockedState = new() { Id = feature, IsUnlocked = true },
        };

    /// <summary>The day's scratch boxes lie over the hub's tiles until they are used up.</summary>
    internal static State TilesUncovered() => new() { NoScratchesLeft = new() };

    /// <summary>
    /// The counterpart of TilesUncovered. Without a count it asks for available boxes in general,
    /// which lets ScratchBoxes start again for a player who has already opened some.
    /// </summary>
    internal static State TilesCovered() => new() { DailyBonusAvailable = new() };

    /// <summary>
    /// Shares its name with the tutorial above and differs by its parameter. It is used with
    /// NotRunning to start that tutorial and with Running to finish it.
    /// </summary>
    private static State Expedition(RunningExpeditionTrigger.Types.ExpeditionState state) =>
        new() { RunningExpedition = new() { State = state } };
}
