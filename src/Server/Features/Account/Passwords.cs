using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>
/// Passwords as they are saved: each with a salt of its own, and slow to guess. What is slow would hold up the whole world within a turn.
/// So the turn that needs a hash breaks off, the hash is made outside, and the turn begins anew with it.
/// </summary>
/// <param name="isAtOnce">For turns that nobody begins anew.</param>
public sealed class Passwords(bool isAtOnce = false)
{
    const int Rounds = 210_000, SaltSize = 16, Size = 32;

    /// <summary>Strangers who ask for many hashes leave half of the machine to all others.</summary>
    static readonly SemaphoreSlim s_places = new(Math.Max(1, Environment.ProcessorCount / 2));

    readonly Dictionary<(string Password, string Like), string> m_made = [];
    (string Password, string Like) m_wanted;
    string? m_invented;

    /// <summary>A password that nobody has chosen, the same each time that the turn begins anew.</summary>
    public string Invented => m_invented ??= RandomNumberGenerator.GetHexString(SaltSize * 2, lowercase: true);

    public string Make(string password) => Find(password, "");

    public bool Fits(string password, string kept) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Find(password, kept)), Encoding.UTF8.GetBytes(kept));

    /// <summary>Makes the hash for whose want a turn broke off.</summary>
    public async Task MakeWanted()
    {
        await s_places.WaitAsync().ConfigureAwait(false);
        try
        {
            m_made[m_wanted] = await Task.Run(() => Hash(m_wanted.Password, m_wanted.Like)).ConfigureAwait(false);
        }
        finally
        {
            s_places.Release();
        }
    }

    /// <param name="password">What is hashed.</param>
    /// <param name="like">A hash whose salt it takes; "" for a new one.</param>
    string Find(string password, string like)
    {
        if (isAtOnce)
            return Hash(password, like);
        m_wanted = (password, like);
        return m_made.GetValueOrDefault(m_wanted) ?? throw new HashIsMissing();
    }

    static string Hash(string password, string like)
    {
        var salt = like == "" ? RandomNumberGenerator.GetBytes(SaltSize) : Convert.FromBase64String(like)[..SaltSize];
        return Convert.ToBase64String([.. salt, .. Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, Size)]);
    }
}

/// <summary>Breaks a turn off that needs a password's hash.</summary>
public sealed class HashIsMissing : Exception;
