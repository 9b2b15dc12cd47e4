using System.Diagnostics.CodeAnalysis;

namespace Brightoak.Server;

/// <summary>A call that breaks a game rule. It drops the call's changes, and the client gets the error in an ordinary reply.</summary>
internal sealed class Refusal(Error error) : Exception(error.ToString())
{
    public Error Error => error;

    public static void Unless([DoesNotReturnIf(false)] bool allowed, Error error)
    {
        if (!allowed)
            throw new Refusal(error);
    }

    public static void If([DoesNotReturnIf(true)] bool forbidden, Error error) => Unless(!forbidden, error);

    /// <summary>The refusal for an id that is unknown or that the player doesn't own.</summary>
    public static Refusal Unknown() => new(Error.InvalidItem);
}
