/*
 * Tests how NewCharacterAssets and CharacterAsset turn names and type ids into definitions, cards,
 * sprite sets and atlas names. Tests of definitions and cards build their own catalogue and call
 * Init, while the sprite tests let TestCatalogue register one and reach it through
 * NewCharacterAssets.Instance. Loading takes frames: a request hands its result to a callback, so
 * Frames has to run before the result is checked. StartPreloadCharacterSprites opens a round, and
 * ReleaseUnusedCharacterSprites at its end drops the sets that nobody asked for in it.
 */
using CharacterAssets;
using Proto;

public class CharacterCatalogueTests : GameTest
{
    [Fact]
    public void NamesOfTypesCountInAnyCase()
    {
        foreach (var name in (string[])["Goblin", "goblin", "GOBLIN"])
            Assert.Equal(CharacterTypeId.Goblin, NewCharacterAssets.CharacterTypeIdConverter(name));
        // A name that matches no type gives GenericForTest instead of an exception.
        Assert.Equal(CharacterTypeId.GenericForTest, NewCharacterAssets.CharacterTypeIdConverter("nobody"));
        Assert.Equal("hro:big_guy_pwr_desc", new CharacterAsset(CharacterTypeId.BigGuy).LocalizedUltimatePowerDescription.Entry);
    }

    [Fact]
    public void GenericCharactersAreFoundBySubtype()
    {
        ExpectError("Character def not found");
        // The part of the id behind the underscore is the subtype, so this definition is found by
        // GenericForTest with "dummy". Its projectiles are addressed by the full id, a dot and
        // their index, as in "GenericForTest_dummy.0".
        var dummy = new CharacterDef { CharTypeId = "GenericForTest_dummy", Projectiles = [new ProjectileDef()] };
        var catalogue = new NewCharacterAssets([new CharacterAsset(CharacterTypeId.GenericForTest) { Def = dummy }], [], new PassivesDef());
        catalogue.Init();

        Assert.Same(dummy, catalogue.GetCharacterDef(CharacterTypeId.GenericForTest, "dummy"));
        Assert.Same(dummy.Projectiles[0], catalogue.GetProjectileDef("GenericForTest_dummy.0"));
        // An unknown subtype throws and also logs the error that was announced at the top.
        Assert.Throws<KeyNotFoundException>(() => catalogue.GetCharacterDef(CharacterTypeId.GenericForTest, "other"));
    }

    [Fact]
    public void CardsFallBackToPlainOnes()
    {
        Sprite Card(string name) => Sprite.Of(new Texture(1, 1) { Name = name });
        TestCatalogue.RegisterIcons();
        // Goblin has no "_rarity" card and Troll has no card at all, so these names cover each
        // step of the fallback.
        string[] cards = ["goblin", "otho", "otho_rarity", "missing_hero", "missing"];
        Catalogue.Add("Cards", () => new Atlas("Cards", new Texture(1, 1), cards.Select(Card)));
        Catalogue.Add("ProjectileAtlas", () => new Atlas("ProjectileAtlas", new Texture(1, 1), [Card("stone")]));
        CharacterAsset[] characters = [new(CharacterTypeId.Goblin), new(CharacterTypeId.Otho), new(CharacterTypeId.Troll)];
        var catalogue = new NewCharacterAssets(characters, [], new PassivesDef());
        catalogue.Init();
        // Init only begins to load the atlases; the cards can be asked for once the frames below
        // have passed.
        Assert.False(catalogue.HasInitCompleted());
        Frames(5);

        Assert.True(catalogue.HasInitCompleted());
        // The rarity card is asked for here, but Goblin falls back to its plain card, while Otho
        // below has one of its own.
        Assert.Equal("goblin(Clone)", catalogue.GetCharacterPortrait(CharacterTypeId.Goblin, true)!.Name);
        Assert.Equal("otho_rarity(Clone)", catalogue.GetCharacterPortrait(CharacterTypeId.Otho, true)!.Name);
        // A missing portrait becomes "missing_hero", and a missing ability card becomes "missing".
        Assert.Equal("missing_hero(Clone)", catalogue.GetCharacterPortrait(CharacterTypeId.Troll, false)!.Name);
        Assert.Equal("missing(Clone)", catalogue.GetSpecialAbilityCard(CharacterTypeId.Goblin)!.Name);
        Assert.NotNull(catalogue.GetProjectileSprite("stone"));
    }

