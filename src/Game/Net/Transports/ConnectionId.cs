namespace Network;

/// <summary>A connection known by a transport's own number.</summary>
public sealed class ConnectionId<T>(T id) : IConnectionId
    where T : notnull
{
    public readonly T Id = id;

    public override string ToString() => Id.ToString()!;

    public override int GetHashCode() => Id.GetHashCode();

    /// <summary>Comparing connections of different transports is a mistake of the caller.</summary>
    public override bool Equals(object? obj) =>
        obj is ConnectionId<T> other
            ? EqualityComparer<T>.Default.Equals(Id, other.Id)
            : throw new ArgumentException($"{obj ?? "none"} is no connection of this transport", nameof(obj));
}
