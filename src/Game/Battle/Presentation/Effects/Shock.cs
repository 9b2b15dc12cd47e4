/// <summary>Shakes the view of a battle after hard hits. The strength decays by itself, and the shake is its square.</summary>
public sealed class Shock
{
    public enum Magnitude
    {
        None = 0,
        HardlyNoticeable = 1,
        Slight = 2,
        Moderate = 3,
        Violent = 4,
        Extreme = 5,
    }

    private const float FallPerSecond = 1.2f;

    private float _currentCameraShock,
        _timer;

    public void AddShock(Magnitude amount) =>
        AddShock(
            amount switch
            {
                Magnitude.None => 0,
                Magnitude.HardlyNoticeable => 0.28f,
                Magnitude.Slight => 0.43f,
                Magnitude.Moderate => 0.55f,
                Magnitude.Violent => 0.75f,
                Magnitude.Extreme => 0.9f,
                _ => throw new ArgumentOutOfRangeException(nameof(amount), amount, "No strength of a shock"),
            }
        );

    public void AddShock(float shock) => _currentCameraShock = MathF.Min(_currentCameraShock + shock, 1);

    /// <summary>To be called once a frame while the battle runs.</summary>
    public void Update()
    {
        _timer += Clock.Delta;
        _currentCameraShock = MathF.Max(_currentCameraShock - FallPerSecond * Clock.Delta, 0);
    }

    /// <summary>The shift of the view in world units and its rotation in degrees.</summary>
    public void CalculateCameraShake(out float shakeX, out float shakeY, out float shakeR)
    {
        var strength = CalculateVibration();
        shakeX = strength * MathTools.Remap(Noise.At(_timer * 11.7989f, 28.4f), 0, 1, -50, 50);
        shakeY = strength * MathTools.Remap(Noise.At(10, _timer * 10.137f), 0, 1, -35, 35);
        shakeR = strength * MathTools.Remap(Noise.At(_timer * 14.6724f, 0), 0, 1, -4, 4);
    }

    public float CalculateVibration() => _currentCameraShock * _currentCameraShock;

    public void Clear() => _currentCameraShock = 0;

    /// <summary>There are none.</summary>
    public void UpdateDebugKeys() { }
}
