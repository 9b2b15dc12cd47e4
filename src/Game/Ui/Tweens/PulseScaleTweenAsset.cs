using Brightoak.UI;

/// <summary>Grows to a scale, and shrinks back to the one that the target had when the sequence was built.</summary>
public class PulseScaleTweenAsset : TweenAsset
{
    public bool _loop = true;
    public float _scale = 1.1f;
    public float _upDuration = 0.6f;
    public float _downDuration = 1.4f;
    public float _preDelay;
    public float _postDelay;
    public Ease _upEase = Ease.InOutSine;
    public Ease _downEase = Ease.InOutSine;

    public override Sequence CreateSequence(Transform? target)
    {
        var sequence = new Sequence(plays: false);
        if (target is null)
            return sequence;
        sequence.Append(Tween.LocalScale(target, _scale, _upDuration).Eased(_upEase));
        sequence.Append(Tween.LocalScale(target, target.LocalScale, _downDuration).Eased(_downEase));
        return sequence.Padded(_preDelay, _postDelay, _loop);
    }
}
