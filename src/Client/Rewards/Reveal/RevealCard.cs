namespace Brightoak.UI;

/// <summary>What the cards that pop up in reward modals share. They take no taps themselves.</summary>
public abstract class RevealCard : CardBasic
{
    protected const float PopSeconds = 0.3f;

    public void HideCard(bool animated)
    {
        _showSeq?.Kill();
        if (!animated)
        {
            Object.SetActive(false);
            return;
        }

        SnapToShown();
        _progressOfCardBar?.FinishCardsToAddAnimation();
        Tween.Alpha(_canvasGroup, 0, 0.25f).Delayed(0.2f).Completed += () => Object.SetActive(false);
    }

    protected static void SetAlpha(UiGraphic? graphic, float alpha) => graphic?.Color = graphic.Color.WithAlpha(alpha);

    /// <summary>Stops whatever moves a part and puts it at full size.</summary>
    protected static void Settle(Component? part)
    {
        if (part is null)
            return;
        Tween.KillOf(part.Object);
        part.Transform.LocalScale = Vec3.One;
    }

    /// <summary>Builds a card that lets the pointer through. Returns its face and the space around it.</summary>
    protected (UiRect Face, UiRect Around) BuildRevealCard(UiRect root, CardParts parts, float width = FaceWidth)
    {
        var face = BuildCard(root, parts, width);
        _button.Enabled = false;
        _button.HitboxOverride!.CatchesPointer = false;
        return (face, (UiRect)face.Parent!);
    }

    protected static LocalizedRichText AddLine(UiRect around, string name, float fontSize, float y)
    {
        var line = around.Box(name).Sized(520, fontSize * 1.5f).At(Anchor.Center, 0, y);
        return line.Text(TextRole.Number).FontSize(fontSize);
    }

    protected abstract void SnapToShown();

    protected override void OnWake() { }
}
