/*
 * Names common conditions as chainable extensions of Query. They pass shared filters to Accept or
 * Reject, so one filter can serve a condition and its opposite, as FilterAlive does for Living and
 * Dead. They change the query they are called on, and on a write-protected one they only log an
 * error.
 */
using GameplayQuery;

/// <summary>The conditions that nearly every query needs.</summary>
public static class QueryRecipes
{
    // Queries copy these, so they never change.
    public static readonly BinaryFilter FilterAlive = new() { Alive = true };
    public static readonly BinaryFilter FilterElevated = new() { Elevated = true };
    public static readonly BinaryFilter FilterOnTargetPriority = new() { OnTargetPriority = true };
    public static readonly BinaryFilter FilterNonePriority = new() { NonePriority = true };
    public static readonly BinaryFilter FilterProtected = new() { SideEffectMask = CombatMaths.SideEffectId.Protected };
    public static readonly BinaryFilter FilterUntargetable = new() { SideEffectMask = CombatMaths.SideEffectId.Untargetable };
    public static readonly BinaryFilter FilterBookedToDie = new() { BookedToDie = true };

    public static Query Living(this Query q) => q.Accept(FilterAlive);

    public static Query Elevated(this Query q) => q.Accept(FilterElevated);

    public static Query NotElevated(this Query q) => q.Reject(FilterElevated);

    /// <summary>Keeps the dying too.</summary>
    public static Query Dead(this Query q) => q.Reject(FilterAlive);

    public static Query NotOnTargetPriority(this Query q) => q.Reject(FilterOnTargetPriority);

    public static Query NotProtected(this Query q) => q.Reject(FilterProtected);

    /// <summary>
    /// Reject drops a character that meets either filter, so those with priority None go too, even
    /// without the side effect.
    /// </summary>
    public static Query NotUntargetable(this Query q) => q.Reject(FilterUntargetable, FilterNonePriority);

    /// <summary>
    /// On a client this drops nobody, because bookings are known to the server only.
    /// </summary>
    public static Query NotBookedToDie(this Query q) => q.Reject(FilterBookedToDie);
}
