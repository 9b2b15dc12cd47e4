namespace Brightoak.Server;

/// <summary>One player within one transaction. Changes to the document are stored when the transaction commits.</summary>
internal sealed class PlayerRecord(Realm realm, string id, byte[] stored) : IPlayerState
{
    /// <summary>Clients ask up to a second before a timer ends, and their clock may be ahead by another.</summary>
    public const int Grace = 2;

    public Realm Realm => realm;

    public string Id => id;

    public required string Name { get; set; }

    public required bool IsCpu { get; init; }

    public required long CreateTimeUtc { get; init; }

    public required long UtcOffset { get; init; }

    public required long LastLogin { get; init; }

    public byte[] StoredBytes { get; set; } = stored;

    public DbPlayer Doc { get; } = DbPlayer.Parser.ParseFrom(stored);

    /// <summary>Set while the player's own call is handled.</summary>
    public Session? Session { get; set; }

    public PlayerRules Rules => field ??= new(this, realm.Content.Catalogue, realm.Options.LogError);

    public Database Db => realm.Db;

    public Random Random => realm.Random;

    public GameConfiguration Config => realm.Config;

    public DynamicMetaGameSetup Setup => Config.DynamicMetaGameSetup;

    public Inventory Inventory => Doc.Inventory;

    public Inventory.Types.Wallet Wallet => Inventory.Wallet;

    public GameProgress Progress => Doc.Progress;

    public int Level => Inventory.Player.Level;

    public long Now => realm.Now;

    /// <summary>The moment against which timers are tested.</summary>
    public long Soon => Now + Grace;

    public ElementalDungeonInfo ElementalDungeonInfo => field ??= realm.Content.Dungeon(Soon);

    GameConfiguration IPlayerState.GameConfiguration => Config;

    GameProgress IPlayerState.GameProgress => Progress;

    long IPlayerState.ServerTimeRaw => Now;

    IReadOnlyList<SpecialEvent> IPlayerState.CurrentSpecialEvents => realm.Events.Events;

    IReadOnlyList<Modifier> IPlayerState.Modifiers => Doc.Modifiers;

    /// <summary>Returns the player's first local midnight after a moment.</summary>
    public long MidnightAfter(long time) => GameCalendar.DayOf(time + UtcOffset).To.Seconds - UtcOffset;

    public bool Has(FeatureId feature) => Inventory.HasUnlockedFeature(feature);

    public void Require(FeatureId feature) => Refusal.Unless(Has(feature), Error.NotUnlocked);

    public OwnedHero Hero(CharacterTypeId hero) => Inventory.FindHero(hero) ?? throw Refusal.Unknown();

    public void Note(PlayerInteraction interaction)
    {
        var entry = Inventory.Interactions.GetOrAdd(entry => entry.Id == interaction, () => new() { Id = interaction });
        entry.LastInteraction = Now;
        entry.Count++;
    }
}
