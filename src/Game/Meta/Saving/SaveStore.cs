using Google.Protobuf;
using Proto;

namespace Brightoak.Saving;

/// <summary>
/// Keeps a save game in a folder, its credentials apart from the rest. The credentials are written first and win when read,
/// so no interruption between the two files can lose a guest account.
/// </summary>
internal sealed class SaveStore(string folder, DurableFiles files)
{
    public const string FileName = "save.bin";

    private readonly string _path = Path.Combine(folder, FileName);
    private readonly CredentialStore _credentials = new(folder, files);
    private CredentialStore.Entry _stored = CredentialStore.Entry.Empty;

    public string Folder => folder;

    /// <summary>
    /// A damaged save game is set aside and replaced by defaults, which lose the options and little else. That needs the credentials: without
    /// them the next login would make a new account, and the old one's progress would be out of reach.
    /// </summary>
    /// <exception cref="IOException">The credentials are damaged, or missing beside a damaged save, or the save names a guest whose credentials are gone.</exception>
    public SaveGame Read()
    {
        var credentials = _credentials.Read();
        var save = ReadFile(credentials is not null);
        if (credentials is not { } stored)
            return save.GuestId == "" || save.GuestAuthCode != "" ? save : throw new IOException($"{_credentials.FilePath} is missing.");

        _stored = stored;
        // Older versions kept the code in the save itself; such a pair is the newer one.
        if (save.GuestAuthCode == "")
        {
            if (save.GuestId != stored.GuestId)
                EngineLog.Write(
                    LogLevel.Warning,
                    "The save game and the credential store name different guests; using the credential store's"
                );
            save.GuestId = stored.GuestId;
            save.GuestAuthCode = stored.GuestAuthCode;
        }
        if (save.Dev?.Login is { Password: "" } login && login.Name == stored.DeveloperName)
            login.Password = stored.DeveloperPassword;
        return save;
    }

    public void Write(SaveGame save)
    {
        var credentials = new CredentialStore.Entry(
            save.GuestId,
            save.GuestAuthCode,
            save.Dev?.Login?.Name ?? "",
            save.Dev?.Login?.Password ?? ""
        );
        if (credentials != _stored)
        {
            _credentials.Write(credentials);
            _stored = credentials;
        }

        var withoutSecrets = save.Clone();
        withoutSecrets.GuestAuthCode = "";
        withoutSecrets.Dev?.Login?.Password = "";
        files.Replace(_path, withoutSecrets.ToByteArray());
    }

    private SaveGame ReadFile(bool isReplaceable)
    {
        try
        {
            return File.Exists(_path) ? SaveGame.Parser.ParseFrom(File.ReadAllBytes(_path)) : new SaveGame();
        }
        catch (InvalidProtocolBufferException) when (isReplaceable)
        {
            EngineLog.Write(LogLevel.Warning, $"{_path} is damaged and was set aside; the options are the defaults.");
            File.Move(_path, _path + ".damaged", overwrite: true);
            return new SaveGame();
        }
        catch (InvalidProtocolBufferException exception)
        {
            throw new IOException($"{_path} is damaged.", exception);
        }
    }
}
