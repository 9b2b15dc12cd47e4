namespace Brightoak.Server;

/// <summary>A login request with what had to be worked out before its transaction.</summary>
/// <param name="Address">The key under which <see cref="Limits"/> counts the sender.</param>
/// <param name="PasswordHash">With the salt of the hash that was stored then, or with a new one. Null without a password.</param>
internal sealed record LoginAttempt(LoginRequest Request, string Address, byte[]? PasswordHash);
