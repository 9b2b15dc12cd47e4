/*
 * Tells apart no network, a carrier's data network and a local one.
 */
namespace Brightoak.Platform;

public enum NetworkReachability
{
    NotReachable,
    ReachableViaCarrierDataNetwork,
    ReachableViaLocalAreaNetwork,
}
