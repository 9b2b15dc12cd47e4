using System.Globalization;
using static LocalizationGlobals;

public static partial class StatsOutputTools
{
    public partial class StatsOutputData
    {
        /// <summary>One row: a value, and what the next upgrade adds to it.</summary>
        public sealed class StatsPair
        {
            /// <summary>A number in a format, or a text. With a key, that is shown instead, with the formatted number as its first argument.</summary>
            public sealed class PairValue(float? value = null, string? format = null, LocalizedKey? localizedKey = null)
            {
                public bool HasValue => value.HasValue;

                public float Value => value!.Value;

                public string? Format => format;

                public LocalizedKey? LocalizedKey => KeyFor(value);

                /// <summary>The key without the number.</summary>
                internal LocalizedKey? Pattern => localizedKey;

                public string GetLocalizedString() => LocalizedKey?.GetLocalizedString() ?? TextFor(value);

                public void SetupLocalizedValue(LocalizedRichText textComponent, float? overrideValue = null)
                {
                    if (KeyFor(overrideValue ?? value) is { } key)
                        textComponent.SetLocalizationReference(key, key.Arguments);
                    else
                        textComponent.SetNonLocalizedText(TextFor(overrideValue ?? value));
                }

                private LocalizedKey? KeyFor(float? number) =>
                    localizedKey?.CopyWithArguments([TextFor(number), .. localizedKey.Arguments ?? []]);

                // Six digits, or five times 0.02 would read 9.999999 %.
                private string TextFor(float? number) =>
                    number is null
                        ? format ?? ""
                        : string.Format(CultureInfo.InvariantCulture, format is null or "" or General ? "{0:G6}" : format, number);
            }

            public readonly StatType StatType;
            public readonly PairValue Value;

            /// <summary>Without a number there is no benefit.</summary>
            public PairValue BenefitValue = new();

            public StatsPair(StatType statType, string valueText)
                : this(statType, new PairValue(null, valueText)) { }

            public StatsPair(StatType statType, LocalizedKey valueLocalizedKey)
                : this(statType, new PairValue(null, null, valueLocalizedKey)) { }

            public StatsPair(StatType statType, string valueFormat, float value, LocalizedKey? valueLocalizedKey = null)
                : this(statType, new PairValue(value, valueFormat, valueLocalizedKey)) { }

            private StatsPair(StatType statType, PairValue value)
            {
                StatType = statType;
                Value = value;
            }

            /// <summary>
            /// The benefit as the difference between the two values that a player gets to read, so there may be none. Where the benefit has the
            /// finer format, a gain below 1 stays exact.
            /// </summary>
            public PairValue ShownBenefit
            {
                get
                {
                    if (!BenefitValue.HasValue || !Value.HasValue || Value.Format is null or "" or General)
                        return BenefitValue;
                    var (gain, decimals) = (BenefitValue.Value, Decimals(Value.Format));
                    var shown =
                        gain < 1 && Decimals(BenefitValue.Format) > decimals
                            ? Read(gain, decimals: 1)
                            : Read(Value.Value + gain, decimals) - Read(Value.Value, decimals);
                    return new PairValue(shown > 0 ? (float)shown : null, BenefitValue.Format, BenefitValue.Pattern);

                    static int Decimals(string? format) => format?.Contains('#') == true ? 1 : 0;
                    static decimal Read(float number, int decimals) =>
                        decimal.Round((decimal)number, decimals, MidpointRounding.AwayFromZero);
                }
            }

            public LocalizedKey LocalizedNameText => GetLocalizedKey(StatType);

            /// <summary>Only a gain counts. Format and key default to the value's.</summary>
            public void SetBenefitValue(float value, string? format = null, LocalizedKey? valueLocalizedKey = null) =>
                BenefitValue = new PairValue(value > 0 ? value : null, format ?? Value.Format, valueLocalizedKey ?? Value.Pattern);

            public void SetBenefitValuePreservingFormat(float value)
            {
                if (value > 0)
                    SetBenefitValue(value, BenefitValue.Format, BenefitValue.Pattern);
            }

            public void SetupLocalizedName(LocalizedRichText label) => label.SetLocalizationReference(LocalizedNameText);

            public void SetupLocalizedValue(LocalizedRichText label) => Value.SetupLocalizedValue(label);

            /// <summary>Disables the label if there is no benefit.</summary>
            public void SetupLocalizedBenefit(LocalizedRichText label)
            {
                label.Enabled = BenefitValue.HasValue;
                if (BenefitValue.HasValue)
                    BenefitValue.SetupLocalizedValue(label);
            }

            public void SetupLocalizedValuePlusBenefit(LocalizedRichText label)
            {
                if (BenefitValue.HasValue && Value.HasValue)
                    Value.SetupLocalizedValue(label, Value.Value + BenefitValue.Value);
            }
        }
    }
}
