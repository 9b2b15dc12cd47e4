/// <summary>A reusable test for <see cref="Targeting.SortAndFilter"/>, which saves a closure for each search.</summary>
public abstract class TargetingFilter
{
    /// <summary>Whether the source <paramref name="a"/> may pick the candidate <paramref name="b"/>.</summary>
    public abstract bool Accept(CharacterGo? a, CharacterGo b);

    /// <summary>Releases the data of the last search.</summary>
    public abstract void Clear();
}
