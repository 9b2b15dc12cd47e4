using TargetableType = CharacterDef.TargetableType;

namespace Bots;

public sealed partial class BotActionRunner
{
    public enum RunType
    {
        Instantaneous = 0,
        StraightToTarget = 1,
        FuzzyJoinTheDots = 2,
    }

    /// <summary>How an action is carried out: at once, or as a drag like a finger's. Times are in seconds.</summary>
    public sealed class RunParams
    {
        public static readonly RunParams instantaneous = new();

        public RunType type;
        public float minRunTime;
        public float maxRunTime;

        /// <summary>How long a fuzzy drag rests on its target before it is released.</summary>
        public float hoverTime;
        public float fuzziness;
        public float timePower = 1;
        public int numPoints = 3;

        public static RunParams CreateStraightToTarget(float minTotalTime, float maxTotalTime) =>
            new()
            {
                type = RunType.StraightToTarget,
                minRunTime = minTotalTime,
                maxRunTime = maxTotalTime,
            };

        public static RunParams CreateFuzzyJoinTheDots(
            float minTotalTime,
            float maxTotalTime,
            float hoverTime,
            float fuzziness,
            float timePower,
            int numPoints
        ) =>
            new()
            {
                type = RunType.FuzzyJoinTheDots,
                minRunTime = minTotalTime,
                maxRunTime = maxTotalTime,
                hoverTime = hoverTime,
                fuzziness = fuzziness,
                timePower = timePower,
                numPoints = numPoints,
            };
    }

    /// <summary>A server bot shows its spell for a while, so that the opponent can see it coming.</summary>
    public RunParams? CreateArenaBotParams(BotAction action) =>
        action.Action switch
        {
            BotAction.ActionType.HeroSpecialAbility => RunParams.instantaneous,
            BotAction.ActionType.CastSpell => RunParams.CreateStraightToTarget(1, 1.5f),
            _ => null,
        };

    public RunParams? CreateAutoPlayParams(BotAction action) =>
        action.Action switch
        {
            BotAction.ActionType.CastSpell => AutoPlayDrag(timePower: 1.2f),
            BotAction.ActionType.HeroSpecialAbility when AimsInADirection(FindHero(action)) || Rng.Value() >= 0.5f =>
                RunParams.instantaneous,
            BotAction.ActionType.HeroSpecialAbility => AutoPlayDrag(timePower: 1.5f),
            _ => null,
        };

    private static RunParams AutoPlayDrag(float timePower) => RunParams.CreateFuzzyJoinTheDots(0.45f, 0.9f, 0.15f, 0, timePower, 10);

    /// <summary>Such an aim starts at the hero, so dragging to its position would lose the direction.</summary>
    private static bool AimsInADirection(CharacterGo? hero) =>
        (hero?.GetCurVariation()?.TargetableSpecialAbilityType ?? hero?.Def.TargetableSpecialAbilityType) switch
        {
            TargetableType.Cone or TargetableType.Direction or TargetableType.Path => true,
            TargetableType.UseCatchArea when hero!.SpecialAbility is { } special => hero.GetModifiedAbilityCatchAreaForAiming(
                special,
                true
            ).AreaShape
                is CatchArea.Shape.Line
                    or CatchArea.Shape.Cone
                    or CatchArea.Shape.Path,
            _ => false,
        };
}
