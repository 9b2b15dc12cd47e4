public abstract partial class MagicBase
{
    /// <summary>The characters that a travelling area has hit and must spare for a while.</summary>
    protected sealed class HitCooldowns
    {
        private readonly List<(CharacterGo Character, float SecondsLeft)> _entries = [];

        public bool IsCoolingDown(CharacterGo character)
        {
            foreach (var entry in _entries)
            {
                if (entry.Character == character)
                    return true;
            }
            return false;
        }

        public void Start(CharacterGo character, float seconds)
        {
            if (seconds > 0)
                _entries.Add((character, seconds));
        }

        public void Tick()
        {
            for (var i = 0; i < _entries.Count; i++)
                _entries[i] = (_entries[i].Character, _entries[i].SecondsLeft - Ticker.Dt.Fixed);
            _entries.RemoveAll(static entry => entry.SecondsLeft <= 0);
        }

        public void Clear() => _entries.Clear();
    }

    /// <summary>Hits everybody in the target list with the magic's power, except the caster and those who are cooling down.</summary>
    protected void HitPassedTargets(AimResult aim, HitCooldowns cooldowns, float cooldownTime)
    {
        foreach (var target in _targets)
        {
            if (!Exists(target) || target == _magicInstance.Source || cooldowns.IsCoolingDown(target))
                continue;
            _pendingCharacterVfx.Add(target);
            Resolve(target, aim, Power);
            if (target.IsActiveAndNotDead())
                cooldowns.Start(target, cooldownTime);
        }
    }
}
