/// <summary>What the simulation needs of a client's battle scene, whether it shows the battle or not.</summary>
public interface IClientLevelScene : ILevelScene
{
    /// <summary>Null until the player's object has arrived. An observer follows the first player.</summary>
    PlayerGo? LocalPlayer { get; }
    ClientId LocalPlayerClientId { get; }
    bool IsObserver { get; }

    ILevelLoader TakeOwnershipOfLevelLoader();

    /// <summary>From now on positions and angles from the server are read upside down.</summary>
    void MirrorWorld(int mirrorHeight);

    void DisconnectFromServer();
}
