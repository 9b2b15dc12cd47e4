/// <summary>Makes the height of a lift waver by a share of itself.</summary>
public sealed class YOffsetOscillatorDef
{
    /// <summary>Seconds.</summary>
    public float Period;

    public float Magnitude;
}
