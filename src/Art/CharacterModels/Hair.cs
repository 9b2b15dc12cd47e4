namespace Brightoak.Art;

internal enum Hair
{
    None,
    Short,
    Long,
    Ponytail,
    Braids,
    Bun,
    Mohawk,
    Spiky,
}
