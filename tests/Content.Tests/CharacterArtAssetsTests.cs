/*
 * Compares the drawn sprites with the character definitions and the metadata. The constructor
 * loads the catalogue with its sprites, and the tests then run frames, because sprites and cards
 * arrive only after some time. Each then walks the catalogue and looks for poses, cards or
 * projectiles that are missing or don't match.
 */
using Brightoak.Art;
using Brightoak.Content;
using CharacterAssets;
using Proto;

public class CharacterArtAssetsTests : GameTest
{
    public CharacterArtAssetsTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init();
    }

    /// <summary>Servers have the metadata alone, and clients draw by it: both must know every pose that a definition names.</summary>
    [Fact]
    public void Every_pose_has_sprites_and_metadata_that_agree()
    {
        var catalogue = NewCharacterAssets.Instance!;
        foreach (var asset in catalogue.AllCharacterAssets)
        {
            CharacterSprites sprites = null!;
            // The sprites come through a callback, so the variable stays null until it is called;
            // the two frames below give it time.
            catalogue.GetCharacterSpritesByAddress(asset.typeId, asset.atlasName, got => sprites = got);
            Frames(2);
            var meta = catalogue.GetCharacterSpritesMeta(asset.typeId);
            foreach (var id in asset.Def.AnimationTable!.Keys)
            {
                // A negative index means that the pose is unknown. This is checked first, so that
                // the message names the character and pose before anything is read from them.
                Assert.True(sprites.GetPoseSpritesIndex(id) >= 0 && meta.GetPoseMetaIndex(id) >= 0, $"{asset.typeId} has no {id}");
                var pose = sprites.GetPoseSprites(id);
                Assert.Equal(5, meta.GetPoseMeta(id).AttachmentPoints.Length);
                // A pose has eight directions, and the metadata's frame count for the first must
                // equal the number of sprites drawn for it.
                Assert.Equal((8, meta.GetPoseMeta(id).FrameCount[0]), (pose.Directions.Length, pose.Directions[0].Sprites.Length));
            }
        }
    }

    [Theory]
    [InlineData("SideEffectIcons/icon_daze.png", true)]
    [InlineData("Low/OthoFrozen/Otho_sprites.asset", true)]
    [InlineData("Low/Otho/Nobody_sprites.asset", false)]
    [InlineData("goblin", false)]
    [InlineData("../secret", false)]
    public void Addresses_lead_to_drawings_or_nowhere(string address, bool exists) => Assert.Equal(exists, Catalogue.Has(address));

    [Fact]
    public void Cards_and_projectiles_are_there_for_all_ids()
    {
        // Lets the catalogue finish loading; the portraits below are read only once it reports
        // completion.
        Frames(5);
        var catalogue = NewCharacterAssets.Instance!;
        Assert.True(catalogue.HasInitCompleted());
        foreach (var asset in catalogue.AllCharacterAssets)
        {
            // Card names are built from the lower-case type name: Goblin must yield
            // "goblin_rarity(Clone)".
            var name = asset.typeId.ToString().ToLowerInvariant();
            Assert.Equal(name + "_rarity(Clone)", asset.portrait!.Name);
            Assert.Equal(name + "_special_attack(Clone)", asset.SpecialAbilityCard!.Name);
            Assert.All(asset.Def.Projectiles ?? [], projectile => Assert.NotNull(catalogue.GetProjectileSprite(projectile.SpriteName)));
        }
        var card = catalogue.GetHeroSkinCardSprite(HeroSkinId.ArmoredOtho)!;
        // Reading the pixels proves that the card is really drawn at full size, with one entry for
        // each pixel.
        Assert.Equal(SpriteArt.CardWidth * SpriteArt.CardHeight, card.Texture.ReadPixels().Length);
    }
}
