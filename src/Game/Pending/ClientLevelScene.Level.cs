// TODO: what the level, the game mode and mini-cuts ask of the client's battle scene. The real scene implements IClientLevelScene.
public partial class ClientLevelScene
{
    public PlayerGo? LocalPlayer => null;
    public LevelGo? LevelGo => null;
    public bool IsObserver => false;
    public bool IsCurrentClientScene => true;
    public Vec2 CameraFocalPos => Vec2.Zero;
    public GameModeClientFlow? ClientFlow => null;
    /// <summary>
    /// Created on first access and kept in the property's backing field, so later reads return the
    /// same pool.
    /// </summary>
    public Effects.EffectPool Effects => field ??= new Effects.EffectPool(Transform);
    public LevelUi.LevelUiMaster? LevelUi => null;
    /// <summary>
    /// Also created on first use: it needs this scene as an argument, which a property initialiser
    /// cannot refer to.
    /// </summary>
    public LevelUiEvents UiEvents => field ??= new LevelUiEvents(this);
    /// <summary>
    /// Needs nothing from the scene, so an initialiser can create it along with the instance.
    /// </summary>
    public LevelSkeletonAnimations SkeletonAnimations { get; } = new();

    public string MatchId => "";

    public bool LateJoinSafetyTestFailed() => true;

    public Dictionary<string, object>? GenerateBattleEndAnalyticsEvent(string result) => null;

    public void PreparePooledAsset(string id) { }

    public void DisplayLevelTriggerTitle(LevelData.TriggerEffect effect) { }

    public void ClearAllTriggerEffects() { }

    public void CleanupAfterGameplayContinue() { }
}
