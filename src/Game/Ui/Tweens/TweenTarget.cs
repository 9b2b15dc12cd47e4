using Brightoak.UI;

/// <summary>Plays a tween asset on its own object, optionally together with the tween targets of its direct children.</summary>
public class TweenTarget : Component
{
    public TweenAsset? _tween;
    public float _preDelay;
    public float _postDelay;
    public bool _playOnAwake = true;
    public bool _linkChildTweenTargets;

    private readonly List<TweenTarget> _children = [];
    private Sequence? _interactableSequence;

    public bool IsPlaying => _interactableSequence?.IsPlaying == true;
    public bool HasSequence => _interactableSequence?.IsAlive == true;

    public void Reset()
    {
        _interactableSequence?.Kill();
        _interactableSequence = null;
        _children.Clear();
        if (_tween is null)
            return;

        for (var i = 0; _linkChildTweenTargets && i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).Object.Get<TweenTarget>() is { } child)
                _children.Add(child);
        }
        _interactableSequence = _tween.CreateSequence(Transform)?.Padded(_preDelay, _postDelay);
    }

    public void Play()
    {
        _interactableSequence?.Play();
        _children.ForEach(static child => child.Play());
    }

    public void Restart()
    {
        _interactableSequence?.Restart();
        _children.ForEach(static child => child.Restart());
    }

    public void Pause()
    {
        _interactableSequence?.Pause();
        _children.ForEach(static child => child.Pause());
    }

    protected override void OnWake()
    {
        Reset();
        if (_playOnAwake)
            Play();
    }

    protected override void OnDestroyed() => _interactableSequence?.Kill();
}
