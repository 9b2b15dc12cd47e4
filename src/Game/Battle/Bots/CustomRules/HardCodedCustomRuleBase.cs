/*
 * Fixes a rule's id and skill range in code and settles its use probability in Initialize, which
 * has to run before the first Cycle because the probability is 0 until then, and which also lets
 * the personality's include and exclude lists help decide whether the rule is enabled.
 */
using Proto.Config;
using Mode = Proto.GameplayConfig.Types.GameModeType;

namespace Bots;

/// <summary>A rule whose settings are hard-coded. A personality can only change how often it is used.</summary>
public abstract class HardCodedCustomRuleBase(string id, float minSkillLevel) : CustomRuleBase
{
    private float _useProbability;

    public override string Id => id;
    public override float MinSkillLevel => minSkillLevel;
    public override float MaxSkillLevel => 1;
    public override float UseProbability => _useProbability;
    protected virtual float HardCodedUseProbability => 1;

    public override void Initialize(BotGameplayPersonality personality)
    {
        base.Initialize(personality);
        // The last entry for this id that is not negative wins, so 0.5 followed by -1 gives 0.5,
        // and an override of 0 stands instead of falling back.
        _useProbability =
            personality
                .CustomRuleOverrides.LastOrDefault(entry => entry.CustomRuleId == id && entry.UseProbabilityOverride >= 0)
                ?.UseProbabilityOverride
            ?? HardCodedUseProbability;
    }

    protected static bool IsRace(PlayerGo player) => player.LevelScene.GameplayConfig.Mode is Mode.RaceMode or Mode.BotBattleRaceMode;

    protected static bool IsCastleConquest(PlayerGo player) =>
        player.LevelScene.GameplayConfig.Mode is Mode.CastleConquest or Mode.BotBattleCastleConquest;
}
