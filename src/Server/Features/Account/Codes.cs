using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>
/// Codes that prove whose a phone or an e-mail address is. No message leaves this machine: the console tells the codes, and a game that
/// brings this server shows them to its player.
/// </summary>
public sealed class Codes(GameServer server) : ActionGroup(server)
{
    const string WrongCode = "phone_wrong_code", CodeOver = "phone_code_over", TooSoon = "code_too_soon";
    const int Numbers = 1_000_000, Tries = 5, Valid = 10 * Span.Minute;

    /// <summary>Not saved, as nobody shall read them; and a wrong try counts although it is refused.</summary>
    readonly Dictionary<(string To, string For), Code> m_sent = [];

    sealed record Code(string Text, long Sent)
    {
        public int Tried { get; set; }
    }

    [Command(": the codes that phones and mailboxes would show now")]
    public string codes(string arguments) => string.Join('\n',
        m_sent.Where(one => Holds(one.Value)).Select(static one => $"{one.Key.To}: {one.Value.Text}"));

    /// <param name="to">The phone or the address.</param>
    /// <param name="purpose">What it shall prove. It is worth nothing for anything else.</param>
    internal void Send(string to, string purpose)
    {
        if (m_sent.TryGetValue((to, purpose), out var last) && Now < last.Sent + Rules.GetInt64("request_code_cd"))
            throw new Refusal(TooSoon);
        var code = new Code(RandomNumberGenerator.GetInt32(Numbers).ToString("D6"), Now);
        Server.Turn.Then(() =>
        {
            foreach (var (key, _) in m_sent.Where(one => !Holds(one.Value)).ToList())
                m_sent.Remove(key);
            m_sent[(to, purpose)] = code;
            Server.Options.Deliver(to, code.Text);
        });
    }

    /// <summary>Refuses a code that doesn't fit; one that does is used up.</summary>
    internal void Check(string to, string purpose, string text)
    {
        if (!m_sent.TryGetValue((to, purpose), out var code) || !Holds(code) || code.Tried == Tries)
            throw new Refusal(CodeOver);
        if (code.Text != text.Trim())
        {
            throw new Refusal(++code.Tried == Tries ? CodeOver : WrongCode);
        }
        Server.Turn.Then(() => m_sent.Remove((to, purpose)));
    }

    bool Holds(Code code) => Now < code.Sent + Valid;
}
