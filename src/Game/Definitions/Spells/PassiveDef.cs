using Morrowen.Utils.Runtime;

/// <summary>
/// A trait that works by itself: when something happens in the battle, a hero does something or grows stronger. The lists
/// hold one entry for each level; levels beyond the last entry use that one.
/// </summary>
public sealed partial class PassiveDef
{
    public Proto.PassiveId Id;

    /// <summary>Of the hero's power score.</summary>
    public float PowerScoreMultiplier = 1;

    public string IconName = "";
    public string[]? LevelDescriptions;
    public EnableType EnableWhen = EnableType.Always;
    public bool EnabledWhileDead;

    /// <summary>Otherwise not while the character is frozen, stunned or frightened.</summary>
    public bool EnabledWhileBlocked = true;

    public TriggerType Trigger;
    public CombatMaths.SideEffectId[]? DebuffTypes;
    public CombatMaths.SideEffectId[]? BuffTypes;

    /// <summary>The teams whose characters can trigger the passive; any team if unset.</summary>
    public CombatMaths.TeamId[]? SourceTeamMask;

    /// <summary>How often in a battle; negative: without end.</summary>
    public int[] TriggerCounts = [-1, -1, -1];

    /// <summary>A share of health or an amount, whatever the trigger compares.</summary>
    public float[] TriggerValues = [0, 0, 0];

    /// <summary>Seconds.</summary>
    public float[] TriggerCooldowns = [0, 0, 0];

    public float[] TriggerChances = [1, 1, 1];

    /// <summary>Only every nth trigger counts; below 2, every one does.</summary>
    public int[] TriggerEveryCounts = [-1, -1, -1];

    // The power that sets the passive off must carry one of the first tags and none of the second.
    public Combat.PowerTags[] TriggerPowerTagsRequired = [Combat.PowerTags.None, Combat.PowerTags.None, Combat.PowerTags.None];
    public Combat.PowerTags[] TriggerPowerTagsForbidden = [Combat.PowerTags.None];

    /// <summary>Seconds between two looks at a condition that lasts.</summary>
    public float[] ContinuousTriggerTickTimes = [0, 0, 0];

    public int[] TriggerSameTargetHitCounts = [1, 1, 1];
    public EffectType Effect;

    // Who receives the effect, who performs it, and at whose position it is aimed (by default the performer's).
    public AppliesTo EffectAppliesTo = AppliesTo.Owner;
    public AppliesTo EffectAppliesFrom = AppliesTo.Owner;
    public AppliesTo EffectPosition = AppliesTo.None;

    /// <summary>The forms of the hero in which the passive works; all where nothing is said.</summary>
    public string[]? AllowForVariations;

    public bool AllowAbilityRestarts;

    /// <summary>A forced ability looks for its own aim.</summary>
    public bool ModifyAimForAbility;

    public PowerDef[]? PowerDefs;
    public StatBonusDef[]? StatBonuses;
    public StatBonusComponent.StatBonusCondition ApplyStatBonusFor;
    public AbilityDef[]? PassiveAbilities;
    public AbilityDef[]? OverriddenSpecialAbilities;

    /// <summary>Actions of the hero; they win over the abilities above.</summary>
    public string[]? OverriddenSpecialAbilityIds;

    public string[]? ActionIds;

    /// <summary>Plays when the list below is empty.</summary>
    public VfxRefDef Vfx;

    public VfxSetupDef[]? VfxToPlay;
    public AppliesTo VfxAppliesTo = AppliesTo.None;

    public string LocalizedTitle => "pas:" + EnumTools.GetOriginalEnumName(Id).ToLowerInvariant();
    public string LocalizedDescription => LocalizedTitle + "_desc";
}
