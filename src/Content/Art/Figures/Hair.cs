/*
 * Names a figure's hair style; ordinary zombies pick Short or Spiky.
 */
namespace Brightoak.Content.Art;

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
