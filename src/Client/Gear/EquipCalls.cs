/*
 * Sends inventory changes to the server and updates the client's inventory from the reply. Equip
 * builds the request for gear targets and hands it to Change, which works for other calls too,
 * given a reader for their reply. Accepted and refused replies both end in Handle, which tells
 * them apart by the error.
 */
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Proto.Player;
using Session;

namespace Brightoak.UI;

/// <summary>The calls that change who wears what. A refusal means that client and server disagree about the inventory, which is fatal.</summary>
internal static class EquipCalls
{
    public static void Equip(
        this Component screen,
        IEnumerable<MultiEquipGearUidRequest.Types.EquipTarget> targets,
        string reason,
        Action? succeeded = null
    )
    {
        GearDisplay.PlaySound("equip");
        var call = Init.Instance.Player.SessionClient.MultiEquipGearUid(new MultiEquipGearUidRequest { GearEquipTargets = { targets } });
        // A reply without an error object becomes GenericError here, because Handle takes a null
        // error as success.
        screen.Change(
            call,
            reply => (reply.Error ?? new ResponseError { Error = Proto.Error.GenericError }, reply.NewInventory),
            reason,
            succeeded
        );
    }

    public static void Change<TRequest, TResponse>(
        this Component screen,
        ApiCall<TRequest, TResponse> call,
        Func<TResponse, (ResponseError? Error, Inventory? NewInventory)> read,
        string reason,
        Action? succeeded = null
    )
        where TRequest : IMessage
        where TResponse : class, IMessage, new()
    {
        screen.Send(call, apply: reply => Handle(reply), refused: reply => Handle(reply));

        bool Handle(TResponse reply)
        {
            var (error, inventory) = read(reply);
            if (error is { Error: not Proto.Error.Ok })
            {
                ErrorBroker.FatalServerError(error, call);
                return true;
            }

            // Updated even when the screen has gone; only the callback needs it to exist still.
            // After an error neither step happens.
            Init.Instance.Player.UpdateInventoryByServer(inventory, reason);
            if (Exists(screen))
                succeeded?.Invoke();
            return true;
        }
    }
}
