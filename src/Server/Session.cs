using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>One log-in of a player. It ends with his next one, or when he is thrown out.</summary>
/// <param name="player">Who has logged in.</param>
/// <param name="device">On what.</param>
public sealed class Session(Player player, string device)
{
    /// <summary>Where the gate's key stands in the address that the log-in gives.</summary>
    public const string KeyField = "token";

    readonly string m_key = Secret();

    public Player Player => player;

    public string Device => device;

    /// <summary>Comes with every request.</summary>
    public string Token { get; } = Secret();

    public AnswerBook Answers { get; } = new();

    /// <summary>The messages of his socket that were heard last. They have no answers of their own.</summary>
    public AnswerBook Heard { get; } = new();

    public bool HasEnded { get; private set; }

    /// <summary>The gate's address for this log-in only.</summary>
    public string GateAt(string url) => $"{url}?{KeyField}={m_key}";

    /// <summary>Tells whether a key is this session's own, in a time that says nothing about how much of it is right.</summary>
    public bool Fits(string key) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(m_key));

    public void End() => HasEnded = true;

    static string Secret() => RandomNumberGenerator.GetHexString(32, lowercase: true);
}
