namespace Brightoak.Server;

/// <summary>What lists show of a clan's member.</summary>
internal sealed record Member(
    string Id,
    string Name,
    bool IsCpu,
    ClanMemberRole Role,
    int Trophies,
    long LastLogin,
    PlayerIconId Icon,
    PlayerIconFrameId Frame
);
