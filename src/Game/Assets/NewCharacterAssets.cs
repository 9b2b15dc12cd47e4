/*
 * Indexes character, spell, passive and projectile definitions by id and makes one catalogue the
 * current one. The constructor only stores the lists; Init must run before lookups by id, since it
 * fills the dictionaries, sets Instance and starts the sprite loads. HasInitCompleted is then
 * polled until it gives true, which means that loading has ended, not that it succeeded.
 * Projectiles of characters and spells share one dictionary, so their generated ids must differ
 * across both. GetCharacterDef throws for an unknown character, while the lookups of assets and
 * projectiles give null.
 */
using Morrowen.Utils.Runtime.Extensions;
using Proto;

namespace CharacterAssets;

/// <summary>All definitions of characters, spells and passives, with their sprites. Both sides of a battle read it.</summary>
public partial class NewCharacterAssets : Asset
{
    /// <summary>
    /// Keyed by lower-cased enum name; CharacterTypeIdConverter lower-cases its argument to match.
    /// </summary>
    private static readonly Dictionary<string, CharacterTypeId> s_characterIdLut = MakeCharacterIdLut();

    private readonly CharacterAsset[]? _characterAssets;
    private readonly NewSpellAsset[] _spellAssets;
    private Dictionary<CharacterTypeId, CharacterAsset> _characterAssetById = [];
    /// <summary>
    /// Holds the characters that share the type GenericForTest, which _characterAssetById could not
    /// tell apart. The key is the def's CharTypeId.
    /// </summary>
    private readonly Dictionary<string, CharacterAsset> _characterAssetByStringId = [];
    private Dictionary<SpellTypeId, NewSpellAsset> _spellAssetById = [];
    private Dictionary<string, ProjectileDef> _cachedProjectileDefs = [];
    /// <summary>
    /// Null when no load was started or when HasInitCompleted has already reported its end.
    /// </summary>
    private Task? _dependentAssetsLoading;

    public NewCharacterAssets(CharacterAsset[]? characterAssets, NewSpellAsset[] spellAssets, PassivesDef passivesDefs)
    {
        _characterAssets = characterAssets;
        _spellAssets = spellAssets;
        PassivesDefs = passivesDefs;
    }

    public static NewCharacterAssets? Instance { get; private set; }

    static NewCharacterAssets() => EngineHost.OnReset(static () => Instance = null);

    /// <summary>False when the definitions were read with errors; such a catalogue cannot be used.</summary>
    public bool ImportedSuccess { get; init; } = true;

    public List<string> ImportErrors { get; init; } = [];

    /// <summary>Marks the position that a squad is sent to.</summary>
    public Sprite? SquadTargetSprite { get; init; }

    public PassivesDef PassivesDefs { get; }
    public Dictionary<PassiveId, PassiveDef> PassiveIdToDefMap { get; } = [];
    public CharacterAsset[] AllCharacterAssets => _characterAssets ?? [];
    public NewSpellAsset[] AllSpellAssets => _spellAssets;

    /// <summary>Makes this the catalogue of the program and begins to load its sprites, which a battle server does without.</summary>
    public void Init(bool loadSprites = true)
    {
        // A catalogue built without a character list never becomes the current one, and a repeated
        // call on the current one changes nothing.
        if (_characterAssets is null || Instance == this)
            return;
        Instance = this;
        EngineLog.Write(LogLevel.Log, "NewCharacterAssets: loading done");
        if (!ImportedSuccess)
            throw new InvalidOperationException("Character assets was not imported correctly.");

        // Index throws on a repeated spell or projectile id, so a catalogue that becomes current a
        // second time must start from empty dictionaries.
        _characterAssetById = [];
        _cachedProjectileDefs = [];
        _spellAssetById = [];
        foreach (var asset in _characterAssets)
            Index(asset);
        foreach (var passive in PassivesDefs.Passives)
            PassiveIdToDefMap[passive.Id] = passive;
        foreach (var asset in _spellAssets)
            Index(asset);
        // When this is skipped, the task stays null and HasInitCompleted gives true at once.
        if (loadSprites)
            _dependentAssetsLoading = LoadSprites();
    }

    /// <summary>Whether the sprites have arrived, or will not.</summary>
    public bool HasInitCompleted()
    {
        if (_dependentAssetsLoading is null)
            return true;
        if (!_dependentAssetsLoading.IsCompleted)
            return false;
        // A failed load is only logged and still counts as completed, so sprites may be missing
        // afterwards. The task can be disposed because it has ended, and clearing the field keeps
        // later calls from logging the result again.
        var (status, exception) = (_dependentAssetsLoading.Status, _dependentAssetsLoading.Exception);
        EngineLog.Write(LogLevel.Log, $"NewCharacterAssets result: {status}, Exception: {exception}");
        _dependentAssetsLoading.Dispose();
        _dependentAssetsLoading = null;
        return true;
    }

