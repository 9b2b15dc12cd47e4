/// <summary>The colours and animations of <see cref="DamageFloatingText"/>.</summary>
public sealed class IngameUiAnimationSetup : Component
{
    public Color EnemyDamageColor = Color.White;
    public Color HeroDamageColor = Color.FromHex("FF6A55");
    public Color HealingColor = Color.FromHex("7CF04A");
    public Color CriticalDamageColor = Color.FromHex("FFB52E");
    public Color CriticalHealColor = Color.FromHex("8CFF5A");
    public Color PassiveBonusHealingColor = Color.FromHex("B6FF9A");
    public FloatingTextAnim NormalAnim = Rise(1.2f);
    public FloatingTextAnim SpecialAnim = Rise(1.8f);

    private static FloatingTextAnim Rise(float peakScale) =>
        new()
        {
            ScaleAnim = new() { Curve = Curve.Smooth((0, 0.5f), (0.12f, peakScale), (0.3f, 1), (1, 1)) },
            AlphaAnim = new() { Curve = Curve.Lines((0, 1), (0.7f, 1), (1, 0)) },
            PositionY = new() { Curve = Curve.Smooth((0, 0), (0.3f, 50), (1, 70)) },
        };
}
