namespace Crownmere.Server;

/// <summary>Links the phone of a VIP by a code that is sent there.</summary>
[Answers("UserAction")]
public sealed class PhoneActions(GameServer server) : ActionGroup(server)
{
    const string Bound = "binding_data.phonebind", NextCode = "binding_data.phone_cd";

    public override void Prepare(Player player) => player.Default(Bound, 0);

    public void sendPhoneCode(Player player, JsonTree request)
    {
        var phone = PhoneOf(request);
        if (player.State.GetInt64(NextCode) > Now)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt64(NextCode, Now + Rules.GetInt64("request_code_cd"));
        Group<Codes>().Send(phone, player.Id);
    }

    public void bindPhone(Player player, JsonTree request)
    {
        // Another phone brings no second present.
        if (player.State.GetInt(Bound) != 0)
            throw new Refusal(Refusal.BadRequest);
        Group<Codes>().Check(PhoneOf(request), player.Id, request.Text("code", 16));
        player.State.SetInt(Bound, 1);
    }

    /// <summary>A number and nothing else: a code that came by e-mail proves no phone.</summary>
    static string PhoneOf(JsonTree request) => request.Text("phone", 32) is var phone && NameRules.IsNumber(phone)
        ? NameRules.NumberOf(phone) : throw new Refusal(Refusal.BadRequest);
}
