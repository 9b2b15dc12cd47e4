/// <summary>One kind of ability: where a definition and its upgrades hold it.</summary>
internal sealed class AbilityKind
{
    /// <summary>All kinds. The first that an ability has decides how it is played.</summary>
    public static readonly AbilityKind[] All =
    [
        Create(static a => a.CloseCombat, static (a, kind) => a.CloseCombat = kind, static mod => mod.CloseCombat),
        Create(static a => a.RangedCombat, static (a, kind) => a.RangedCombat = kind, static mod => mod.RangedCombat),
        Create(static a => a.Incantation, static (a, kind) => a.Incantation = kind, static mod => mod.Incantation),
        Create(static a => a.Suicide, static (a, kind) => a.Suicide = kind, static mod => mod.Suicide),
        Create(static a => a.GoldenFist, static (a, kind) => a.GoldenFist = kind, static mod => mod.GoldenFist),
        Create(static a => a.Charge, static (a, kind) => a.Charge = kind, static mod => mod.Charge),
        Create(static a => a.ChargeChain, static (a, kind) => a.ChargeChain = kind, static mod => mod.ChargeChain),
        Create(static a => a.Beam, static (a, kind) => a.Beam = kind, static mod => mod.Beam),
        Create(static a => a.TargetedBeam, static (a, kind) => a.TargetedBeam = kind, static mod => mod.TargetedBeam),
        Create(static a => a.LineAttack, static (a, kind) => a.LineAttack = kind, static mod => mod.LineAttack),
        Create(static a => a.CastMagic, static (a, kind) => a.CastMagic = kind, static mod => mod.CastMagic),
        Create(static a => a.Transform, static (a, kind) => a.Transform = kind, static mod => mod.Transform),
        Create(static a => a.JumpAttack, static (a, kind) => a.JumpAttack = kind, static mod => mod.JumpAttack),
        Create(static a => a.MoveAttack, static (a, kind) => a.MoveAttack = kind, static mod => mod.MoveAttack),
        Create(static a => a.TeleportAttack, static (a, kind) => a.TeleportAttack = kind, static mod => mod.TeleportAttack),
    ];

    /// <summary>
    /// The key for Find: the exact class of the kind.
    /// </summary>
    private readonly Type _type;

    /// <summary>
    /// Private, so that entries come from Create, which ties the type and the three accessors to
    /// one another.
    /// </summary>
    private AbilityKind(
        Type type,
        Func<AbilityDef, AbilityKindDef?> get,
        Action<AbilityDef, AbilityKindDef> set,
        Func<AbilityModDef, IModdableDef.IModDef?> getMod
    ) => (_type, Get, Set, GetMod) = (type, get, set, getMod);

    /// <summary>
    /// Gives null when the ability is not of this kind; callers walk through All and skip those.
    /// </summary>
    public Func<AbilityDef, AbilityKindDef?> Get { get; }
    /// <summary>
    /// Fills this kind's field and leaves the ability's other kinds alone. The value must be of
    /// this entry's own class, which holds when the entry was found by that value.
    /// </summary>
    public Action<AbilityDef, AbilityKindDef> Set { get; }
    /// <summary>
    /// Gives null when the mod leaves this kind alone, and ModifyKinds then keeps the kind as it
    /// is.
    /// </summary>
    public Func<AbilityModDef, IModdableDef.IModDef?> GetMod { get; }

    /// <summary>
    /// Compares exact classes, so a derived class would not match its base's entry. A
    /// BeamAbilityDef finds the entry whose accessors use Beam; null matches nothing and gives
    /// null.
    /// </summary>
    public static AbilityKind? Find(IAbilityDefSpecialisation? definition) => Array.Find(All, kind => kind._type == definition?.GetType());

    /// <summary>
    /// Lets the table above use typed lambdas while entries share one signature. A getter converts
    /// by itself, since a function's result may be more specific, but a setter that takes T cannot
    /// stand for one that takes any kind. It is therefore wrapped with a cast, which throws for a
    /// value of another kind.
    /// </summary>
    private static AbilityKind Create<T>(
        Func<AbilityDef, T?> get,
        Action<AbilityDef, T> set,
        Func<AbilityModDef, IModdableDef.IModDef?> getMod
    )
        where T : AbilityKindDef => new(typeof(T), get, (ability, kind) => set(ability, (T)kind), getMod);
}
