/// <summary>Measures how long a character has lived and fought. Pauses do not count.</summary>
public sealed class TimersComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public enum TimerType
    {
        TimeInCombat = 0,
        TimeSinceFirstInCombat = 1,
        TimeAlive = 2,
    }

    private float _timeInCombat;
    private float _timeSinceFirstCombat;
    private float _timeAlive;
    /// <summary>
    /// Once set it stays set, so _timeSinceFirstCombat runs on through breaks in the fighting.
    /// </summary>
    private bool _hasBeenInCombat;

    public float GetTime(TimerType type) =>
        type switch
        {
            TimerType.TimeInCombat => _timeInCombat,
            TimerType.TimeSinceFirstInCombat => _timeSinceFirstCombat,
            TimerType.TimeAlive => _timeAlive,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Unknown timer"),
        };

    public void Tick()
    {
        // A dead or inactive character stops all three timers, which keep their values.
        if (!_character.IsActiveAndNotDead())
            return;
        _timeAlive += Ticker.Dt.Fixed;
        // Updated before the sums, so the first tick in combat stance counts for both. Fighting 2
        // s, resting 3 s and fighting 1 s gives 3 in combat and 6 since the first.
        _hasBeenInCombat |= _character.CombatStance;
        if (_character.CombatStance)
            _timeInCombat += Ticker.Dt.Fixed;
        if (_hasBeenInCombat)
            _timeSinceFirstCombat += Ticker.Dt.Fixed;
    }
}
