namespace Brightoak.Server;

/// <summary>Hashes passwords, which takes a tenth of a second each on purpose. So it happens outside transactions, and few at a time.</summary>
internal sealed class PasswordChecker(Realm realm)
{
    private readonly SemaphoreSlim _free = new(Math.Max(1, Environment.ProcessorCount / 4));

    /// <summary>
    /// Notes from where a name last logged in, so that guesses from elsewhere don't keep its owner out. Call it within the transaction of a
    /// login whose password was right.
    /// </summary>
    public static void NoteHome(Database db, string name, string address) =>
        db.Execute($"UPDATE accounts SET home = {address} WHERE login_name = {name}");

    /// <summary>Returns the password's hash, or null if the sender has guessed too often.</summary>
    public async Task<byte[]?> Check(string name, string password, string address, CancellationToken aborted)
    {
        var (byAddress, byName) = (realm.Limits.Passwords, realm.Limits.PasswordsOfOneName);
        if (!byAddress.TryTake(address))
            return null;
        var (stored, isAtHome) = realm.Transact(() =>
            (Identities.PasswordHash(realm.Db, name), realm.Db.Text($"SELECT home FROM accounts WHERE login_name = {name}") == address)
        );
        if (!isAtHome && !byName.TryTake(name))
            return null;

        var hash = await Hash(password, stored, aborted);
        if (stored is not null && Secrets.AreEqual(stored, hash))
        {
            byAddress.Return(address);
            if (!isAtHome)
                byName.Return(name);
        }
        return hash;
    }

    private async Task<byte[]> Hash(string password, byte[]? stored, CancellationToken aborted)
    {
        await _free.WaitAsync(aborted);
        try
        {
            return await Task.Run(() => Secrets.HashPassword(password, stored), aborted);
        }
        finally
        {
            _free.Release();
        }
    }
}
