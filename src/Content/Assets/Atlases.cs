using Brightoak.Content.Art;
using CharacterAssets;
using Proto;

namespace Brightoak.Content;

/// <summary>The atlases that the game cuts its cards and projectiles from. Their pictures are drawn when they are first shown.</summary>
internal static class Atlases
{
    public static Func<Atlas>? Find(string address) => address switch
    {
        "Cards" => MakeCards,
        "ProjectileAtlas" => MakeProjectiles,
        _ => null,
    };

    private static Atlas MakeCards()
    {
        // Names that differ in nothing but their capitals, or stand for a character and a spell, share a card.
        var cards = new Dictionary<string, Sprite>();
        foreach (var id in Enum.GetNames<CharacterTypeId>())
        {
            Add(id, () => Pictures.Character(id));
            Add(id + "_rarity", () => Pictures.Character(id, true));
            Add(id + "_special_attack", () => Pictures.Spell(id + "SpecialAttack"));
        }
        foreach (var id in Enum.GetNames<SpellTypeId>())
        {
            Add(id, () => Pictures.Spell(id));
            Add(id + "_rarity", () => Pictures.Spell(id, true));
        }
        foreach (var id in Enum.GetNames<HeroSkinId>()) Add("skin_" + id, () => Pictures.Character(id, true));
        foreach (var name in (ReadOnlySpan<string>)["missing_hero", "missing_spell", "missing"]) Add(name, () => Pictures.PlateCard(name));
        return new Atlas("Cards", new Texture(1, 1), cards.Values);

        void Add(string id, Func<Picture> draw)
        {
            var name = id.ToLowerInvariant();
            if (cards.ContainsKey(name)) return;
            var texture = new Texture(Pictures.CardWidth, Pictures.CardHeight, () => ArtCatalogue.Store.Picture("card-" + name, draw).Pixels) { Name = name };
            cards[name] = new Sprite { Name = name, Texture = texture, OwnsTexture = true, Rect = new Rect(0, 0, texture.Width, texture.Height) };
        }
    }

    /// <summary>All shapes of projectiles and those that definitions name.</summary>
    private static Atlas MakeProjectiles()
    {
        var named = NewCharacterAssets.Instance is not { } catalogue ? [] : catalogue.AllCharacterAssets.SelectMany(static c => c.Def.Projectiles ?? [])
            .Concat(catalogue.AllSpellAssets.SelectMany(static s => s.Def.Projectiles ?? [])).Select(static p => p.SpriteName);
        var names = Pictures.ProjectileNames.Append(new ProjectileDef().SpriteName).Concat(named).Distinct();
        return new Atlas("ProjectileAtlas", new Texture(1, 1), names.Select(static name => ArtCatalogue.ToSprite(
            EngineHost.Device.IsVisible ? ArtCatalogue.Store.Picture("projectile-" + name, () => Pictures.Projectile(name)) : Picture.Empty, name)));
    }
}
