namespace Brightoak.Engine;

/// <summary>
/// Shared data from which a sequence can be built for any object. The sequence does not start by itself: its owner
/// plays and kills it, so builders use <c>new Sequence(plays: false)</c>.
/// </summary>
public class TweenAsset : Asset
{
    public virtual Sequence? CreateSequence(Transform target) => null;
}
