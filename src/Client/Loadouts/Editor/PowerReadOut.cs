/*
 * Animates a number in a label: Set fixes the target, and Update, called once per frame by the
 * owner, moves the text there in half a second.
 */
namespace Brightoak.UI;

/// <summary>A power score that counts to each new value.</summary>
internal sealed class PowerReadOut(LocalizedRichText label)
{
    private const int PowerFontSize = 48;
    private const float TimeToChangeToPowerValue = 0.5f;

    private int _from;
    private float _progress = 1;

    /// <summary>The latest value; -1 before the first.</summary>
    public int Value { get; private set; } = -1;

    public void Set(float power)
    {
        var value = (int)power;
        // Compares whole numbers, so going from 120.3 to 120.9 starts no new count.
        if (value == Value)
            return;

        // The first value appears at once, as start and target are equal.
        _from = Value < 0 ? value : Value;
        _progress = 0;
        Value = value;
        Show();
    }

    public void Update()
    {
        if (_progress >= 1)
            return;
        _progress = MathF.Min(1, _progress + Clock.Delta / TimeToChangeToPowerValue);
        Show();
    }

    /// <summary>
    /// Going from 100 to 200, a progress of 0.25 shows 125; at 1 the target is met exactly.
    /// </summary>
    private void Show() =>
        label.SetArguments(TextTools.Size((_from + (int)MathF.Ceiling((Value - _from) * _progress)).ToString(), PowerFontSize));
}
