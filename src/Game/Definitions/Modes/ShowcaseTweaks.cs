/// <summary>What is different in levels that show the game off.</summary>
public sealed class ShowcaseTweaks
{
    public float HeroHealthMultiplier = 1;
}
