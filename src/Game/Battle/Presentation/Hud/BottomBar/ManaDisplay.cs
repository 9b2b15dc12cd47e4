using Brightoak.UI;

/// <summary>The player's mana: a bar of ten segments, and a drop with the whole units on it that fills towards the next one.</summary>
public sealed class ManaDisplay : Component, ITemplate
{
    private const float SegmentWidth = 68.2f;
    private const float BarLeft = 20;
    private const float BarHeight = 28;
    private const int NumberTrack = 0,
        DropTrack = 1,
        SegmentTrack = 2;
    private const int GlowWidthTrack = 0,
        GlowPositionTrack = 1;

    private readonly TimelineAnim _manaCounterScaleAnim;
    private readonly TimelineAnim _fullManaGlowAnim = new();
    private Label _manaNumber = null!;
    private UiImage _manaDrop = null!;
    private UiImage _manaChargeBar = null!;
    private UiImage _manaChargeBarServer = null!;
    private UiImage _manaBarLightSegment = null!;
    private UiImage _fullManaGlow = null!;
    private UiImage _lack = null!;
    private RefusalShake _refusal;
    private int _shownMana;

    public ManaDisplay()
    {
        var pulse = _manaCounterScaleAnim = new TimelineAnim(ApplyPulse);
        pulse.AddKey(NumberTrack, 0, 1);
        pulse.AddKey(NumberTrack, 0.1f, 1.4f, Easing.CubicEaseInOut);
        pulse.AddKey(NumberTrack, 0.3f, 1);
        pulse.AddKey(NumberTrack, 0.4f, 1.1f);
        pulse.AddKey(NumberTrack, 0.6f, 1);
        pulse.AddKey(DropTrack, 0, 1);
        pulse.AddKey(DropTrack, 0.1f, 1.2f);
        pulse.AddKey(DropTrack, 0.3f, 1);
        pulse.AddKey(SegmentTrack, 0, 1);
        pulse.AddKey(SegmentTrack, 0.1f, 1.3f);
        pulse.AddKey(SegmentTrack, 0.15f, 1);

        var glow = _fullManaGlowAnim;
        glow.AddKey(GlowWidthTrack, 0, 10);
        glow.AddKey(GlowWidthTrack, 0.24f, 200);
        glow.AddKey(GlowWidthTrack, 0.9f, 200);
        glow.AddKey(GlowWidthTrack, 1.2f, 0);
        glow.AddKey(GlowPositionTrack, 0, 0);
        glow.AddKey(GlowPositionTrack, 0.9f, 705);
        glow.AddKey(GlowPositionTrack, 1.2f, 705);
    }

    public void Build(UiRect root)
    {
        const float Width = SegmentWidth * PlayerGo.MANA_CHARGE_MAX;
        root.Sized(Theme.ScreenWidth - 16, 44);
        var bar = root.Box("Bar").Sized(BarLeft + Width, BarHeight).At(Anchor.Right, -10);
        bar.Background("bar_frame").Stretch(BarLeft - 20, -5, -5, -5);
        _manaChargeBarServer = AddFill(bar, Width).Tinted(Color.White.WithAlpha(0.35f));
        _manaChargeBar = AddFill(bar, Width);
        for (var i = 1; i < PlayerGo.MANA_CHARGE_MAX; i++)
            bar.Image(null, 3, BarHeight).Tinted(Theme.Ink).At(Anchor.Left, BarLeft + i * SegmentWidth - 1.5f);

        _lack = bar.Image("rounded").Tinted(Theme.BadBright);
        _lack.RenderAlpha = 0;
        _manaBarLightSegment = bar.Image("rounded");
        _manaBarLightSegment.Object.Rect.Place(new Vec2(0, 0.5f), Vec2.Zero, new Vec2(SegmentWidth, BarHeight));
        _manaBarLightSegment.RenderAlpha = 0;
        _fullManaGlow = bar.Image("hud_sheen", 10, BarHeight).At(Anchor.Left).Hidden();
        _fullManaGlow.PreserveAspect = false;
        _fullManaGlow.Object.Rect.Pivot = new Vec2(1, 0.5f);

        var drop = root.Image("hud_mana", 68).Tinted(Color.FromHex("A79BC8")).At(Anchor.Left, 0, 5).Object.Rect;
        _manaDrop = drop.FilledImage("hud_mana", 68, radial: true);
        _manaNumber = drop.Number("0").FontSize(32).Stretch(8, 18, 8, 2);
    }

    /// <summary>Blinks the segments that are missing for a spell.</summary>
    public void ShowLack(float cost)
    {
        _refusal.Start();
        _lack.Object.Rect.Place(
            new Vec2(0, 0.5f),
            new Vec2(BarLeft + (_shownMana + cost) / 2 * SegmentWidth, 1.5f),
            new Vec2((cost - _shownMana) * SegmentWidth, BarHeight)
        );
    }

    public void Show(float mana)
    {
        var whole = (int)mana;
        if (whole > _shownMana)
        {
            _manaCounterScaleAnim.Start();
            _manaBarLightSegment.Object.Rect.AnchoredPosition = new Vec2(BarLeft + (_shownMana + 0.5f) * SegmentWidth, 1.5f);
            _manaBarLightSegment.RenderAlpha = 0.8f;
        }

        if (whole != _shownMana)
            _manaNumber.Text = whole.ToString();
        _shownMana = whole;

        var isFull = whole == PlayerGo.MANA_CHARGE_MAX;
        UpdateGlow(isFull);
        _manaDrop.Fill = isFull ? 1 : mana - whole;
        _manaChargeBar.Transform.LocalScale = new Vec3(whole / PlayerGo.MANA_CHARGE_MAX, 1, 1);
        _manaChargeBarServer.Transform.LocalScale = new Vec3(mana / PlayerGo.MANA_CHARGE_MAX, 1, 1);
        _manaCounterScaleAnim.Update();
        _refusal.Step();
        _lack.RenderAlpha = 0.9f * _refusal.Blink;
    }

    private static UiImage AddFill(UiRect bar, float width) => bar.Image("bar_purple", width, BarHeight).At(Anchor.Left, BarLeft);

    private void UpdateGlow(bool isFull)
    {
        _fullManaGlow.Object.SetActive(isFull);
        if (!isFull)
        {
            _fullManaGlowAnim.Stop(false);
            return;
        }

        if (!_fullManaGlowAnim.Animating)
            _fullManaGlowAnim.Restart();
        var position = _fullManaGlowAnim.GetValue(GlowPositionTrack);
        _fullManaGlow.Object.Rect.SizeDelta = new Vec2(MathF.Min(_fullManaGlowAnim.GetValue(GlowWidthTrack), position), BarHeight);
        _fullManaGlow.Object.Rect.AnchoredPosition = new Vec2(position, 0);
        _fullManaGlowAnim.Update();
    }

    private void ApplyPulse(TimelineAnim pulse)
    {
        _manaNumber.Transform.LocalScale = Vec3.One * pulse.GetValue(NumberTrack);
        _manaDrop.Transform.LocalScale = Vec3.One * pulse.GetValue(DropTrack);
        _manaBarLightSegment.Transform.LocalScale = Vec3.One * pulse.GetValue(SegmentTrack);
        if (pulse.Time > 0.2f)
            _manaBarLightSegment.FadeRenderAlpha(0, 0.2f);
    }
}
