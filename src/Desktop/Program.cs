using Brightoak.Content;
using Brightoak.Desktop;
using Brightoak.Desktop.Effects;
using Brightoak.Desktop.Maps;
using Brightoak.Desktop.Sample;
using Brightoak.Engine.Desktop;

Options options;
try
{
    options = Options.Read(args);
}
catch (Exception fault) when (fault is ArgumentException or FormatException)
{
    Console.Error.WriteLine(fault.Message);
    return 2;
}
if (options.WantsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}

// Developers who look at one thing want it at once; players want nothing to pop up late.
if (args.Length == 0)
    Preparation.Run(Console.Out);

EngineLog.Output = Console.Out;
using var host = options.Picture is null ? DesktopHost.Open("Brightoak") : DesktopHost.OpenHidden(options.Size.x, options.Size.y);
GameBootstrap.Register();
SampleScene.Register();
DefinitionFiles.ReadCatalogue().Init();
CharacterViewerScene.Register();
CharacterPuppet.FirstCharacter = options.Character;
MapViewer.Register();
MapViewer.MapId = options.Map ?? "";
EffectGallery.Register();
EffectTemplates.MakePools();
var scene =
    options.ShowsEffects ? EffectGallery.Address
    : options.Map is not null ? MapViewer.Address
    : options.Character is not null ? CharacterViewerScene.Address
    : SampleScene.Address;
Scenes.Load(scene, true);
if (options.Picture is null)
{
    EngineHost.Run();
    return 0;
}

while (Clock.Time < options.After)
    EngineHost.Step();
var picture = Texture.FromScreen();
File.WriteAllBytes(options.Picture, options.Picture.EndsWith(".jpg") ? picture.EncodeJpeg() : picture.EncodePng());
return 0;
