namespace CharacterAssets;

/// <summary>All definitions of characters and spells, with their pictures.</summary>
public partial class NewCharacterAssets
{
    private readonly Dictionary<Proto.SpellTypeId, NewSpellAsset> _spellAssetById = [];

    public static NewCharacterAssets? Instance { get; private set; }

    public NewSpellAsset? GetSpellAsset(Proto.SpellTypeId id) => _spellAssetById.GetValueOrDefault(id);
}
