/// <summary>Chance without long droughts: every attack fills a bucket a little, and a full one fires.</summary>
public sealed class RandomBucketDef
{
    // Each filling is the chance times a number between these two.
    public float VarianceMin = 0.5f;
    public float VarianceMax = 1.5f;

    /// <summary>What is in the bucket at the start.</summary>
    public float StartChance;

    public float Chance;
    public float BucketFullAt = 1;
}
