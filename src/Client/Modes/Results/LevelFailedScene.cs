/*
 * Runs the screen after a defeat. Open keeps the battle's flow in static fields and loads the
 * scene; Build picks the advice from them, and OnStart decides whether a retry is offered and at
 * what price. OnRetry checks the energy and goes on to Retry, directly or after an ad, while
 * OnMenu leaves. Both exits share one flag, so the scene is popped only once.
 */
using Brightoak.UI;
using Proto;

/// <summary>Follows a lost battle: offers a retry, for energy or for a watched ad, and the way back to the menu.</summary>
public sealed class LevelFailedScene : ResultScene, ITemplate
{
    /// <summary>
    /// Tells a battle with a partner from a solo one; needed for the advice, and for the retry
    /// button when no config is known.
    /// </summary>
    private static bool _coop;
    private static GameModeClientFlow? _flow;

    private ScalingButton _retryButton = null!;
    private Label _retryButtonEnergyCostText = null!;
    private bool _sceneHasBeenPopped;

    /// <summary>
    /// Keeps a battle from one session out of the next, since static fields outlive the scene.
    /// </summary>
    static LevelFailedScene() =>
        Init.OnSessionEnd(static () =>
        {
            _coop = false;
            _flow = null;
        });

    public static LevelFailedScene? Instance => FindFirst<LevelFailedScene>();

    public static void Open(bool coop, GameModeClientFlow? flow)
    {
        // Both have to be set before loading, as Build already reads them for the advice.
        _coop = coop;
        _flow = flow;
        Init.Instance.LoadScene(Globals.LEVEL_FAILED_SCENE_PATH, false);
    }

    public void Build(UiRect root)
    {
        var buttons = BuildFrame(root, false, "app:defeat", Advice(), out _, out var emblem);
        emblem.Image("large_icon_skull").Stretch();
        _retryButton = buttons.Button(ButtonRole.Primary, LocalizationEntries.UI_RETRY, OnRetry, ButtonSize.Large);
        _retryButton.Face().Spacer(Theme.GapSmall);
        _retryButtonEnergyCostText = _retryButton.Face().Number().FontSize(44);
        buttons.Button(ButtonRole.Neutral, AppTexts.General("app:menu"), OnMenu);
    }

    public override void OnBackPressed() => OnMenu();

    public void OnRetry()
    {
        Log.Ad.Log($"LevelFailedScene, ad placement: {_flow?.FreePlayAdPlacementId}");
        if (_sceneHasBeenPopped)
            return;
        // A missing flow or config also goes to Retry, which then leads to the menu. Only a known
        // battle that the player can't afford gets past this check.
        if (_flow is not { GameplayConfig: { } config } flow || config.CanAffordLevel())
        {
            Retry();
            return;
        }
        // OnRetry is handed over as the callback and so checks the energy anew. A watched ad calls
        // Retry directly and skips that check.
        OutOfEnergyModal
            .Open(OnRetry, false, null)
            ?.EnableAd(
                flow.FreePlayAdPlacementId,
                reward =>
                {
                    // Has to be on the flow before Retry, which passes the flow on to the retry.
                    flow.FreePlayAdRewardRequest = reward;
                    Retry();
                }
            );
    }

    public void OnMenu()
    {
        if (_sceneHasBeenPopped)
            return;
        _sceneHasBeenPopped = true;
        Init.Instance.PopSceneStackAndLoad();
        // Resets the audio state now. The base class calls it again when the scene is destroyed,
        // where its own flag makes it do nothing.
        OnClose();
    }

    protected override void OnStart()
    {
        base.OnStart();
        var config = _flow?.GameplayConfig;
        // The config decides if there is one; without it, only a solo battle keeps the button. The
        // price is written only from 1 up, so a free retry shows no number.
        if (!(config?.CanBeRetriedFromFailedScene() ?? !_coop))
            _retryButton.Object.SetActive(false);
        else if (config?.GetEnergyLevelCost() is >= 1 and var cost)
            _retryButtonEnergyCostText.Text = $"{cost}<sprite=1>";
    }

    /// <summary>
    /// The first match wins, so the order is the ranking: an endless run that reached 3 maps is
    /// told so even if the partner gave up. Without a campaign the first two cases can't match, but
    /// the healer and difficulty checks still apply.
    /// </summary>
    private static LocalizationGlobals.LocalizedKey Advice() =>
        _flow?.Campaign switch
        {
            { MapsReached: > 0 and var maps } => AppTexts.General("app:defeat_endless").CopyWithArguments(maps),
            // Whoever was left alone wonders why the battle is over.
            { WasGivenUp: true } when _coop => AppTexts.General("modes:partner_rule"),
            _ when CouldBringHealer() => AppTexts.General("app:defeat_no_healer"),
            // Without their skills, the squads that win most battles there lose half of them.
            _ when _flow?.GameplayConfig?.DifficultyOfLevel > MetaGameTools.DifficultyNormal => AppTexts.General("app:defeat_harder"),
            _ => AppTexts.General("app:defeat_body"),
        };

    /// <summary>Whether the player owns a healer, but chose a squad without one.</summary>
    private static bool CouldBringHealer() =>
        _flow?.GameplayConfig is { } config
        && Init.Instance.GameModeList.GetDescriptor(config.Mode)?.GetLevelLoadout(Player.GameProgress, config) is { } loadout
        && !loadout.Heroes.Any(IsHealer)
        && Player.Inventory.Heroes.Any(static hero => IsHealer(hero.Id));

    /// <summary>
    /// An id without a hero definition counts as no healer.
    /// </summary>
    private static bool IsHealer(CharacterTypeId id) => World.GetHeroDef(id)?.RoleType == HeroRoleType.RoleHealer;

    private void Retry()
    {
        // Comes before the flag is set, because OnMenu would do nothing once it is.
        if (_flow?.GameplayConfig is null)
        {
            // There is no battle to repeat; popping the scene alone would leave the player here with dead buttons.
            OnMenu();
            return;
        }
        if (_sceneHasBeenPopped)
            return;
        _sceneHasBeenPopped = true;
        OnClose();
        // Only pops, where OnMenu also loads the scene below, since the retry flow on the next
        // line takes the player into the battle.
        Init.Instance.PopSceneStack();
        Init.Instance.GameModeList.TriggerRetryFlow(_flow);
    }
}
