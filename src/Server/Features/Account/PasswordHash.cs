using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>Passwords as they are saved: each with a salt of its own, and slow to guess.</summary>
static class PasswordHash
{
    const int Rounds = 210_000, SaltSize = 16, Size = 32;

    public static string Make(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return Convert.ToBase64String([.. salt, .. Derive(password, salt)]);
    }

    public static bool Fits(string password, string kept) => Convert.FromBase64String(kept) is { Length: SaltSize + Size } bytes
        && CryptographicOperations.FixedTimeEquals(Derive(password, bytes[..SaltSize]), bytes[SaltSize..]);

    static byte[] Derive(string password, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, Size);
}
