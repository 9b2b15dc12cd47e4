namespace Brightoak.Art;

internal enum Motion
{
    Stand,
    Walk,
    Attack,
    Special,
    Death,
    Victory,
}
