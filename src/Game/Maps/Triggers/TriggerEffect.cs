using Proto.Tutorial;
using Tutorial;

namespace LevelData;

/// <summary>One thing that a trigger does. Each type of effect reads only some of the fields.</summary>
public sealed class TriggerEffect
{
    public EffectType EffectType;
    public string Parameter = "";
    public string TargetTag = "";

    /// <summary>Seconds after the trigger fired.</summary>
    public float Delay;

    /// <summary>A flag of the level or the name of a staged fight.</summary>
    public string Variable = "";

    public string Text = "";
    public float FontSize = 38;
    public string FontColor = "0xFFFFFFFF";
    public float DisplayTime = 3;
    public TransitionType TransitionIn = TransitionType.Fade;
    public float TransitionInTime = 1;
    public TransitionType TransitionOut = TransitionType.Fade;
    public float TransitionOutTime = 1;

    public float CameraOffset;
    public float TargetZoomValue = 1;
    public float TimeToZoom = 1;
    public bool HoldPosSetExternally;
    public bool DisableSquadOrderTimeout;
    public float FadeValue = 1;
    public float FadeTime = 1;

    public AiCrew Crew;
    public CharacterDef.PriorityType PriorityType;
    public SquadBehaviour SquadBehaviour = SquadBehaviour.Guard;

    /// <summary>Names a message box or an animation, so that it can be closed.</summary>
    public string Id = "";
    public string AnimPrefix = "";

    public float SpeechBubbleDuration;
    public string SpeechBubbleText = "";
    public int SpeechBubbleSpeakerIndex = -1;
    public Proto.CharacterTypeId SpeechBubbleCharacterId;

    public OnboardingStepId OnboardingTriggerId;
    public Proto.UIElementId UiElementToActivate;
    public bool UiElementIsActive;
    public bool AllowDeathEvolutionAndPowers = true;
    public bool AttachToCharacter;

    /// <summary>Images by the slots of the animation.</summary>
    public Dictionary<string, string>? AnimSlots;

    public bool Queue;
    public float GameSpeed = 1;
    public bool ShowSpot = true;
    public Proto.UIElementId SpotTutorialUiElement;
    public bool ShowAction = true;
    public float ShowActionInitialDelay = 2;
    public float ShowActionRepeatDelay = 1;
    public TutorialState.UiFlag[] DisableUi = [];
    public TutorialState.UiFlag[] EnableUi = [];
    public Proto.SpellTypeId SpellId;
    public Proto.CharacterTypeId HeroTypeId;
    public string TargetShape = "";
    public float TargetSize = 100;
    public float TargetOffsetX;
    public float TargetOffsetY;
    public Proto.CharacterTypeId TargetCharacterTypeId;
    public MsgBox? MsgBox;
    public MsgBox? MsgBox2;
    public OnboardingStepId OnboardingStepIdStart;
    public OnboardingStepId OnboardingStepIdEnd;
}
