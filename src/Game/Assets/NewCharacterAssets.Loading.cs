/*
 * Fetches the catalogue's pictures and answers lookups for them. LoadSprites starts a load for
 * each role icon and for the atlases, and joins them all in one task. When an atlas arrives, a Cut
 * method takes sprites out of it by name and stores them in the character and spell assets or in
 * the dictionaries here. The getters start no load, so they give null or an older picture until
 * the matching load has ended.
 */
using Proto;

namespace CharacterAssets;

public partial class NewCharacterAssets
{
    /// <summary>
    /// CutProjectiles cuts this off by length: "arrow(Clone)" is kept under "arrow".
    /// </summary>
    private const string CopySuffix = "(Clone)";

    private readonly Dictionary<HeroRoleType, Sprite?> _characterRoleIcons = [];
    private readonly Dictionary<HeroSkinId, Sprite> _heroSkinCards = [];
    private readonly Dictionary<string, Sprite> _projectileSprites = [];

    public Sprite? GetCharacterPortrait(CharacterTypeId typeId, bool raritySpecificShape)
    {
        var asset = GetCharacterAsset(typeId, true);
        return raritySpecificShape ? asset?.portrait : asset?.NonRarityPortrait;
    }

    public Sprite? GetSpecialAbilityCard(CharacterTypeId typeId) => GetCharacterAsset(typeId, true)?.SpecialAbilityCard;

    public Sprite? GetSpellCardFront(SpellTypeId id, bool raritySpecificShape)
    {
        // A character without an asset only logs an error and gives null, but an unknown spell
        // throws. So does id 0, because GetSpellAsset gives null for it.
        var asset = GetSpellAsset(id) ?? throw new KeyNotFoundException($"There is no spell {id}");
        return raritySpecificShape ? asset.cardFront : asset.NonRarityPortrait;
    }

    public Sprite? GetHeroTypeIconSprite(HeroRoleType role) => _characterRoleIcons.GetValueOrDefault(role);

    public Sprite? GetHeroSkinCardSprite(HeroSkinId skinId) => _heroSkinCards.GetValueOrDefault(skinId);

    public Sprite? GetProjectileSprite(string spriteName) => _projectileSprites.GetValueOrDefault(spriteName);

    private Task LoadSprites()
    {
        _characterRoleIcons.Clear();
        var loads = new List<Task>();
        foreach (var role in Enum.GetValues<HeroRoleType>())
        {
            var address = $"Characters/Icons/CharacterType/{RoleIconName(role)}.png";
            // An icon without a result is stored as null and does not fail the joined task,
            // whereas a missing atlas does.
            loads.Add(Load<Sprite>(address, load => _characterRoleIcons[role] = load.Result));
        }
        // The atlas of cards is requested once for each cutter, so an exception in one does not
        // keep the other from running.
        loads.Add(LoadAtlas("Cards", CutPortraits));
        loads.Add(LoadAtlas("Cards", CutSpecialAbilityCards));
        loads.Add(LoadAtlas("ProjectileAtlas", CutProjectiles));
        return Task.WhenAll(loads);
    }

    private static string RoleIconName(HeroRoleType role) =>
        role switch
        {
            HeroRoleType.RoleTank => "icon_defence",
            HeroRoleType.RoleSupport => "icon_magic_protection",
            HeroRoleType.RoleDamage => "icon_attack_speed",
            HeroRoleType.RoleHealer => "icon_hitpoints",
            _ => "icon_missing",
        };

    private static Task LoadAtlas(string address, Action<Atlas> cut) =>
        Load<Atlas>(
            address,
            load =>
            {
                // The exception below is thrown inside the callback; Load catches it and makes it
                // the task's failure.
                if (load.Result is { } atlas)
                    cut(atlas);
                else
                    throw ErrorBroker.FatalClientError(
                        ErrorBroker.ClientErrorCode.ResourceError,
                        load.Error?.Message ?? $"{address} is empty"
                    );
            }
        );

    /// <summary>The task ends when the load has succeeded or failed.</summary>
    private static Task Load<T>(string address, Action<Handle<T>> completed)
    {
        var done = new TaskCompletionSource();
        Assets.Load<T>(address).Completed += load =>
        {
            try
            {
                completed(load);
                done.SetResult();
            }
            catch (Exception exception)
            {
                // Without this the task would never end after an exception, and HasInitCompleted
                // would stay false.
                done.SetException(exception);
            }
        };
        return done.Task;
    }

    private void CutPortraits(Atlas cards)
    {
        foreach (var asset in AllCharacterAssets)
        {
            var name = asset.typeId.ToString().ToLowerInvariant();
            asset.NonRarityPortrait = cards.GetSprite(name) ?? cards.GetSprite("missing_hero");
            // Needs NonRarityPortrait from the step before: the search goes from the name with
            // "_rarity" to the plain name to "missing_hero".
            asset.portrait = cards.GetSprite(name + "_rarity") ?? asset.NonRarityPortrait;
        }
        foreach (var asset in AllSpellAssets)
        {
            var name = asset.Def.Id.ToString().ToLowerInvariant();
            asset.NonRarityPortrait = cards.GetSprite(name) ?? cards.GetSprite("missing_spell");
            asset.cardFront = cards.GetSprite(name + "_rarity") ?? asset.NonRarityPortrait;
        }
        _heroSkinCards.Clear();
        foreach (var skin in Enum.GetValues<HeroSkinId>())
        {
            // Default and lower values get no entry, so GetHeroSkinCardSprite gives null for them.
            if (skin <= HeroSkinId.Default)
                continue;
            var card = cards.GetSprite("skin_" + skin.ToString().ToLowerInvariant()) ?? cards.GetSprite("missing_hero");
            if (card is not null)
                _heroSkinCards[skin] = card;
        }
    }

    private void CutSpecialAbilityCards(Atlas cards)
    {
        foreach (var asset in AllCharacterAssets)
        {
            var name = asset.typeId.ToString().ToLowerInvariant();
            asset.SpecialAbilityCard = cards.GetSprite(name + "_special_attack") ?? cards.GetSprite("missing");
        }
    }

    private void CutProjectiles(Atlas projectiles)
    {
        foreach (var known in projectiles.Sprites)
        {
            // The key comes from the sprite that GetSprite returns, not from the listed entry, so
            // the returned one must carry the suffix.
            if (projectiles.GetSprite(known.Name) is { } sprite)
                _projectileSprites[sprite.Name[..^CopySuffix.Length]] = sprite;
        }
    }
}
