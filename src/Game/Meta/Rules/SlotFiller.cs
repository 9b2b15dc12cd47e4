namespace Brightoak.Rules;

/// <summary>Moves candidates into a loadout's slots. No id is taken twice, and nothing is taken once the slots are full.</summary>
/// <param name="candidates">The most wanted first.</param>
internal sealed class SlotFiller<T>(IList<T> slots, int slotCount, List<T> candidates)
{
    private bool IsFull => slots.Count >= slotCount;

    public void Take(Func<T, bool> accepts, int limit = int.MaxValue)
    {
        foreach (var id in candidates.Where(accepts).Take(Math.Min(limit, slotCount - slots.Count)).ToList())
        {
            slots.Add(id);
            candidates.Remove(id);
        }
    }

    public void TakeAny() => Take(_ => true);

    public void TakeRandom()
    {
        while (!IsFull && candidates.Count > 0)
        {
            var index = Rng.Range(0, candidates.Count);
            slots.Add(candidates[index]);
            candidates.RemoveAt(index);
        }
    }
}
