namespace Vantor;

public sealed class AccessToken(string token, long expiresAt)
{
    /// <summary>Unix seconds; 0 for a token that does not expire.</summary>
    public long ExpiresAt => expiresAt;

    public string GetToken() => token;
}