    public CharacterAsset? GetCharacterAsset(CharacterTypeId typeId, bool logIfNotFound)
    {
        if (_characterAssetById.TryGetValue(typeId, out var asset))
            return asset;
        if (logIfNotFound)
            EngineLog.Write(LogLevel.Error, $"Missing character asset {typeId}");
        return null;
    }

    /// <summary>Characters without an id of their own are told apart by the subtype.</summary>
    public CharacterDef GetCharacterDef(CharacterTypeId typeId, string? subtype)
    {
        if (typeId != CharacterTypeId.GenericForTest)
            return GetCharacterAsset(typeId, true)?.Def ?? throw new KeyNotFoundException($"There is no character {typeId}");
        // Must match the def's CharTypeId exactly, case included: subtype "dummy" looks for
        // "GenericForTest_dummy".
        var id = $"{CharacterTypeId.GenericForTest}_{subtype}";
        if (_characterAssetByStringId.TryGetValue(id, out var asset))
            return asset.Def;
        EngineLog.Write(LogLevel.Error, $"Character def not found: {typeId} {subtype}");
        throw new KeyNotFoundException($"There is no character {id}");
    }

    public NewSpellAsset? GetSpellAsset(SpellTypeId id) => id == 0 ? null : _spellAssetById.GetValueOrDefault(id);

    public ProjectileDef? GetProjectileDef(string id) => _cachedProjectileDefs.GetValueOrDefault(id);

    /// <summary>
    /// Index stores a character's projectiles under these ids, counting from 0: "orc" and 1 give
    /// "orc.1".
    /// </summary>
    public static string GenerateProjectileId(string charId, int idx) => $"{charId}.{idx}";

    public static string GenerateProjectileId(SpellTypeId spellId, int idx) => $"{spellId}.{idx}";

    public static string GenerateEffectId(string charId, string effectId) => charId + "." + effectId;

    /// <summary>Finds a type by its name in any case; a name that is no type's belongs to a generic character.</summary>
    public static CharacterTypeId CharacterTypeIdConverter(string? charTypeId) =>
        charTypeId is null ? throw new ArgumentException("No character type id supplied")
        : s_characterIdLut.TryGetValue(charTypeId.ToLowerInvariant(), out var id) ? id
        : CharacterTypeId.GenericForTest;

    protected override void OnDestroyed()
    {
        EngineLog.Write(LogLevel.Log, $"NewCharacterAssets: ondestroy, async handle status={_dependentAssetsLoading?.Status}");
        // Drops the task without waiting for it or cancelling the loads. Instance is cleared below
        // only if it is still this catalogue, so a newer one stays current.
        _dependentAssetsLoading = null;
        if (Instance == this)
            Instance = null;
    }

    /// <summary>
    /// A later character with the same key replaces the earlier one, whereas a repeated spell or
    /// projectile id throws.
    /// </summary>
    private void Index(CharacterAsset asset)
    {
        var def = asset.Def;
        if (asset.typeId == CharacterTypeId.GenericForTest)
            _characterAssetByStringId[def.CharTypeId] = asset;
        else
            _characterAssetById[asset.typeId] = asset;
        def.TransferAnimDefsNotThreadsafe();
        // When Projectiles is null the comparison is false, so the loop does not run.
        for (var i = 0; i < def.Projectiles?.Length; i++)
            Index(def.Projectiles[i], GenerateProjectileId(def.CharTypeId, i), asset.typeId.ToString());
    }

    private void Index(NewSpellAsset asset)
    {
        var def = asset.Def;
        if (!_spellAssetById.TryAdd(def.Id, asset))
            throw new InvalidOperationException($"Two spells with same ID {def.Id}");
        for (var i = 0; i < def.Projectiles?.Length; i++)
            Index(def.Projectiles[i], GenerateProjectileId(def.Id, i), def.Id.ToString());
    }

    private void Index(ProjectileDef projectile, string id, string owner)
    {
        if (!_cachedProjectileDefs.TryAdd(id, projectile))
            throw new InvalidOperationException($"Duplicate projectile name \"{id}\", {owner}");
    }

    private static Dictionary<string, CharacterTypeId> MakeCharacterIdLut()
    {
        var lut = new Dictionary<string, CharacterTypeId>();
        // Enum.GetValues repeats a value that has two names; assigning by key allows that, where
        // Add would throw.
        foreach (var id in Enum.GetValues<CharacterTypeId>())
            lut[id.ToString().ToLowerInvariant()] = id;
        return lut;
    }
}
