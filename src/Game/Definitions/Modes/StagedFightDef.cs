using Effects;

/// <summary>A boss fight in stages, as a level's configuration describes it.</summary>
public sealed class StagedFightDef
{
    public sealed class StageDef
    {
        public string Tag = "";

        /// <summary>The first one found is the boss, whose health shows the stage's progress.</summary>
        public ControlledCharacterDef[]? Characters;

        /// <summary>A level flag that is raised during the stage.</summary>
        public string? StageFlag;

        /// <summary>Empty for the last stage.</summary>
        public string? NextStageTag;
        public IntroDef? Intro;

        /// <summary>The share of their health with which the characters start the stage.</summary>
        public float HealUpFraction = 1;
    }

    public sealed class StageDefOverride
    {
        public float HealUpFraction = 1;
    }

    public sealed class IntroDef
    {
        public string MiniCutId = "";
        public string? Title;
        public float TitleDuration;
    }

    public sealed class ControlledCharacterDef
    {
        public string TiledName = "";

        /// <summary>
        /// Entries such as "slam:2" (an action and the seconds that it charges) or "pause:1". "--shuffle" and "--fixed" open a block of
        /// entries in random or written order.
        /// </summary>
        public string[]? Actions;
        public CustomActionDef[]? CustomActions;

        /// <summary>Shown from the end of the stage's intro on.</summary>
        public VfxSetupDef[]? Effects;

        /// <summary>Cast on the character itself for the length of the stage.</summary>
        public Proto.SpellTypeId[]? StageSpells;

        /// <summary>Deprecated.</summary>
        public StatBonusDef[]? StatBonuses;
    }

    /// <summary>Another name for an action, with an aim of its own.</summary>
    public sealed class CustomActionDef
    {
        public string Id = "";
        public string BasedOnAbilityId = "";
        public AimAssistDef[]? AimAssist;
    }

    /// <summary>Attacks that a character has only while the fight controls it.</summary>
    public sealed class CharacterExtensionDef
    {
        public string TiledName = "";
        public AbilityDef[]? ExtraAttacks;
    }

    public string Name = "Unnamed";

    /// <summary>Empty for the first of <see cref="Stages"/>.</summary>
    public string? FirstStageTag;
    public StageDef[] Stages = [];

    /// <summary>A level flag that is raised during the fight.</summary>
    public string? FightFlag;
    public CharacterExtensionDef[]? CharacterExtensions;
    public bool ShowEncounterDots;

    /// <summary>The effects of every character of every stage, for clients to preload.</summary>
    public IEnumerable<string> GetEffectPaths() =>
        Stages
            .SelectMany(static stage => stage.Characters ?? [])
            .SelectMany(static character => character.Effects ?? [])
            .Where(static effect => effect.IsSet)
            .Select(static effect => effect.Vfx.Path!);

    /// <summary>Makes the names in level data case-insensitive.</summary>
    public void LowerCaseNames()
    {
        Name = Name.ToLowerInvariant();
        FightFlag = FightFlag?.ToLowerInvariant();
        FirstStageTag = FirstStageTag?.ToLowerInvariant();
        foreach (var stage in Stages)
        {
            stage.Tag = stage.Tag.ToLowerInvariant();
            stage.StageFlag = stage.StageFlag?.ToLowerInvariant();
            stage.NextStageTag = stage.NextStageTag?.ToLowerInvariant();
            foreach (var character in stage.Characters ?? [])
                LowerCaseNames(character);
        }
    }

    private static void LowerCaseNames(ControlledCharacterDef character)
    {
        character.TiledName = character.TiledName.ToLowerInvariant();
        character.Actions = character.Actions?.Select(static line => line?.ToLowerInvariant() ?? "").ToArray();
        foreach (var custom in character.CustomActions ?? [])
        {
            custom.Id = custom.Id.ToLowerInvariant();
            custom.BasedOnAbilityId = custom.BasedOnAbilityId.ToLowerInvariant();
        }
    }
}
