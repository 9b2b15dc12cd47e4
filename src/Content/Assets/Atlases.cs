using Brightoak.Art;
using Brightoak.Content.Configuration;
using CharacterAssets;
using Proto;
using static Brightoak.Art.SpriteArt;

namespace Brightoak.Content;

/// <summary>The atlases that the game cuts its cards and projectiles from. Their sprites are drawn when they are first shown.</summary>
internal static class Atlases
{
    public static Func<Atlas>? Find(string address) =>
        address switch
        {
            "Cards" => MakeCards,
            "ProjectileAtlas" => MakeProjectiles,
            "MainMenu"
            or "Gears"
            or "Elements&Stones"
            or "Shop"
            or "Passives"
            or "PlayerIcons"
            or "ChestIcons"
            or "AreaIcons"
            or "BonusCalendarRewards" => () => MakeOnDemand(address),
            _ when address.StartsWith("Dungeon/ED_") && address.EndsWith("_Floor_Art.spriteatlas") => () => MakeOnDemand(address),
            _ => null,
        };

    /// <summary>Server data names the sprites of these atlases, so they have no fixed list.</summary>
    private static Atlas MakeOnDemand(string atlas) =>
        new(atlas, name => ArtCatalogue.ToSprite(ArtCatalogue.Drawing($"{atlas}[{name}]"), name));

    /// <summary>One action for each card of the given characters and spells, which draws it into the cache.</summary>
    public static IEnumerable<Action> DrawCards(IEnumerable<string> ids)
    {
        var names = ids.SelectMany(static id => new[] { id, id + "_rarity", id + "_special_attack" })
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        return from card in MakeCards().Sprites where names.Contains(card.Name) select (Action)(() => card.Texture.ReadPixels());
    }

    /// <summary>Draws all projectiles into the cache.</summary>
    public static void PrepareProjectiles()
    {
        foreach (var name in ProjectileNames(DefinitionFiles.ReadCharacters(), DefinitionFiles.ReadSpells()))
            ArtCatalogue.Store.PackedBitmap("projectile-" + name, () => SpriteArt.Projectile(name));
    }

    private static Atlas MakeCards()
    {
        // Names that differ in nothing but their capitals, or stand for a character and a spell, share a card.
        var cards = new Dictionary<string, Sprite>();
        var rarities = CardRarities();
        foreach (var id in Enum.GetNames<CharacterTypeId>())
        {
            var rarity = rarities.TryGetValue(id, out var known) ? known : (Art.Rarity?)null;
            Add(id, () => SpriteArt.Character(id, false, rarity), rarity);
            Add(id + "_rarity", () => SpriteArt.Character(id, true, rarity), rarity);
            Add(id + "_special_attack", () => SpriteArt.Spell(id + "SpecialAttack"));
        }
        foreach (var id in Enum.GetNames<SpellTypeId>())
        {
            Add(id, () => SpriteArt.Spell(id));
            var rarity = rarities.GetValueOrDefault(id);
            Add(id + "_rarity", () => SpriteArt.Spell(id, true, rarity), rarity);
        }
        foreach (var id in Enum.GetNames<HeroSkinId>())
            Add("skin_" + id, () => SpriteArt.Character(id, true, Art.Rarity.Legendary));
        foreach (var name in (ReadOnlySpan<string>)["missing_hero", "missing_spell", "missing"])
            Add(name, () => SpriteArt.PlateCard(name));
        return new Atlas("Cards", new Texture(1, 1), cards.Values);

        void Add(string id, Func<Bitmap> draw, Art.Rarity? rarity = null)
        {
            var name = id.ToLowerInvariant();
            if (cards.ContainsKey(name))
                return;
            cards[name] = new Sprite
            {
                Name = name,
                Texture = new Texture(
                    CardWidth,
                    CardHeight,
                    pixels => ArtCatalogue.Store.PackedBitmap($"card-{name}{rarity}", draw).CopyTo(pixels)
                )
                {
                    Name = name,
                },
                OwnsTexture = true,
                Rect = new Rect(0, 0, CardWidth, CardHeight),
            };
        }
    }

    /// <summary>Frames show the rarity that the roster gives a hero or spell.</summary>
    private static Dictionary<string, Art.Rarity> CardRarities() =>
        Roster
            .Heroes.Select(static row => (Id: row.Id.ToString(), row.Rarity))
            .Concat(Roster.Spells.Select(static row => (Id: row.Id.ToString(), row.Rarity)))
            .DistinctBy(static row => row.Id)
            .ToDictionary(static row => row.Id, static row => Enum.Parse<Art.Rarity>(row.Rarity.ToString()));

    private static Atlas MakeProjectiles()
    {
        var catalogue = NewCharacterAssets.Instance;
        var names = ProjectileNames(catalogue?.AllCharacterAssets ?? [], catalogue?.AllSpellAssets ?? []);
        var sprites = names.Select(static name => ArtCatalogue.ToSprite(DrawProjectile(name), name));
        return new Atlas("ProjectileAtlas", new Texture(1, 1), sprites);
    }

    /// <summary>All shapes of projectiles and those that definitions name.</summary>
    private static IEnumerable<string> ProjectileNames(IEnumerable<CharacterAsset> characters, IEnumerable<NewSpellAsset> spells)
    {
        var authored = characters
            .Select(static asset => asset.Def.Projectiles)
            .Concat(spells.Select(static asset => asset.Def.Projectiles));
        var named = authored.SelectMany(static projectiles => projectiles ?? []).Select(static projectile => projectile.SpriteName);
        return SpriteArt.ProjectileNames.Append(new ProjectileDef().SpriteName).Concat(named).Distinct();
    }

    private static Bitmap DrawProjectile(string name) =>
        EngineHost.Device.IsVisible ? ArtCatalogue.Store.Bitmap("projectile-" + name, () => SpriteArt.Projectile(name)) : Bitmap.Empty;
}
