/*
 * Names the beard a figure wears; gnomes get the long one.
 */
namespace Brightoak.Content.Art;

internal enum Beard
{
    None,
    Full,
    Long,
    Moustache,
    Goatee,
}
