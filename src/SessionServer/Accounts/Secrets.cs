using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Brightoak.Server;

internal static class Secrets
{
    private const int SaltSize = 16;
    private const int PasswordIterations = 210_000;

    /// <summary>For cookies and guest codes.</summary>
    public static string NewToken() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    /// <summary>Hexadecimal, so a player's id never starts with "player", which battles take for a developer.</summary>
    public static string NewId() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    public static ByteString NewSignature() => ByteString.CopyFrom(RandomNumberGenerator.GetBytes(16));

    /// <summary>A code is random and long, so one round without salt is enough.</summary>
    public static byte[] HashCode(string code) => SHA256.HashData(Encoding.UTF8.GetBytes(code));

    /// <summary>Returns the salt followed by the hash. The salt is that of an earlier hash, or a new one.</summary>
    public static byte[] HashPassword(string password, byte[]? earlier)
    {
        var salt = earlier?[..SaltSize] ?? RandomNumberGenerator.GetBytes(SaltSize);
        return
        [
            .. salt,
            .. Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, PasswordIterations, HashAlgorithmName.SHA512, 32),
        ];
    }

    public static bool AreEqual(ReadOnlySpan<byte> a, ReadOnlySpan<byte> b) => CryptographicOperations.FixedTimeEquals(a, b);
}