    [Fact]
    public void SpritesThatTheNextLevelNeedsStayAndOthersGo()
    {
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 1));
        var catalogue = NewCharacterAssets.Instance!;
        CharacterSprites? usual = null,
            ice = null;
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Goblin", got => usual = got);
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "GoblinIce", got => ice = got);
        Frames(3);
        CharacterSprites? cached = null;
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Goblin", got => cached = got);
        // No frame lies between request and check, so a set that is already loaded must reach its
        // callback within the call.
        Assert.Same(usual, cached);

        // A level that is cancelled while it loads must not keep its images forever.
        catalogue.StartPreloadCharacterSprites();
        catalogue.StartPreloadCharacterSprites();
        // Asking again inside the new round is what marks the usual set as needed. The ice set is
        // not asked for, so the release destroys it.
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Goblin", got => cached = got);
        Frames(3);
        catalogue.ReleaseUnusedCharacterSprites();
        Frames(2);
        Assert.Equal((true, false), (Exists(usual), Exists(ice)));
    }

    [Fact]
    public void SpritesThatComeAfterTheirLevelDoNotServeTheNext()
    {
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 1));
        var catalogue = NewCharacterAssets.Instance!;
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Goblin", _ => { });
        // The round begins while the first request is still under way, so its sprites arrive in a
        // round that did not ask for them.
        catalogue.StartPreloadCharacterSprites();
        Frames(3);

        CharacterSprites? sprites = null;
        // This request belongs to the new round, and the set it delivers must survive the release,
        // whatever becomes of the late one.
        catalogue.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Goblin", got => sprites = got);
        Frames(3);
        catalogue.ReleaseUnusedCharacterSprites();
        Frames(2);
        Assert.True(Exists(sprites));
    }

    [Fact]
    public void NobodyWaitsForSpritesThatCannotBeHad()
    {
        ExpectError("High/Lost");
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 1));
        CharacterSprites? got = null;
        NewCharacterAssets.Instance!.GetCharacterSpritesByAddress(CharacterTypeId.Goblin, "Lost", sprites => got = sprites);
        Frames(3);
        // Nothing is registered for "Lost", yet the callback must still receive a usable set, in
        // which even a pose it was never given has one direction. Otherwise whoever waits for the
        // callback would wait for ever.
        Assert.Single(got!.GetPoseSprites("Walk").Directions);
    }

    [Fact]
    public void SkinsThatOnlyRecolourBringNoSprites()
    {
        var asset = new CharacterAsset(CharacterTypeId.Otho) { atlasName = "Otho" };
        var ramp = new Texture(1, 1);
        asset.AlternativeSkins =
        [
            new AlternativeCharacterSkin
            {
                Id = "gold",
                AtlasName = "Otho",
                ColorRemapTexture = ramp,
            },
            new AlternativeCharacterSkin { Id = "plain" },
            new AlternativeCharacterSkin
            {
                Id = "ice",
                AtlasName = "OthoFrozen",
                ColorRemapTexture = ramp,
            },
        ];
        // "gold" shares the atlas of the character and "plain" names none, so only "ice" adds an
        // atlas to load.
        Assert.Equal(["Otho", "OthoFrozen"], asset.AtlasNames());
        // A skin without an atlas name falls back to the atlas of the character itself.
        Assert.Equal(("Otho", "OthoFrozen"), (asset.GetAtlasName("plain"), asset.GetAtlasName("ice")));
    }
}
