using Brightoak.UI;

/// <summary>Turns to an angle, and back to the one that the target had when the sequence was built.</summary>
public class PulseRotateTweenAsset : TweenAsset
{
    public bool _loop = true;
    public Vec3 _degrees;
    public float _upDuration = 1;
    public float _downDuration = 1;
    public float _preDelay;
    public float _postDelay;
    public Ease _upEase = Ease.InOutSine;
    public Ease _downEase = Ease.InOutSine;

    public override Sequence CreateSequence(Transform? target)
    {
        var sequence = new Sequence(plays: false);
        if (target is null)
            return sequence;
        sequence.Append(Tween.LocalRotation(target, Rotation.FromEuler(_degrees.x, _degrees.y, _degrees.z), _upDuration).Eased(_upEase));
        sequence.Append(Tween.LocalRotation(target, target.LocalRotation, _downDuration).Eased(_downEase));
        return sequence.Padded(_preDelay, _postDelay, _loop);
    }
}
