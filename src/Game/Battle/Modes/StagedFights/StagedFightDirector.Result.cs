public sealed partial class StagedFightDirector
{
    /// <summary>How far the heroes got in a fight.</summary>
    public sealed class StagedFightResult(int damageDealt, int stagesCompleted)
    {
        /// <summary>Counts the stages that were played. A fight that hasn't started, or is in an intro, gives zeros.</summary>
        public StagedFightResult(StagedFightDirector? fightDirector)
            : this(0, 0)
        {
            if (fightDirector is not { CurrentState: not State.Intro, PrimaryEnemy: { } boss } fight)
                return;
            var tag = SequenceStart;
            while (fight._stageSequence.TryGetValue(tag, out tag))
            {
                var health = boss.MaxHitpoints * (fight._stageDefOverrides.GetValueOrDefault(tag)?.HealUpFraction ?? 1);
                if (tag == fight._currentStage?.Tag)
                {
                    DamageDealt += (int)MathF.Max(0, health - boss.Hitpoints);
                    return;
                }
                DamageDealt += (int)health;
                StagesCompleted++;
            }
        }

        public int DamageDealt { get; } = damageDealt;
        public int StagesCompleted { get; } = stagesCompleted;
    }
}
