using System.Collections;

namespace GameplayQuery;

/// <summary>A lazily evaluated filter over characters. Each condition narrows the query itself and returns it.</summary>
public sealed partial class Query
{
    /// <summary>The matches of a query, tested one by one as they are walked. A <c>foreach</c> over it allocates nothing.</summary>
    public readonly struct Matches(List<CharacterGo> source, Query? conditions) : IEnumerable<CharacterGo>
    {
        public Enumerator GetEnumerator() => new(source, conditions);

        IEnumerator<CharacterGo> IEnumerable<CharacterGo>.GetEnumerator() => GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    /// <summary>Walks by index, so characters that spawn during the walk are met too.</summary>
    public struct Enumerator(List<CharacterGo> source, Query? conditions) : IEnumerator<CharacterGo>
    {
        private int _next;

        public CharacterGo Current { get; private set; } = null!;

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (_next < source.Count)
            {
                Current = source[_next++];
                if (IsPresent(Current) && (conditions is null || conditions.MeetsConditions(Current)))
                    return true;
            }
            return false;
        }

        public void Reset() => _next = 0;

        public readonly void Dispose() { }
    }

    private readonly List<CharacterGo> _source;
    private readonly BinaryFilter _acceptFilter;
    private readonly BinaryFilter _rejectFilter;
    private List<ISpatialFilter>? _spatialFilters;
    private bool _hasConditions;
    private bool _writeProtected;

    /// <summary>Runs over a copy of the sequence.</summary>
    public Query(IEnumerable<CharacterGo> source)
        : this(source.ToList()) { }

    /// <summary>Runs over the list itself and sees its later changes.</summary>
    public Query(List<CharacterGo> source)
    {
        _source = source;
        _acceptFilter = new BinaryFilter();
        _rejectFilter = new BinaryFilter();
    }

    public Query(Query clone)
    {
        _source = clone._source;
        _acceptFilter = clone._acceptFilter.Clone();
        _rejectFilter = clone._rejectFilter.Clone();
        _spatialFilters = clone._spatialFilters?.ToList();
        _hasConditions = clone._hasConditions;
    }

    public bool Clean => !_hasConditions;

    /// <summary>What a query without conditions yields, dead characters included, for code that must not allocate one.</summary>
    public static Matches ActiveIn(GameRegistry registry) => new(registry.AllCharacters, null);

    /// <summary>A copy that is not write-protected.</summary>
    public Query Clone() => new(this);

    public Query Protect()
    {
        _writeProtected = true;
        return this;
    }

    /// <summary>A query without conditions over the present matches. If this one has none either, it follows the same list.</summary>
    public Query Bake() => new(_hasConditions ? Resolve() : _source);

    /// <summary>Destroyed and inactive characters never match.</summary>
    public Matches Iterate() => new(_source, _hasConditions ? this : null);

    public List<CharacterGo> Resolve() => [.. Iterate()];

    public bool Any() => First() is not null;

    public CharacterGo? First()
    {
        var matches = Iterate().GetEnumerator();
        return matches.MoveNext() ? matches.Current : null;
    }

    /// <summary>Without conditions this is plain membership, which inactive characters have too.</summary>
    public bool Contains(CharacterGo? go) =>
        go is not null && (!_hasConditions || (IsPresent(go) && MeetsConditions(go))) && _source.Contains(go);

    private static bool IsPresent(CharacterGo go) => Exists(go) && go.IsActive();

    private bool MeetsConditions(CharacterGo go)
    {
        if (!_acceptFilter.CheckAccept(go) || _rejectFilter.CheckReject(go))
            return false;
        if (_spatialFilters is null)
            return true;
        foreach (var filter in _spatialFilters)
        {
            if (!(filter.IsPrecise() ? filter.Accept(go.BodyShape.Shape, go.Position) : filter.Accept(go.Position)))
                return false;
        }
        return true;
    }
}
