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

    /// <summary>Draws the cards of the given characters and spells into the cache.</summary>
    public static void PrepareCards(string[] ids)
    {
        var names = ids.SelectMany(static id => new[] { id, id + "_rarity", id + "_special_attack" })
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var card in MakeCards().Sprites.Where(card => names.Contains(card.Name)))
            card.Texture.ReadPixels();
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

    /// <summary>All shapes of projectiles and those that definitions name.</summary>
    private static Atlas MakeProjectiles()
    {
        var catalogue = NewCharacterAssets.Instance;
        var authored = (catalogue?.AllCharacterAssets ?? [])
            .Select(static asset => asset.Def.Projectiles)
            .Concat((catalogue?.AllSpellAssets ?? []).Select(static asset => asset.Def.Projectiles));
        var named = authored.SelectMany(static projectiles => projectiles ?? []).Select(static projectile => projectile.SpriteName);
        var names = SpriteArt.ProjectileNames.Append(new ProjectileDef().SpriteName).Concat(named).Distinct();
        var sprites = names.Select(static name => ArtCatalogue.ToSprite(DrawProjectile(name), name));
        return new Atlas("ProjectileAtlas", new Texture(1, 1), sprites);
    }

    private static Bitmap DrawProjectile(string name) =>
        EngineHost.Device.IsVisible ? ArtCatalogue.Store.Bitmap("projectile-" + name, () => SpriteArt.Projectile(name)) : Bitmap.Empty;
}
