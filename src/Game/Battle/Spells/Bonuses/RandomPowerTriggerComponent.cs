using Condition = StatBonusComponent.StatBonusCondition;

/// <summary>Fires the extra powers that a character's stat bonuses add to some of its attacks. Server only.</summary>
public sealed class RandomPowerTriggerComponent : CharacterComponentBase
{
    /// <summary>Fills a little with each attack and fires when full. The surplus carries over.</summary>
    public sealed class RandomBucket(RandomBucketDef def)
    {
        private readonly RandomBucketDef _def = def;
        private float _chance = def.StartChance;

        public bool Log()
        {
            _chance += _def.Chance * Rng.Range(_def.VarianceMin, _def.VarianceMax);
            if (_chance < _def.BucketFullAt)
                return false;
            _chance -= _def.BucketFullAt;
            return true;
        }
    }

    public sealed class RandomPowerTrigger(RandomPowerTriggerDef def)
    {
        private readonly RandomPowerTriggerDef _def = def;
        private readonly RandomBucket _randomBucket = new(def.RandomBucketDef);

        public AimedPowerDef? AimedPowerDef => _def.AimedPowerDef;

        /// <summary>Returns whether the attack fires the trigger. Attacks that aren't eligible leave the bucket alone.</summary>
        public bool LogAttack(CharacterGo? target, Combat.PowerTags powerTags) =>
            (!_def.MustHaveTarget || Exists(target))
            && (powerTags & _def.MustHavePowerTags) == _def.MustHavePowerTags
            && (powerTags & _def.CannotHavePowerTags) == 0
            && _randomBucket.Log();
    }

    private readonly record struct TriggerSource(StatBonusDef Def, Condition Condition, RandomPowerTrigger Trigger);

    private readonly List<TriggerSource> _triggers = [];
    private readonly List<AimedPowerDef> _powersToTrigger = [];

    public RandomPowerTriggerComponent(CharacterGo character)
        : base(character)
    {
        character.StatBonusComponent.StatBonusAddedEvent += AddTrigger;
        character.StatBonusComponent.StatBonusRemovedEvent += RemoveTrigger;
    }

    public void AddTrigger(StatBonusDef def, Condition condition)
    {
        foreach (var authored in def.RandomPowerTriggers ?? [])
        {
            var trigger = new RandomPowerTriggerDef(authored);
            if (condition == Condition.SpecialAbility)
                trigger.MustHavePowerTags |= Combat.PowerTags.SpecialAbility;
            else if (condition == Condition.RegularAbility)
                trigger.MustHavePowerTags |= Combat.PowerTags.RegularAttack;
            _triggers.Add(new TriggerSource(def, condition, new RandomPowerTrigger(trigger)));
        }
    }

    /// <summary>Removes as many triggers as one application of the bonus added.</summary>
    public void RemoveTrigger(StatBonusDef def, Condition condition)
    {
        var left = def.RandomPowerTriggers?.Length ?? 0;
        for (var i = 0; i < _triggers.Count && left > 0; i++)
        {
            if (_triggers[i].Def != def || _triggers[i].Condition != condition)
                continue;
            _triggers.RemoveAt(i--);
            left--;
        }
    }

    /// <summary>Combat calls this for every power that the character resolves, before its damage.</summary>
    public void OnAttack(CharacterGo? target, Combat.PowerTags powerTags, uint powerClusterTicket)
    {
        _powersToTrigger.Clear();
        foreach (var source in _triggers)
        {
            if (source.Trigger.LogAttack(target, powerTags) && source.Trigger.AimedPowerDef is { } powers)
                _powersToTrigger.Add(powers);
        }
        if (_powersToTrigger.Count == 0)
            return;
        // A copy, because the fired powers come through here again.
        var combat = ((ServerLevelScene)_character.LevelScene).Combat;
        combat.ResolveAimedPowers(
            _character,
            target,
            [.. _powersToTrigger],
            powerTags | Combat.PowerTags.RandomPowerTrigger,
            powerClusterTicket
        );
    }
}
