namespace Brightoak.UI;

/// <summary>A glow and two sets of rays that turn against each other behind a card.</summary>
public sealed class CardHalo : Component
{
    public UiImage BackGlowCardImage { get; private set; } = null!;

    public UiImage FrontSparkleImage { get; private set; } = null!;

    public UiImage BackSparkleImage { get; private set; } = null!;

    /// <summary>Puts a halo behind everything that the parent holds.</summary>
    public static CardHalo Add(UiRect parent, float size)
    {
        var root = parent.Box("Halo").Sized(size, size).At(Anchor.Center);
        root.SiblingIndex = 0;
        var halo = root.Object.Add<CardHalo>();
        halo.BackSparkleImage = root.Box("Back").Image("rays", size).Tinted(Theme.Gold);
        halo.FrontSparkleImage = root.Box("Front").Image("rays", size * 0.8f);
        halo.BackGlowCardImage = root.Image("fx_glow", size * 0.9f).Tinted(Color.FromHex("FFF0A0"));
        return halo;
    }

    protected override void OnUpdate()
    {
        Turn(FrontSparkleImage, 12, 0.4f);
        Turn(BackSparkleImage, -18, 0.3f);
    }

    // The parent turns, so that tweens can scale the image itself.
    private static void Turn(UiImage sparkle, float degreesPerSecond, float breathsPerSecond)
    {
        var holder = sparkle.Transform.Parent!;
        holder.LocalRotation = Rotation.FromEuler(0, 0, Clock.Time * degreesPerSecond);
        holder.LocalScale = Vec3.One * (0.95f + 0.1f * Easing.Sine01(Clock.Time, breathsPerSecond));
    }
}
