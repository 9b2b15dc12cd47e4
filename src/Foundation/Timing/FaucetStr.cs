/// <summary>A faucet whose requesters are known by name.</summary>
public sealed class FaucetStr : Faucet<string>;
