/// <summary>Holds the tickets for the damage that an act or a magic has announced to combat but not dealt yet. Server only.</summary>
public interface IDamageBookingHelper
{
    void Book(CharacterGo target, PowerDef power, Combat.PowerTags powerTags);

    /// <summary>Takes out the ticket of a booking made with the same three values. Returns 0 if there is none.</summary>
    uint RetrieveBooking(CharacterGo target, PowerDef power, Combat.PowerTags powerTags);

    /// <summary>Removes the bookings that were never retrieved from combat.</summary>
    void Release();
}
