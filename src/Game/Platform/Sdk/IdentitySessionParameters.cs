/*
 * Holds the settings for an identity session as plain strings that default to empty, with a
 * constructor that copies them.
 */
namespace Vantor;

public sealed class IdentitySessionParameters()
{
    /// <summary>
    /// Copies property by property, so a newly added property has to be added here too or copies
    /// lose it. Strings are immutable, so later assignments to one object do not affect the other.
    /// </summary>
    public IdentitySessionParameters(IdentitySessionParameters other)
        : this()
    {
        ServerUrl = other.ServerUrl;
        ClientId = other.ClientId;
        ClientVersion = other.ClientVersion;
        ClientSecret = other.ClientSecret;
        Locale = other.Locale;
        DistributionChannel = other.DistributionChannel;
        Definition = other.Definition;
        BuildId = other.BuildId;
    }

    public string ServerUrl { get; set; } = "";
    public string ClientId { get; set; } = "";
    public string ClientVersion { get; set; } = "";
    public string ClientSecret { get; set; } = "";

    /// <summary>Empty for the device's language.</summary>
    public string Locale { get; set; } = "";
    public string DistributionChannel { get; set; } = "";
    public string Definition { get; set; } = "";
    public string BuildId { get; set; } = "";
}
