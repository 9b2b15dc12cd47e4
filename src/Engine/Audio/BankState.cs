namespace Brightoak.Engine;

public enum BankState
{
    Unloaded,
    Loading,
    Loaded,
}
