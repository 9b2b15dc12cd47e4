namespace Brightoak.Art;

/// <summary>What a character carries on its back. Players mostly see their heroes from behind, so it tells them apart.</summary>
internal enum Luggage
{
    None,
    Backpack,
    FlowerBasket,
    Scrolls,
    Pelt,
    Moon,
    Streamers,
}
