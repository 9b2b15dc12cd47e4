namespace Brightoak.Art;

internal enum Element
{
    Fire,
    Water,
    Nature,
    Light,
    Shadow,
    Air,
}
