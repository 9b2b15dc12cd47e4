/// <summary>Sums up the stat bonuses of a character, once for each condition. Server only.</summary>
public partial class StatBonusComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public delegate void StatBonusAdded(StatBonusDef def, StatBonusCondition condition);

    public delegate void StatBonusRemoved(StatBonusDef def, StatBonusCondition condition);

    /// <summary>
    /// Bonuses with equal values share one entry and a count, and def is the first of them that was
    /// applied.
    /// </summary>
    private sealed class StatBonusRef(StatBonusDef def)
    {
        public readonly StatBonusDef def = def;
        public int count = 1;

        public bool Matches(StatBonusDef otherDef) => def.IsEquivalent(otherDef);
    }

    // Indexed by condition.
    private readonly StatBonusDef[] _collapsedStatBonuses = [new(), new(), new()];
    /// <summary>
    /// Indexed by condition like the sums, and the source from which a sum is rebuilt. A new
    /// condition needs another slot in both arrays, or applying an unconditional bonus runs past
    /// their end.
    /// </summary>
    private readonly List<StatBonusRef>[] _expandedStatBonuses =
    [
        [],
        [],
        [],
    ];

    // Raised once for each condition that a bonus affects.
    public event StatBonusAdded? StatBonusAddedEvent;
    public event StatBonusRemoved? StatBonusRemovedEvent;

    /// <summary>
    /// Regular attacks win if both tags are set.
    /// </summary>
    public static StatBonusCondition GetConditionForPowerTags(Combat.PowerTags powerTags) =>
        (powerTags & Combat.PowerTags.RegularAttack) != 0 ? StatBonusCondition.RegularAbility
        : (powerTags & Combat.PowerTags.SpecialAbility) != 0 ? StatBonusCondition.SpecialAbility
        : StatBonusCondition.Always;

    /// <summary>
    /// An unconditional bonus is entered under every condition. Each sum is therefore complete by
    /// itself, and adding the Always sum to another would count those bonuses twice.
    /// </summary>
    public static IEnumerable<StatBonusCondition> GetAllAffectedConditions(StatBonusCondition condition) =>
        condition == StatBonusCondition.Always ? Enum.GetValues<StatBonusCondition>() : [condition];

    /// <summary>Returns the live sum, which callers must not modify.</summary>
    public StatBonusDef GetStatBonus(StatBonusCondition appliesWhen) => _collapsedStatBonuses[(int)appliesWhen];

    /// <summary>
    /// Apply and remove must be given the same condition, since it decides which lists are touched.
    /// </summary>
    public void ApplyStatBonus(StatBonusDef statBonus, StatBonusCondition appliesWhen)
    {
        foreach (var condition in GetAllAffectedConditions(appliesWhen))
        {
            GetStatBonus(condition).AddBonuses(statBonus);
            var applied = _expandedStatBonuses[(int)condition];
            if (applied.Find(other => other.Matches(statBonus)) is { } equivalent)
                equivalent.count++;
            else
                applied.Add(new StatBonusRef(statBonus));
            // Raised after the sum has grown, so handlers that read GetStatBonus find the bonus
            // included.
            StatBonusAddedEvent?.Invoke(statBonus, condition);
        }
    }

    /// <summary>Removes one application of the bonus, or of any bonus with the same values.</summary>
    public void RemoveStatBonus(StatBonusDef statBonus, StatBonusCondition appliesWhen)
    {
        foreach (var condition in GetAllAffectedConditions(appliesWhen))
        {
            var applied = _expandedStatBonuses[(int)condition];
            if (applied.Find(other => other.Matches(statBonus)) is not { } equivalent)
            {
                Log.Characters.Warning(
                    $"Tried to remove stat bonus={statBonus} from character={_character} for condition={condition}, but it could not be found!"
                );
                return;
            }
            // With three equal applications the count goes from 3 to 2 and the entry stays; only
            // the last removal drops it.
            if (--equivalent.count == 0)
                applied.Remove(equivalent);
            StatBonusRemovedEvent?.Invoke(statBonus, condition);
            // Puts a new object in the slot, so a sum fetched earlier through GetStatBonus no
            // longer follows changes.
            _collapsedStatBonuses[(int)condition] = Sum(applied);
        }
    }

    // Summing again avoids the rounding errors that subtracting would leave behind.
    private static StatBonusDef Sum(List<StatBonusRef> applied)
    {
        var sum = new StatBonusDef();
        foreach (var bonus in applied)
        {
            // Adds the bonus once for each application, as ApplyStatBonus did.
            for (var i = 0; i < bonus.count; i++)
                sum.AddBonuses(bonus.def);
        }
        return sum;
    }
}
