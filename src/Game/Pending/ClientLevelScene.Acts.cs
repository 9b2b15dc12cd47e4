using CharacterAssets;
using Effects;
using Network;

// TODO: what spells ask of the client's battle scene.
public abstract partial class ClientLevelScene
{
    public VfxPlayArgs? CreateVfxPlayArgs(ClientId initiatingClient) => null;

    public void AddPredictedSpellUsage(NewSpellAsset spell) { }
}
