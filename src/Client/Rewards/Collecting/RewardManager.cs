using Proto;

namespace Brightoak.UI;

/// <summary>Turns a collected prize into game actions: the server call, chests, the reveal or flying currencies, and a closing notice.</summary>
public class RewardManager : Component
{
    private static RewardManager? _instance;

    private readonly List<GameActionOpenChestAsync> _openChestActions = [];
    private TopBar? _topBar;

    static RewardManager() => EngineHost.OnReset(static () => _instance = null);

    /// <summary>Exists only with the main menu.</summary>
    public static RewardManager Instance => (Exists(_instance) ? _instance : _instance = FindFirst<RewardManager>())!;

    /// <summary>Whether the prize can be shown without the reveal modal.</summary>
    public static bool HaveOnlyNonChestReward(Prize prize) =>
        prize
            is {
                HeroCards.Count: 0,
                SpellCards.Count: 0,
                GearPieces.Count: 0,
                EventCurrency.Count: 0,
                ElementalTokens.Count: 0,
                GearMaterials: null or { Common: <= 0, Rare: <= 0, Epic: <= 0 },
                PlayerIcons.Count: 0,
                PlayerIconFrames.Count: 0,
                Keys: < 1
            };

    /// <param name="consumeAction">
    /// The wait for the call that consumes the reward, not yet queued. Its success callback updates the player model and then calls
    /// <see cref="TopUpChestRewards"/>. If the call fails, the prize is withdrawn.
    /// </param>
    public void ApplyReward(Prize prize, IApplyRewardHandler sender, GameActionBase? consumeAction)
    {
        _openChestActions.Clear();
        foreach (var chest in prize.ChestPrizes)
            _openChestActions.Add(new GameActionOpenChestAsync(chest, _openChestActions.Count == 0 ? OpenChestModal.Open(chest) : null));

        // Plain currencies are credited at once, without waiting for the server.
        var onlyCurrencies = HaveOnlyNonChestReward(prize);
        var creditsFirst = onlyCurrencies && _openChestActions.Count == 0;
        GameActionBase show = onlyCurrencies
            ? new GameActionNonChestReward(prize, sender, _topBar, !creditsFirst)
            : new GameActionOpenChest(prize);
        List<GameActionBase> steps = [.. _openChestActions, show];
        if (consumeAction is GameActionWaitForCall call)
            call.Failed += () => Withdraw(steps, consumeAction);
        if (consumeAction is not null)
            steps.Insert(creditsFirst ? 1 : 0, consumeAction);

        Run([.. steps, new GameActionRewardApplyFinished(sender)]);
    }

    /// <summary>Gives the chests of the latest <see cref="ApplyReward"/> their contents, in order.</summary>
    public void TopUpChestRewards(IEnumerable<ChestReward> chestsRewards)
    {
        foreach (var (action, reward) in _openChestActions.Zip(chestsRewards))
            action.TopUpChestRewards(reward);
    }

    /// <summary>Shows what the server has already granted. The sender gets no closing notice.</summary>
    public void ApplyPrizeAndChestReward(
        Prize prize,
        IEnumerable<ChestReward>? chestsRewards,
        IApplyRewardHandler sender,
        bool forceChestSequence
    )
    {
        GameActionBase show =
            forceChestSequence || !HaveOnlyNonChestReward(prize)
                ? new GameActionOpenChest(prize)
                : new GameActionNonChestReward(prize, sender, _topBar, true);
        Run([.. (chestsRewards ?? []).Select(static reward => new GameActionOpenChest(reward)), show]);
    }

    protected override void OnStart() => _topBar = MainMenuScene.Instance?.TopBar;

    private static void Run(List<GameActionBase> steps)
    {
        foreach (var step in steps)
            Init.Instance.GameActions.Queue(step);
        Init.Instance.GameActions.Start(false);
    }

    private static void Withdraw(List<GameActionBase> steps, GameActionBase consumeAction)
    {
        foreach (var step in steps.Where(step => step != consumeAction))
        {
            Init.Instance.GameActions.Remove(step);
            (step as GameActionOpenChestAsync)?.CloseModal();
            (step as GameActionNonChestReward)?.TakeCreditBack();
        }
    }
}
