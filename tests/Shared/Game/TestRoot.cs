using System.Reflection;
using Brightoak;
using Brightoak.UI;

/// <summary>A real <see cref="Init"/> for tests below the client: it neither logs in nor loads the Start scene, and the client's screens do nothing.</summary>
public static class TestRoot
{
    public class NoClient : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) =>
            targetMethod!.Name switch
            {
                nameof(IClientInterface.GetGameService) => GameService.GetGameService(),
                nameof(IClientInterface.GetGuestGameService) => new GuestGameService((string)args![0]!, (string)args[1]!),
                nameof(IClientInterface.CreateAnalytics) => new Analytics(),
                nameof(IClientInterface.CreateVantor) => new VantorIntegration(),
                nameof(IClientInterface.GetUnixTime) => MathTools.GetUnixTime(),
                _ => targetMethod.ReturnType == typeof(bool) ? false : null,
            };
    }

    /// <summary>Loads the Init scene beside what is there. Restarts, fatal errors and message boxes work.</summary>
    public static Init Make()
    {
        Init.ClientInterface ??= NewClientInterface();
        if (!Catalogue.Has(UiTemplates.ModalAddress(nameof(MessageBoxSmallModal))))
            UiFeature.Register();
        Scenes.Register(Globals.INIT_SCENE_PATH, static () => InitScene.Build(false));
        Scenes.Load(Globals.INIT_SCENE_PATH, Scenes.All is [{ Roots.Count: 0 }]).FinishNow();
        return Init.Instance;
    }

    public static IClientInterface NewClientInterface() => DispatchProxy.Create<IClientInterface, NoClient>();
}
