/*
 * Checks how service definitions hold a service, link it to the definitions it depends on and pass
 * on changes of readiness. SetService starts the service through OnInitService, after which
 * changes in a dependency arrive at OnDependencyReady with the old and new state. DestroyService
 * ends in OnDestroyService. The small nested services write what they hear to one static list, and
 * the tests compare that list in order.
 */
using Morrowen.Utils.Runtime.Services;

public sealed class ServiceTests : EngineTest
{
    /// <summary>
    /// Static because the nested services have no reference to the test instance. The constructor
    /// empties it before each case, which suffices as xUnit runs the cases of one class one after
    /// another.
    /// </summary>
    private static readonly List<string> s_heard = [];

    public ServiceTests() => s_heard.Clear();

    [Fact]
    public void A_service_hears_of_its_dependencies_from_their_readiness_to_their_end()
    {
        var clock = new ServiceDefinition<ClockService>();
        var shop = new ServiceDefinition<ShopService, ClockService>();
        clock.SetService(new ClockService());
        // The clock is ready before the shop exists, yet the shop must still hear "False to True"
        // straight after it starts.
        clock.Get()!.SignalReady();
        shop.SetService(new ShopService(), clock);
        Assert.True(clock.IsReady());
        // A ready dependency does not make the dependant ready; the shop has not signalled for
        // itself.
        Assert.False(shop.IsReady());

        clock.DestroyService();
        // The repeated call must add nothing, so "clock ends" is expected once. The shop hears of
        // the loss before the clock's own end is logged.
        clock.DestroyService();
        Assert.False(clock.IsRefValid());
        Assert.Equal(["shop starts", "clock False to True", "clock True to False", "clock ends"], s_heard);
    }

    [Fact]
    public void Readiness_that_comes_later_is_heard_too()
    {
        var clock = new ServiceDefinition<ClockService>();
        var shop = new ServiceDefinition<ShopService, ClockService>();
        var service = new ClockService();
        clock.SetService(service);
        shop.SetService(new ShopService(), clock);
        // The shop is already linked when the signal comes, so this covers the live path rather
        // than the catch-up at start.
        service.SignalReady();
        Assert.Equal(["shop starts", "clock False to True"], s_heard);
    }

    [Fact]
    public void A_cycle_is_refused_but_a_shared_dependency_is_not()
    {
        var clock = new ServiceDefinition<ClockService>();
        var shop = new ServiceDefinition<ShopService, ClockService>();
        var menu = new ServiceDefinition<MenuService, ShopService, ClockService>();
        clock.SetService(new ClockService());
        shop.SetService(new ShopService(), clock);
        // The menu reaches the clock both directly and through the shop. Two paths to one service
        // form no loop, so this must not throw.
        menu.SetService(new MenuService(), shop, clock);

        var egg = new ServiceDefinition<EggService, HenService>();
        var hen = new ServiceDefinition<HenService, EggService>();
        // Setting the egg works while the hen's definition is still empty. The loop closes only
        // when the hen is set, so that is the call that throws.
        egg.SetService(new EggService(), hen);
        Assert.Throws<CyclicServiceDependencyException>(() => hen.SetService(new HenService(), egg));
    }

    private sealed class ClockService : Service
    {
        protected override void OnInitService() { }

        protected override void OnDestroyService() => s_heard.Add("clock ends");
    }

    private sealed class ShopService : Service<ClockService>
    {
        protected override void OnInitService(ServiceRef<ClockService> t1) => s_heard.Add("shop starts");

        protected override void OnDependencyReady(ServiceRef<ClockService> t1, bool oldReady, bool newReady) =>
            s_heard.Add($"clock {oldReady} to {newReady}");

        protected override void OnDestroyService() { }
    }

    private sealed class MenuService : Service<ShopService, ClockService>
    {
        protected override void OnInitService(ServiceRef<ShopService> t1, ServiceRef<ClockService> t2) { }

        protected override void OnDependencyReady(ServiceRef<ShopService> t1, bool oldReady, bool newReady) { }

        protected override void OnDependencyReady(ServiceRef<ClockService> t2, bool oldReady, bool newReady) { }

        protected override void OnDestroyService() { }
    }

    /// <summary>
    /// Supplies empty callbacks for one dependency, so that two services can name each other as
    /// type arguments without further code.
    /// </summary>
    private abstract class Needing<T> : Service<T>
        where T : ServiceBase
    {
        protected override void OnInitService(ServiceRef<T> t1) { }

        protected override void OnDependencyReady(ServiceRef<T> t1, bool oldReady, bool newReady) { }

        protected override void OnDestroyService() { }
    }

    private sealed class EggService : Needing<HenService>;

    private sealed class HenService : Needing<EggService>;
}
