using Brightoak.UI;

/// <summary>Plays several tween assets together or one after another.</summary>
public class ComposedTweenAsset : TweenAsset
{
    public enum SequenceMethod
    {
        Simultaneous = 0,
        Sequence = 1,
    }

    public List<TweenAsset> _tweens = [];
    public SequenceMethod _sequenceTweens;
    public bool _loopEntireSequence = true;
    public float _preDelay;
    public float _postDelay;

    public override Sequence CreateSequence(Transform target)
    {
        var sequence = new Sequence(plays: false);
        foreach (var part in _tweens.Select(asset => asset.CreateSequence(target)).OfType<Sequence>())
        {
            var start = _sequenceTweens switch
            {
                SequenceMethod.Simultaneous => 0,
                SequenceMethod.Sequence => sequence.Duration,
                _ => throw new ArgumentOutOfRangeException(nameof(_sequenceTweens)),
            };
            sequence.Insert(start, part);
        }
        return sequence.Padded(_preDelay, _postDelay, _loopEntireSequence);
    }
}
