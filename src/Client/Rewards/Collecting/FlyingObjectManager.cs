/*
 * Animates rewards as icons flying from a source to a counter. PlayEffect shows the amount, takes
 * icons from a pool, lets Launch build a flight for each and files them under a ticket, with which
 * StopEffect can end the burst early. A flight that completes returns its own icon to the pool,
 * and OnUpdate later drops bursts that have no living flight left. An icon must be returned once
 * per rental, or two flights would share it.
 */
namespace Brightoak.UI;

/// <summary>Plays bursts of pooled icons that spring out of a widget and fly to the counter that receives them.</summary>
public class FlyingObjectManager : Component, ITemplate
{
    public enum EObjectType
    {
        None = 0,
        Key = 1,
        Gold = 2,
        Gems = 3,
        XP = 4,
        WarPoints = 5,
        Energy = 6,
        QuestPoints = 7,
    }

    /// <param name="duration">Seconds from the first icon's arrival to the last one's.</param>
    public delegate void FirstObjectArrivedCallback(float duration);

    private sealed record ObjectSetup(
        Sprite? Sprite,
        string SpriteNameInText = "",
        string Sound = "play_ui_reward_gain",
        int MaxObjectCount = 15
    );

    /// <param name="Text">The id of the text with the amount.</param>
    private readonly record struct Burst(string? Text, List<(Sequence Flight, UiImage Icon)> Flights);

    /// <summary>
    /// Also serves as the interval at which OnUpdate looks for finished bursts.
    /// </summary>
    private const float flyTime = 0.65f;

    /// <summary>How long before the end of its flight an icon starts to shrink, which counts as its arrival.</summary>
    private const float ShrinkLead = 0.2405f;

    private static FlyingObjectManager? _instance;

    private readonly Dictionary<EObjectType, ObjectSetup> _objectSetups = [];
    private readonly Stack<UiImage> _inactiveObjects = new(50);
    private readonly Dictionary<uint, Burst> _activeEffects = [];
    private UiImage _objectTemplate = null!;
    private float _activeEffectCheckTimer;
    private uint _nextEffectTicket;

    /// <summary>
    /// Drops the cached instance when the engine resets, since a static field would otherwise
    /// outlive it.
    /// </summary>
    static FlyingObjectManager() => EngineHost.OnReset(static () => _instance = null);

    /// <summary>Exists only with the main menu.</summary>
    public static FlyingObjectManager Instance => (Exists(_instance) ? _instance : _instance = FindFirst<FlyingObjectManager>())!;

    public void Build(UiRect root)
    {
        _objectTemplate = root.Stretch()
            .Widget<UiImage>(
                static (icon, rect) =>
                {
                    rect.Sized(64, 64);
                    icon.CatchesPointer = false;
                    icon.PreserveAspect = true;
                }
            )
            .Hidden();
        // PlayEffect indexes this table directly, so a new EObjectType needs an entry here or it
        // throws.
        _objectSetups[EObjectType.Key] = new(UiArt.Get("icon_key"), Sound: "play_ui_resource_gain_key");
        _objectSetups[EObjectType.Gold] = new(UiArt.Get("icon_coin"), "gold", "play_ui_resource_gain_coin");
        _objectSetups[EObjectType.Gems] = new(UiArt.Get("icon_gem"), "gems", "play_ui_resource_gain_gem");
        _objectSetups[EObjectType.Energy] = new(UiArt.Get("icon_bolt"), "energy", "play_ui_resource_gain_energy");
        _objectSetups[EObjectType.WarPoints] = new(UiArt.Get("icon_medal"));
        _objectSetups[EObjectType.QuestPoints] =
            _objectSetups[EObjectType.XP] =
            _objectSetups[EObjectType.None] =
                new(UiArt.Get("icon_star"));
    }

    /// <summary>Plays a burst between two world positions and returns the ticket with which it can be stopped.</summary>
    public uint PlayEffect(
        EObjectType objectType,
        Vec3 source,
        Vec3 target,
        int amount,
        FirstObjectArrivedCallback? firstObjectArrivedCallback = null
    )
    {
        var setup = _objectSetups[objectType];
        // 50 gold reads "+50 <sprite name=gold>", while a type without a sprite name shows just
        // "+50".
        var inlineSprite = setup.SpriteNameInText == "" ? "" : $" <sprite name={setup.SpriteNameInText}>";
        var text = ZQFloatingTextManager.Instance?.ShowRewardText(source with { z = 0 }, $"+{amount}{inlineSprite}");
        AudioWrappers.Core.AudioWrapper.Instance?.PostEvent(setup.Sound);

        var ticket = _nextEffectTicket++;
        List<(Sequence Flight, UiImage Icon)> flights = [];
        _activeEffects[ticket] = new Burst(text, flights);
        // An amount of 5 sends 5 icons and 200 sends 15. Zero or less sends none, and then the
        // callback isn't called.
        var count = Math.Min(amount, setup.MaxObjectCount);
        for (var i = 0; i < count; i++)
        {
            var icon = RentObjectFromPool();
            icon.Sprite = setup.Sprite;
            flights.Add((Launch(icon, OnCanvas(source), OnCanvas(target), i, count), icon));
        }

        if (count > 0 && firstObjectArrivedCallback is not null)
        {
            // The shortest flight arrives first. If the flights last between 1.23 and 1.83
            // seconds, the callback gets 0.6, the time over which a counter can count up.
            var first = flights.MinBy(static entry => entry.Flight.Duration).Flight;
            var spread = flights.Max(static entry => entry.Flight.Duration) - first.Duration;
            first.Insert(first.Duration - ShrinkLead, () => firstObjectArrivedCallback(spread));
        }

        return ticket;
    }

