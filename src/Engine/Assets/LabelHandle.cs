/*
 * Bundles one load per matching entry into a single handle. The constructor starts the loads,
 * Advance finishes once they are done, with a list or with the first error in order, and a release
 * is passed on to them.
 */
namespace Brightoak.Engine;

/// <summary>The loads of everything that carries a label, in the order of registration.</summary>
internal sealed class LabelHandle<T> : Handle<IReadOnlyList<T>>
{
    private readonly List<LoadHandle<T>> _loads = [];

    public LabelHandle(string label)
    {
        foreach (var entry in Catalogue.WithLabel(label))
        {
            // Entries of another type may carry the same label; they are skipped, not reported.
            if (!entry.Fits(typeof(T)))
                continue;
            var load = new LoadHandle<T>(entry.Key);
            load.Start();
            _loads.Add(load);
        }
        OnRelease(() => _loads.ForEach(static load => load.Release()));
    }

    public override float Progress => _loads.Count == 0 ? base.Progress : _loads.Count(static load => load.Done) / (float)_loads.Count;

    protected override bool Advance(bool wait)
    {
        // With no loads the loop falls through and the result is an empty list.
        foreach (var load in _loads)
        {
            if (wait)
                load.FinishNow();
            if (!load.Done)
                return false;
        }
        if (_loads.Find(static load => load.Status == Status.Failed) is { } failed)
            Finish(failed.Error);
        else
            Finish(_loads.ConvertAll(static load => load.Result!));
        return true;
    }
}
