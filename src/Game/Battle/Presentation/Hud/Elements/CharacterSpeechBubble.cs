/*
 * Shows a character's line in a bubble whose tail stays at the speaker's head. Display stores the
 * speaker and the words, fixes the bubble's size and side, and starts the pop-in. OnUpdate then
 * plays that scale animation to its end before RevealText adds words and counts down the display
 * time. Follow repositions the bubble each frame until the time is used up or the speaker is gone
 * or dead.
 */
using Brightoak.UI;

/// <summary>A bubble that follows a character, pops in and reveals its text word by word.</summary>
public sealed class CharacterSpeechBubble : LevelUi.LevelUiBase, ITemplate
{
    public const float DisplayTime = 2;
    private const float TimeBetweenWords = 0.035f;
    private const float Width = 320;
    private const float TailInset = 56;
    private const float TailHeight = 26;

    private readonly TimelineAnim _speechBubbleScaleAnim = new();
    private UiRect _bubble = null!;
    private UiImage _tail = null!;
    private Label _text = null!;
    private CharacterGo? _owner;
    private string[] _wordsToShow = [];
    private int _wordIndex;
    private float _timeLeftToShow;
    private float _timer;

    public CharacterSpeechBubble()
    {
        _speechBubbleScaleAnim.AddKey(0, 0, 0.8f);
        _speechBubbleScaleAnim.AddKey(0, 0.2f, 1.1f);
        _speechBubbleScaleAnim.AddKey(0, 0.3f, 1);
    }

    /// <summary>Where the tail points, in the HUD's world space.</summary>
    public Vec2 BubblePosition
    {
        get
        {
            if (!Exists(_owner))
                return Vec2.Zero;

            var head = (_owner.HealthBar?.Transform ?? _owner.Transform).Position - new Vec3(0, 10, 0);
            return Init.Instance.UICamera.ScreenToWorld(Init.Instance.MainCamera.WorldToScreen(head));
        }
    }

    public void Build(UiRect root)
    {
        _bubble = root.Stretch().Box("Bubble").Backed(PanelStyle.Bubble).Sized(Width, 100).Hidden();
        _tail = _bubble.Image("bubble_tail", 36, 30);
        _text = _bubble.Literal(TextRole.Body).FontSize(26).Stretch(18, 12, 18, 12);
    }

    /// <param name="time">Not used: every bubble stays for <see cref="DisplayTime"/>.</param>
    public void Display(string text, float time, CharacterGo speaker)
    {
        _owner = speaker;
        // Consecutive spaces give empty words, which put those spaces back when the words are
        // joined again.
        _wordsToShow = text.Split(' ');
        _wordIndex = 0;
        _timer = 0;
        _timeLeftToShow = DisplayTime;

        // The bubble is sized for the whole text, so that it doesn't grow as the words appear.
        _text.Text = " " + text;
        // The 36 is the label's left and right inset of 18 each, so the text is measured at the
        // 284 units it really gets. The leading space above matches the one RevealText puts before
        // each word.
        var height = MathF.Max(_text.PreferredSize(Width - 36).y + 28, 64);
        _text.Text = "";
        // A speaker in the right half gets a bubble that reaches to the left, with its tail at 264
        // of 320 units instead of 56.
        var extendsLeft = BubblePosition.x > Init.Instance.UICamera.PixelWidth / 2f;
        var tailX = extendsLeft ? Width - TailInset : TailInset;
        _bubble.SizeDelta = new Vec2(Width, height);
        // The pivot lies at the tail's tip, 26 units below the bubble: a height of 100 gives
        // -0.26. Follow therefore places the tip, and the pop-in grows out of it.
        _bubble.Pivot = new Vec2(tailX / Width, -TailHeight / height);
        _tail.Object.Rect.Place(Vec2.Zero, new Vec2(tailX, -10), _tail.Object.Rect.SizeDelta);
        _bubble.Object.SetActive(true);
        _speechBubbleScaleAnim.Restart();
        Follow();
    }

    protected override void OnUpdate()
    {
        if (_timeLeftToShow <= 0)
            return;

        if (_speechBubbleScaleAnim.Animating)
        {
            _speechBubbleScaleAnim.Update();
            _bubble.LocalScale = Vec3.One * _speechBubbleScaleAnim.GetValue(0);
        }
        else
            RevealText();

        _bubble.Object.SetActive(_timeLeftToShow > 0);
        Follow();
    }

    private void RevealText()
    {
        _timer += Clock.Delta;
        // Adds at most one word per frame. At 60 frames a second that is one every third frame, so
        // about 40 words fit into the 2 seconds, which run during the reveal.
        if (_timer >= TimeBetweenWords && _wordIndex < _wordsToShow.Length)
        {
            _text.Text += " " + _wordsToShow[_wordIndex++];
            _timer = 0;
        }

        // Losing the speaker ends the time at once, and OnUpdate hides the bubble in the same
        // frame.
        _timeLeftToShow = Exists(_owner) && _owner.IsActiveAndNotDead() ? _timeLeftToShow - Clock.Delta : 0;
    }

    private void Follow() => _bubble.LocalPosition = (Vec2)Transform.ToLocal.MultiplyPoint(BubblePosition);
}
