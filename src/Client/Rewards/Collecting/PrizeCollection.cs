using Google.Protobuf;
using Proto;

namespace Brightoak.UI;

/// <summary>How a widget collects a prize from the server.</summary>
internal static class PrizeCollection
{
    /// <summary>Presents a prize while the call that collects it runs. If the server refuses, that is reported and the prize withdrawn.</summary>
    /// <param name="failed">Takes back what the caller has marked ahead of the reply.</param>
    public static void CollectPrize<TRequest, TResponse>(
        this IApplyRewardHandler handler,
        Prize prize,
        Session.ApiCall<TRequest, TResponse> call,
        Action<TResponse> apply,
        Action? failed = null
    )
        where TRequest : IMessage
        where TResponse : class, IMessage, new()
    {
        var wait = GameActionWaitForServer.New(
            call,
            (_, action) =>
            {
                if (!action.HoldForError(call))
                    apply(call.Response);
            }
        );
        wait.Failed += failed;
        RewardManager.Instance.ApplyReward(prize, handler, wait);
    }
}
