using System.Collections.Concurrent;

namespace Brightoak.Server;

/// <summary>Hashes passwords, which takes a tenth of a second each on purpose. So it happens outside transactions, and few at a time.</summary>
internal sealed class PasswordChecker(Realm realm)
{
    private readonly SemaphoreSlim _free = new(Math.Max(1, Environment.ProcessorCount / 4));

    /// <summary>The address from which each name last logged in. Guesses from elsewhere don't keep its owner out.</summary>
    private readonly ConcurrentDictionary<string, string> _homes = [];

    /// <summary>Returns the password's hash, or null if the sender has guessed too often.</summary>
    public async Task<byte[]?> Check(string name, string password, string address, CancellationToken aborted)
    {
        var (byAddress, byName) = (realm.Limits.Passwords, realm.Limits.PasswordsOfOneName);
        var isAtHome = _homes.GetValueOrDefault(name) == address;
        if (!byAddress.TryTake(address) || (!isAtHome && !byName.TryTake(name)))
            return null;

        var stored = realm.Transact(() => Identities.PasswordHash(realm.Db, name));
        var hash = await Hash(password, stored, aborted);
        if (stored is not null && Secrets.AreEqual(stored, hash))
        {
            byAddress.Return(address);
            if (!isAtHome)
                byName.Return(name);
            _homes[name] = address;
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
