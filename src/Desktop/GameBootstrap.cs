using System.Reflection;
using Brightoak.Content;

namespace Brightoak.Desktop;

/// <summary>Registers the whole game with the engine, for the program, the tests and the benchmarks alike.</summary>
public static class GameBootstrap
{
    private static readonly Lazy<Action[]> s_features = new(FindFeatures);

    /// <summary>Call it once, on any thread, before the first frame. Loads no scene.</summary>
    public static void Register()
    {
        if (!Log.Initialized)
            Log.InitLogger();
        // Looking through all types takes a while, so it goes on beside the content.
        Task.Run(static () => s_features.Value);
        GameContent.Register();
        foreach (var register in s_features.Value)
            register();
    }

    private static Action[] FindFeatures()
    {
        Assembly[] assemblies =
        [
            typeof(Init).Assembly,
            typeof(GameContent).Assembly,
            typeof(CharacterViewerScene).Assembly,
            typeof(GameBootstrap).Assembly,
        ];
        return
        [
            .. assemblies
                .SelectMany(static assembly =>
                    assembly
                        .GetTypes()
                        .Where(static type => type.IsDefined(typeof(FeatureAttribute)))
                        .OrderBy(static type => type.FullName, StringComparer.Ordinal)
                )
                .Select(static type =>
                    type.GetMethod("Register", Type.EmptyTypes)?.CreateDelegate<Action>()
                    ?? throw new InvalidOperationException($"The feature {type} has no public static Register().")
                ),
        ];
    }
}
