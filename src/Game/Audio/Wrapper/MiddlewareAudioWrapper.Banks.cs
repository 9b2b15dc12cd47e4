// The banks of the sound project.
public sealed partial class MiddlewareAudioWrapper
{
    public bool IsBankLoaded(string bankName) => FindAddressBank(bankName) is { State: BankState.Loaded };

    public void LoadBank(string bankName)
    {
        if (isInitiated && FindAddressBank(bankName) is { State: not BankState.Loaded } bank)
            Audio.Load(bank);
    }

    public void UnLoadBank(string bankName)
    {
        if (isInitiated && FindAddressBank(bankName) is { } bank)
            Audio.Unload(bank);
    }

    public void ClearBanks()
    {
        middlewareResult = Audio.ClearBanks();
        if (middlewareResult == AudioResult.Success)
            Audio.Monitor("All banks are now unloaded from memory...");
    }

    private SoundBank? FindAddressBank(string bankName) => m_includedSoundBanksByName.GetValueOrDefault(bankName);
}
