/*
 * Decides in Initialize whether a bot has the module, from the bot's skill level, the subclass's
 * skill range and the personality's include and exclude lists.
 */
using Proto.Config;

namespace Bots;

/// <summary>A module that only some bots have.</summary>
public abstract class ActionPickerExtensionModuleBase(BotExtensionModule moduleId) : ActionPickerModuleBase(moduleId.ToString())
{
    public BotExtensionModule ModuleId => moduleId;
    /// <summary>
    /// False until Initialize has run. A subclass has to check it before it acts, as ActionSaver
    /// does.
    /// </summary>
    public bool IsEnabled { get; private set; }
    public abstract float MinSkillLevel { get; }
    public abstract float MaxSkillLevel { get; }

    public void Initialize(BotGameplayPersonality personality) =>
        IsEnabled = SkillGate.Enables(
            moduleId,
            personality.IncludedExtensionModules,
            personality.ExcludedExtensionModules,
            personality.SkillLevel,
            MinSkillLevel,
            MaxSkillLevel
        );
}