    /// <param name="complete">
    /// Runs the flights to their ends first; otherwise the amount goes, too. Either way the icons go, and no arrival is reported.
    /// </param>
    public void StopEffect(uint effectTicket, bool complete)
    {
        // A ticket that was stopped before or already cleared away is ignored.
        if (!_activeEffects.Remove(effectTicket, out var burst))
            return;

        if (!complete && burst.Text is not null)
            ZQFloatingTextManager.Instance?.Withdraw(burst.Text);
        // The icon of a finished flight is back in the pool and may belong to another burst by
        // now, so it must not be touched.
        foreach (var (flight, icon) in burst.Flights.Where(static entry => entry.Flight.IsAlive))
        {
            // Completing leaves the return of the icon to the Completed handler from Launch; a
            // flight cut short has to hand it back here.
            if (complete)
                flight.Complete();
            else
                ReturnObjectToPool(icon);
            flight.Kill();
        }
    }

    public void Preload(int count)
    {
        for (var i = 0; i < count; i++)
            ReturnObjectToPool(Instantiate(_objectTemplate, Transform));
    }

    /// <summary>
    /// The icon comes inactive and with the look of its last flight; the caller sets the sprite,
    /// and Launch resets the rest. An empty pool grows by 10 first.
    /// </summary>
    public UiImage RentObjectFromPool()
    {
        if (_inactiveObjects.Count == 0)
            Preload(10);
        return _inactiveObjects.Pop();
    }

    public void ReturnObjectToPool(UiImage icon)
    {
        icon.Object.SetActive(false);
        _inactiveObjects.Push(icon);
    }

    protected override void OnWake()
    {
        _instance = this;
        // Enough for three full bursts of 15 at once. Build must have made the template by now.
        Preload(50);
    }

    protected override void OnStart() => Object.GetInParents<UiCanvas>()!.Camera = Init.Instance.UIModalParticleCamera;

    protected override void OnUpdate()
    {
        // The timer advances only while bursts are registered.
        if (_activeEffects.Count == 0 || (_activeEffectCheckTimer += Clock.Delta) < flyTime)
            return;

        _activeEffectCheckTimer = 0;
        foreach (var (ticket, burst) in _activeEffects)
        {
            // Removing entries during the loop is allowed for a Dictionary in current .NET; adding
            // them would not be. A burst without icons goes here, too.
            if (!burst.Flights.Exists(static entry => entry.Flight.IsAlive))
                _activeEffects.Remove(ticket);
        }
    }

    protected override void OnDestroyed()
    {
        // Keeps flights from animating icons that are destroyed along with the manager.
        foreach (var (flight, _) in _activeEffects.Values.SelectMany(static burst => burst.Flights))
            flight.Kill();
        _activeEffects.Clear();
    }

    // Flights run in canvas units, so that they look the same in a window of any size.
    private Vec3 OnCanvas(Vec3 world) => Transform.ToLocal.MultiplyPoint(world) with { z = 0 };

    private Sequence Launch(UiImage icon, Vec3 source, Vec3 target, int index, int count)
    {
        var transform = icon.Transform;
        icon.Color = Color.White.WithAlpha(0);
        transform.LocalScale = Vec3.Zero;
        transform.LocalPosition = source;
        var spring = (Vec3)(Rng.PointInCircle().Normalized * Rng.Range(20f, 100f));
        var start = index * 0.02f;
        var flight = new Sequence()
            .AppendInterval(start)
            .Append(() => icon.Object.SetActive(true))
            .Append(Tween.LocalPosition(transform, source + spring, 0.3f).Eased(Ease.InOutCircular))
            .AppendInterval(Rng.Range(0.03f, 0.08f) * (count - 1 - index))
            .Append(Tween.LocalPosition(transform, target, flyTime).Eased(Ease.InOutExponential));
        // Read before the inserts, which are timed back from the arrival. Fading and shrinking
        // both finish 0.1 seconds before the end, so they don't lengthen the flight.
        var end = flight.Duration;
        flight
            .Insert(start, Tween.Alpha(icon, 1, 0.25f))
            .Insert(start + 0.01f, Tween.LocalScale(transform, 1, 0.2f))
            .Insert(end - 0.26f, Tween.Alpha(icon, 0, 0.16f))
            .Insert(end - ShrinkLead, Tween.LocalScale(transform, 0, 0.1405f));
        flight.Completed += () => ReturnObjectToPool(icon);
        return flight;
    }
}
