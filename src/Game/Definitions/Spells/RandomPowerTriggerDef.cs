/// <summary>Powers that some of a character's attacks fire as well.</summary>
public sealed class RandomPowerTriggerDef
{
    public string LocalizedName = "";
    public RandomBucketDef RandomBucketDef = new();
    public AimedPowerDef? AimedPowerDef;
    public bool MustHaveTarget = true;

    // What the attack must carry, all of it, and what it may not.
    public Combat.PowerTags MustHavePowerTags;
    public Combat.PowerTags CannotHavePowerTags = Combat.PowerTags.RandomPowerTrigger;

    public RandomPowerTriggerDef() { }

    public RandomPowerTriggerDef(RandomPowerTriggerDef other)
    {
        LocalizedName = other.LocalizedName;
        RandomBucketDef = other.RandomBucketDef;
        AimedPowerDef = other.AimedPowerDef;
        MustHaveTarget = other.MustHaveTarget;
        MustHavePowerTags = other.MustHavePowerTags;
        CannotHavePowerTags = other.CannotHavePowerTags;
    }
}
