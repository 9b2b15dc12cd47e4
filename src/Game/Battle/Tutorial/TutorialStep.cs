/*
 * Forms the common part of all tutorial steps: presentation settings, onboarding ids and the
 * inputs the player may use. On the writing side Activate fixes the permissions, and Pack sends
 * them with the rest. On the reading side Read creates the subclass that belongs to the type code
 * and lets it unpack itself. Subclasses call the base Pack and Unpack first, then handle their own
 * fields in matching order.
 */
using Network;
using Proto.Tutorial;
using static Tutorial.TutorialState;

namespace Tutorial;

/// <summary>What the tutorial currently asks of a player, and what it lets them do meanwhile.</summary>
public abstract class TutorialStep
{
    /// <summary>
    /// These numbers are sent over the network, so both sides must agree on them. NoOp and None are
    /// not steps: TutorialState uses them for an unchanged and an absent step.
    /// </summary>
    public enum Type
    {
        NoOp = 0,
        None = 1,
        MsgBox = 2,
        EnableUi = 3,
        Spell = 4,
        HeroAbility = 5,
        AutoPlay = 6,
    }

    /// <summary>The time scale while the step runs.</summary>
    public float GameSpeed = 1;
    public bool ShowSpot;
    public bool ShowAction;
    public float ShowActionInitialDelay;
    public float ShowActionRepeatDelay;
    public OnboardingStepId OnboardingStepIdStart;
    public OnboardingStepId OnboardingStepIdEnd;
    /// <summary>
    /// Empty until Activate or Unpack fills it, and until then every permission below reads as
    /// denied.
    /// </summary>
    private UiFlag _enabledUi;

    /// <summary>The action that completes the step. It is allowed whatever else is disabled.</summary>
    public virtual UiFlag ActionRequiredUi => 0;
    public bool SpellsAllowed => Allows(UiFlag.Spells);
    public bool HeroAbilitiesAllowed => Allows(UiFlag.HeroAbilities);
    public bool MapClickAllowed => Allows(UiFlag.MapClick);
    public bool AutoPlayAllowed => Allows(UiFlag.AutoPlay);
    public bool SkipTutorialAllowed => Allows(UiFlag.SkipTutorial);
    public bool GameSpeedChangeAllowed => Allows(UiFlag.GameSpeedChange);
    public bool SpellsAndHeroAbilitiesDisabled => !Allows(UiFlag.SpellsAndHeroAbilities);

    internal abstract Type Code { get; }

    public virtual void Pack(TypedBinaryWriter writer)
    {
        writer.WriteFloat(GameSpeed);
        writer.WriteBool(ShowSpot);
        writer.WriteBool(ShowAction);
        // The delays are sent just for a step that shows its action. Unpack relies on having read
        // the flag first; otherwise it would take the next fields for delays.
        if (ShowAction)
        {
            writer.WriteFloat(ShowActionInitialDelay);
            writer.WriteFloat(ShowActionRepeatDelay);
        }

        writer.WriteUInt((uint)_enabledUi);
        writer.WriteUInt((uint)OnboardingStepIdStart);
        writer.WriteUInt((uint)OnboardingStepIdEnd);
    }

    /// <summary>
    /// The caller must deal with NoOp and None beforehand, since they throw here like any unknown
    /// code.
    /// </summary>
    internal static TutorialStep Read(Type code, TypedBinaryReader reader)
    {
        TutorialStep step = code switch
        {
            Type.MsgBox => new ForcedMsgBox(),
            Type.EnableUi => new EnableDisableUi(),
            Type.Spell => new ForcedSpell(),
            Type.HeroAbility => new ForcedHeroAbility(),
            Type.AutoPlay => new ForcedAutoplay(),
            _ => throw new NetworkStreamException("unknown ForcedMove type"),
        };
        step.Unpack(reader);
        return step;
    }

    /// <summary>
    /// Adding the required action keeps the step completable when the global permissions exclude
    /// it.
    /// </summary>
    internal void Activate(UiFlag globalEnabledUi) => _enabledUi = globalEnabledUi | ActionRequiredUi;

    protected virtual void Unpack(TypedBinaryReader reader)
    {
        GameSpeed = reader.ReadFloat();
        ShowSpot = reader.ReadBool();
        ShowAction = reader.ReadBool();
        if (ShowAction)
        {
            ShowActionInitialDelay = reader.ReadFloat();
            ShowActionRepeatDelay = reader.ReadFloat();
        }

        _enabledUi = (UiFlag)reader.ReadUInt();
        OnboardingStepIdStart = (OnboardingStepId)reader.ReadUInt();
        OnboardingStepIdEnd = (OnboardingStepId)reader.ReadUInt();
    }

    /// <summary>
    /// One shared bit is enough. With 2 enabled, asking for Spells or HeroAbilities (3) gives 2 and
    /// passes, so SpellsAndHeroAbilitiesDisabled is true just when both are off.
    /// </summary>
    private bool Allows(UiFlag flags) => (_enabledUi & flags) != 0;
}
