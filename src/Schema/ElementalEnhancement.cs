/*
 * Tells whether an enhancement lists neither strong nor superior presences.
 */
namespace Proto;

public sealed partial class ElementalEnhancement
{
    public bool IsEmpty() => StrongPresence.Count == 0 && SuperiorPresence.Count == 0;
}
