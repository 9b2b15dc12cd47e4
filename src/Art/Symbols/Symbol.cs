/*
 * Keeps the table from symbol names to the functions that build their models, and draws those
 * models as icons. Draw looks up the maker, picks a camera for the name and leaves the painting to
 * Icons.Draw, while Model returns the bare model. Icons.Find searches the same names, so a new
 * entry in the table can also change which symbol an icon name leads to. Models are built anew on
 * each call.
 */
namespace Brightoak.Art;

/// <summary>Small models that stand for something on icons, cards and buttons. Each fills a circle of 0.28 units around (0, 0.3, 0).</summary>
internal static partial class Symbol
{
    /// <summary>
    /// These tints are fixed, so whatever is painted with them keeps its colour under any palette.
    /// </summary>
    private static readonly Tint s_gold = Paints.Of(0xFFC22E, Surface.Metal);
    private static readonly Tint s_steel = Paints.Of(0xC3D0E2, Surface.Metal);
    private static readonly Tint s_iron = Paints.Of(0x7C7894, Surface.Metal);
    private static readonly Tint s_white = Paints.Of(0xFFFAEE);
    private static readonly Tint s_red = Paints.Of(0xE8483E, Surface.Gem);
    private static readonly Tint s_wood = Paints.Of(0xB4703A);

    /// <summary>
    /// Makers named directly receive the palette, while lambdas with a discard ignore it. Two names
    /// may share a maker, as "air" and "tornado" do. Keys are case-sensitive.
    /// </summary>
    private static readonly Dictionary<string, Func<Palette, Model>> s_makers = new()
    {
        ["aim"] = _ => Target(),
        ["air"] = Tornado,
        ["amulet"] = Amulet,
        ["armband"] = Armband,
        ["arrow"] = c => Arrows(c, 1),
        ["arrows"] = c => Arrows(c, 3),
        ["aura"] = Aura,
        ["axe"] = _ => Axe(),
        ["bag"] = _ => Bag(),
        ["belt"] = Belt,
        ["bolt"] = _ => Bolt(),
        ["bomb"] = _ => Creature("bomb"),
        ["bone"] = _ => Bones(),
        ["book"] = Book,
        ["boomerang"] = Boomerang,
        ["boot"] = Boot,
        ["broken_sword"] = _ => BrokenSword(),
        ["burst"] = Burst,
        ["cards"] = PlayingCards,
        ["castle"] = _ => Creature("castle"),
        ["chain"] = _ => Chain(),
        ["chest"] = _ => Props.Chest(),
        ["chest_open"] = _ => Props.Chest(true),
        ["claw"] = _ => Claw(),
        ["cloak"] = Cloak,
        ["clock"] = _ => Clock(),
        ["coin"] = _ => Coin(),
        ["cross"] = _ => Cross(),
        ["crown"] = _ => Crown(),
        ["crystal"] = Crystal,
        ["cup"] = _ => Cup(),
        ["drop"] = Drop,
        ["eye"] = Eye,
        ["fangs"] = _ => Fangs(),
        ["fist"] = Fist,
        ["flag"] = Flag,
        ["flame"] = Flame,
        ["gear"] = _ => Gear(),
        ["gem"] = c => Gem(c.Main),
        ["ghost"] = Ghost,
        ["gift"] = Gift,
        ["golem"] = _ => Creature("golem"),
        ["hammer"] = _ => Hammer(),
        ["harp"] = Harp,
        ["heart"] = _ => Heart(),
        ["helmet"] = Helmet,
        ["horn"] = Horn,
        ["key"] = _ => Key(),
        ["knight"] = _ => Creature("Otho"),
        ["leaf"] = Leaf,
        ["letter"] = _ => Letter(),
        ["lock"] = _ => Lock(),
        ["medal"] = Medal,
        ["meteor"] = Meteor,
        ["moon"] = Moon,
        ["mushroom"] = _ => Creature("myconid"),
        ["orb"] = Orb,
        ["people"] = People,
        ["plus"] = Plus,
        ["potion"] = Potion,
        ["ring"] = JewelRing,
        ["scroll"] = _ => Scroll(),
        ["shield"] = Shield,
        ["skull"] = Skull,
        ["snow"] = _ => Snow(),
        ["star"] = _ => Star(),
        ["stars"] = _ => Stars(),
        ["stone"] = _ => Stone(),
        ["sun"] = Sun,
        ["swords"] = _ => Swords(),
        ["thorns"] = Thorns,
        ["ticket"] = Ticket,
        ["token"] = _ => Token(),
        ["tornado"] = Tornado,
        ["trap"] = _ => Trap(),
        ["vest"] = Vest,
        ["wave"] = Wave,
        ["web"] = _ => Web(),
    };

    public static IEnumerable<string> Names => s_makers.Keys;

    /// <summary>
    /// A name that is not in the table throws a KeyNotFoundException; there is no fallback symbol.
    /// </summary>
    public static Model Model(string name, Palette colors) => s_makers[name](colors);

    public static Bitmap Draw(string name, Palette colors, int size)
    {
        // Names that are not listed are seen straight from the front at full size. Zoom scales the
        // pixels per unit in Icons.Draw: a castle at size 100 gets 100 * 1.32 * 0.36, about 48
        // pixels per unit instead of 132, because such models are far larger than the usual
        // circle.
        var (yaw, elevation, zoom) = name switch
        {
            "chest" => (-28f, 17f, 1f),
            "chest_open" => (-28, 17, 0.86f),
            "castle" => (-20, 26, 0.36f),
            "golem" => (18, 12, 0.56f),
            "bomb" => (0, 10, 1.05f),
            "mushroom" => (0, 6, 0.86f),
            "knight" => (14, 10, 0.6f),
            "helmet" => (-22, 8, 1),
            "coin" or "token" => (-24, 8, 1),
            "gem" => (0, 10, 1),
            "bolt" => (-20, 5, 1),
            "heart" or "shield" or "potion" or "lock" or "clock" or "cup" or "hammer" or "axe" or "boot" => (-16, 8, 1),
            _ => (0, 0, 1),
        };
        return Icons.Draw(s_makers[name](colors), size, yaw, elevation, zoom);
    }

    /// <summary>
    /// Takes the name of a character design, which may differ from the symbol's: "mushroom" asks
    /// for "myconid" and "knight" for "Otho". The beat is fixed, so the pose is the same each time.
    /// </summary>
    private static Model Creature(string name) => CharacterModels.Build(CharacterDesigns.For(name), new Beat(Motion.Stand, 0));
}
