namespace Brightoak.Art;

internal enum Beard
{
    None,
    Full,
    Long,
    Moustache,
    Goatee,
}
