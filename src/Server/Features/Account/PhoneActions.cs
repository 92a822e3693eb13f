using System.Globalization;
using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>Links a phone to an account by a code. No message leaves this machine: the console tells the code.</summary>
[Answers("UserAction")]
public sealed class PhoneActions(GameServer server) : ActionGroup(server)
{
    const string Bound = "binding_data.phonebind", NextCode = "binding_data.phone_cd", WrongCode = "phone_wrong_code";
    const int Codes = 1_000_000, Tries = 10, Valid = 10 * 60;

    /// <summary>Not saved, as nobody shall read them; and a wrong try counts although it is refused.</summary>
    readonly Dictionary<string, Request> m_requests = [];

    sealed record Request(string Phone, string Code, long End)
    {
        public int Tried { get; set; }
    }

    public override void Prepare(Player player) => player.Default(Bound, 0);

    public JsonTree? sendPhoneCode(Player player, JsonTree request)
    {
        var phone = request.Text("phone", 32);
        if (player.State.GetInt64(NextCode) > Now || !phone.All(static sign => char.IsAsciiDigit(sign) || sign is '-' or ' '))
            throw new Refusal(Refusal.BadRequest);
        player.State[NextCode] = Now + Server.Tables["tolvar_rule"].GetInt64("request_code_cd");
        m_requests[player.Id] = new(phone,
            RandomNumberGenerator.GetInt32(Codes).ToString("D6", CultureInfo.InvariantCulture), Now + Valid);
        return null;
    }

    public JsonTree? bindPhone(Player player, JsonTree request)
    {
        var (phone, code) = (request.Text("phone", 32), request.Text("code", 16));
        if (!m_requests.TryGetValue(player.Id, out var sent) || sent.End < Now || ++sent.Tried > Tries
            || (sent.Phone, sent.Code) != (phone, code))
            throw new Refusal(WrongCode);
        m_requests.Remove(player.Id);
        player.State.SetInt(Bound, 1);
        return null;
    }

    [Command(": the codes that phones would show now")]
    public string codes(string arguments) => string.Join('\n', m_requests.Where(one => one.Value.End >= Now)
        .Select(static one => $"{one.Key}: {one.Value.Code}"));
}
