using System.Text;
using static LocalizationGlobals;

public static partial class StatsOutputTools
{
    /// <summary>An ordered table of stats with titled sub-tables. It holds one row of each kind: the first that was added.</summary>
    public partial class StatsOutputData(StatsOutputData.DataType dataType, string toStringSeparator = " ")
    {
        public enum DataType
        {
            Invalid = 0,
            PowerDef = 1,
            SpellDef = 2,
            CatchArea = 3,
            AbilityDef = 4,
            SummonDef = 5,
            StatBonusDef = 6,
            CharacterDef = 7,
            AimedPowerDef = 8,
            SideEffect = 9,
        }

        private readonly OrderedDictionary<StatType, StatsPair> _statValues = [];
        private readonly List<StatsOutputData> _nestedData = [];
        private string? _cachedToString;

        public DataType StatsDataType => dataType;

        public IReadOnlyDictionary<StatType, StatsPair> StatValues => _statValues;

        /// <summary>Each has a <see cref="StatType.Title"/> row with its heading.</summary>
        public IReadOnlyList<StatsOutputData> NestedData => _nestedData;

        /// <summary>Returns the pair, also when a row of its kind exists and it is ignored.</summary>
        public StatsPair Add(StatType statType, StatsPair pair)
        {
            _statValues.TryAdd(statType, pair);
            _cachedToString = null;
            return pair;
        }

        public StatsPair Add(StatType statType, string value) => Add(statType, new StatsPair(statType, value));

        public StatsPair Add(StatType statType, LocalizedKey value) => Add(statType, new StatsPair(statType, value));

        public StatsPair Add(StatType statType, float value, string format, LocalizedKey? localizedKey = null) =>
            Add(statType, new StatsPair(statType, format, value, localizedKey));

        /// <summary>Adds the other's rows and sub-tables, which the two then share.</summary>
        public void AddAll(StatsOutputData? otherData)
        {
            if (otherData is null)
                return;
            foreach (var (type, pair) in otherData._statValues)
                Add(type, pair);
            _nestedData.AddRange(otherData._nestedData);
        }

        public void AddNested(StatsOutputData otherData, LocalizedKey name)
        {
            otherData.Add(StatType.Title, name);
            _nestedData.Add(otherData);
        }

        /// <summary>Returns the rows of the given kinds, in the given order and without sub-tables.</summary>
        public StatsOutputData Filter(params StatType[] types)
        {
            var filtered = new StatsOutputData(dataType, toStringSeparator);
            foreach (var type in types.Where(HasValue))
                filtered.Add(type, _statValues[type]);
            return filtered;
        }

        public void RemoveIfAble(params StatType[]? types)
        {
            foreach (var type in types ?? [])
                _statValues.Remove(type);
            _cachedToString = null;
        }

        public bool HasOverlapWith(StatsOutputData other) => _statValues.Keys.Any(other.HasValue);

        /// <summary>Makes each row's benefit what it gains in the read-out of the next upgrade. Sub-tables are paired by position.</summary>
        public void SetBenefitsFromDiff(StatsOutputData other)
        {
            foreach (var (type, pair) in _statValues)
            {
                if (pair.Value.HasValue && other.GetStatPair(type)?.Value is { HasValue: true } next && next.Value > pair.Value.Value)
                    pair.SetBenefitValuePreservingFormat(next.Value - pair.Value.Value);
                else
                    pair.BenefitValue = new StatsPair.PairValue();
            }

            for (var i = 0; i < _nestedData.Count; i++)
            {
                if (i < other._nestedData.Count)
                    _nestedData[i].SetBenefitsFromDiff(other._nestedData[i]);
                else
                    _nestedData[i].RemoveBenefits();
            }
        }

        public void RemoveBenefits()
        {
            foreach (var pair in _statValues.Values)
                pair.BenefitValue = new StatsPair.PairValue();
        }

        public bool HasValue(StatType statType) => _statValues.ContainsKey(statType);

        public StatsPair? GetStatPair(StatType statType) => _statValues.GetValueOrDefault(statType);

        /// <summary>0 for a row that is missing or holds only text.</summary>
        public float GetValue(StatType statType) => GetStatPair(statType)?.Value is { HasValue: true } value ? value.Value : 0;

        public string GetValueString(StatType statType) => _statValues[statType].Value.GetLocalizedString();

        public void SetupLocalizedName(LocalizedRichText label, StatType statType) => _statValues[statType].SetupLocalizedName(label);

        public void SetupLocalizedValue(LocalizedRichText label, StatType statType) => _statValues[statType].SetupLocalizedValue(label);

        /// <summary>One line for each row; sub-tables are left out.</summary>
        public override string ToString()
        {
            if (_cachedToString is not null)
                return _cachedToString;

            var text = new StringBuilder();
            foreach (var (type, pair) in _statValues)
            {
                if (type != StatType.None)
                    text.Append(pair.LocalizedNameText.GetLocalizedString()).Append(toStringSeparator);
                text.Append(pair.Value.GetLocalizedString()).Append('\n');
            }
            return _cachedToString = text.ToString();
        }
    }
}
