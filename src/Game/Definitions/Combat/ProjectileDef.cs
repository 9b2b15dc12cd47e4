/// <summary>Something shot or thrown.</summary>
public sealed class ProjectileDef
{
    public string SpriteName = "test_arrow";

    /// <summary>World units a second.</summary>
    public int Speed = 1000;

    public float Scale = 1;

    /// <summary>Travels along.</summary>
    public VfxRefDef Effect;

    public VfxRefDef HitEffect;

    /// <summary>On each character that the flight sweeps.</summary>
    public VfxRefDef InFlightHitEffect;

    public VfxRefDef ImpactEffect;
    public bool EffectStaysAfterHit;

    /// <summary>Where on the shooter the projectile first shows.</summary>
    public string StartAttachmentPoint = "";

    public float AngleOffsetDeg;

    /// <summary>The height of the arc over a long distance; short flights stay flat.</summary>
    public float CurveAmount;

    /// <summary>Degrees a second; 0 keeps the point in the direction of flight.</summary>
    public float RotationSpeed;

    public float Frequency;
    public float Magnitude;
    public int NumOfProjectiles = 1;
    public SoundDef ImpactSound;
}
