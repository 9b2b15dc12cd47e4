using static CharacterGo;

/// <summary>Plays a character's regular attacks in shuffled passes, so that the pattern varies and each attack comes once a pass.</summary>
public sealed class AttackComponent : CharacterComponentBase
{
    private const int MaxShuffles = 5;

    private readonly List<string> _regularAttacks = [REGULAR_ATTACK_ID];
    private readonly List<int> _attackBag;
    private int _attackBagIdx;
    private ActSlotId _lastStartedSlot;

    public AttackComponent(CharacterGo character)
        : base(character)
    {
        foreach (var id in character.Def.AdditionalRegularAttacks ?? [])
            _regularAttacks.Add(id.ToLowerInvariant());
        _attackBag = [.. Enumerable.Range(0, _regularAttacks.Count)];
        ShuffleBag();
    }

    public bool IsAttacking() =>
        _character.IsRegularAttacking() || _lastStartedSlot == ActSlotId.GenericAction && _character.IsPerformingGenericAction();

    /// <summary>Starts the next attack that can be aimed, and returns false when none can.</summary>
    public bool StartNextAttack(string reason)
    {
        for (var tries = 0; tries < _regularAttacks.Count; tries++)
        {
            var actionId = _regularAttacks[_attackBag[_attackBagIdx]];
            AdvanceToNextAttack();
            if (_character.Acts.GetAbilityForAction(actionId) is not { } ability || _character.AbilityIsBlocked(ability, false))
                continue;
            var aim = _character.Abilities.AimWithAssist(ability, false);
            if (!aim.IsValid())
                continue;

            if (aim.Mode == AimResult.ModeType.Character && aim.Character == _character.CurrentTarget)
                _character.TargetFinder.CommitToTarget(aim.Character, "Initiating attack");
            _character.Acts.StartAction(actionId, AttackActParameters.CreateFromAimResult(aim), reason);
            _lastStartedSlot = actionId == REGULAR_ATTACK_ID ? ActSlotId.RegularAttack : ActSlotId.GenericAction;
            return true;
        }
        _lastStartedSlot = ActSlotId.None;
        return false;
    }

    private void AdvanceToNextAttack()
    {
        if (++_attackBagIdx >= _attackBag.Count)
            ShuffleBag();
    }

    /// <summary>With three attacks or more, tries not to open a pass with the attack that closed the last.</summary>
    private void ShuffleBag()
    {
        var last = _attackBag[^1];
        var shuffles = 0;
        do MathTools.Shuffle(_attackBag);
        while (++shuffles < MaxShuffles && _attackBag.Count >= 3 && _attackBag[0] == last);
        _attackBagIdx = 0;
    }
}
