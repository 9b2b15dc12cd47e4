namespace Brightoak.Art;

internal enum Form : byte
{
    Ball,
    Limb,
    Box,
    Cone,
    Ring,
    Arc,
    Shield,
}
