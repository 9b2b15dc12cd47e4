using Brightoak.Art;
using Brightoak.Content.Maps;

namespace Brightoak.Content;

/// <summary>Registers all authored and generated content with the engine.</summary>
public static class GameContent
{
    private static readonly (string Name, string SpriteName)[] s_inline =
    [
        ("gold", "icon_coin"),
        ("energy", "icon_bolt"),
        ("gems", "icon_gem"),
        ("shop", "icon_gem"),
        ("event_coin", "icon_token"),
    ];

    private static readonly Lazy<byte[]> s_titleFont = new(TitleFont.Build);

    /// <summary>
    /// Starts the slow first uses on worker threads, while the window opens: unpacking the caches, building the title font, and
    /// generating the JSON readers of the definitions. Errors are left for the real use to report.
    /// </summary>
    public static void WarmUp()
    {
        Task.Run(static () =>
        {
            PreparedFile.Unpack();
            PreparedFile.UnpackCharacters();
        });
        Task.Run(static () => s_titleFont.Value);
        Task.Run(DefinitionFiles.ReadCatalogue);
        Task.Run(SoundCatalogue.ReadProject);
        Task.Run(DefinitionFiles.ReadGear);
    }

    public static void Register()
    {
        TextTables.Register();
        DefinitionFiles.RegisterWorld();
        ArtCatalogue.Register();
        LevelEffects.Register();
        SoundCatalogue.Register();
        EffectTemplates.Register();
        FloatingTexts.Register();
        Font.Title.SetFile(s_titleFont);
        BarSprites.Register();
        ColorRows.Register();
        Templates.Add(HealthBar.Template, HealthBarTemplate.Build);
        SpriteSet.Default = InlineSprites();
    }

    /// <summary>The sprites that texts refer to by name or number; number 1 is the energy sign.</summary>
    private static SpriteSet InlineSprites()
    {
        var set = new SpriteSet { Name = "inline" };
        foreach (var (name, spriteName) in s_inline)
        {
            var inline = new InlineSprite(name);
            set.Sprites.Add(inline);
            Assets.Load<Sprite>("Art/" + spriteName).Completed += load => inline.Sprite = load.Result;
        }
        return set;
    }
}
