using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>A payment that a player has begun outside the game. Whoever knows its id may end it, once.</summary>
public sealed class WebOrder : Record;

/// <summary>
/// Payments outside the game: a pretend page for the browser, which works by plain links, and an address that confirms what a store has
/// answered. Only packs that a player has asked for in the game can be paid so.
/// </summary>
[Answers("payMgr")]
public sealed class WebOrders(GameServer server) : ActionGroup(server)
{
    internal const string Page = "gateway.do", Confirmation = "pay_cb";

    /// <summary>The place of the last way to pay, which is offered first the next time.</summary>
    const string Channel = "pay_channel";

    const int LongestInfo = 2000;

    static readonly string[] s_infos = ["info", "jinzhua"];

    readonly Records<WebOrder> m_orders = new(server, "web_order");
    readonly string m_secret = RandomNumberGenerator.GetHexString(32, true);

    /// <summary>An order for a page that wants its values signed. The key is signature enough.</summary>
    public JsonTree? getAlipayOrder(Player player, JsonTree request)
    {
        var order = Begin(player, request.Id("recharge_id"), "alipay");
        return JsonTree.Create("params", JsonTree.Create("order", order), "sign", order);
    }

    /// <summary>An order for a code that another device reads.</summary>
    public JsonTree? createEmptyOrder(Player player, JsonTree request)
    {
        var wanted = request.Tree("order");
        var order = Begin(player, wanted.Id("recharge_id"), "code");
        return JsonTree.Create("order", JsonTree.Create("cells", $"{Server.Url}{Page}?order={order}", "prepay_id", order));
    }

    internal static string LastChannel(Player player) => player.Notes.GetString(Channel);

    internal static void NoteChannel(Player player, string channel) => player.Notes.SetString(Channel, channel);

    /// <summary>Where clients find all this.</summary>
    internal JsonTree Settings(string url) =>
        JsonTree.Create("alipay_gateway", url + Page, "alipay2_gateway", url + Page, "paypal_pay_page", url + Page,
        "jinzhu_pay_page", url + Page + "?shop=jinzhu",
        "pay_cb_url", url + Confirmation, "secret_key", m_secret);

    /// <summary>Notes a payment and gives its key.</summary>
    internal string Begin(Player player, string pack, string channel)
    {
        if (Group<PackActions>().WhyNot(player, pack, Server.Tables.Row("payment_pc_h5", pack)) is { } reason)
            throw new Refusal(reason);
        foreach (var old in m_orders.All.Where(old => old.State.GetInt64("time") < Now - Span.Day).ToList())
            m_orders.Remove(old);
        var order = m_orders.Create(RandomNumberGenerator.GetHexString(32, true));
        order.State.Merge(JsonTree.Create("player", player.Id, "pack", pack, "channel", channel, "time", Now));
        return order.Id;
    }

    /// <summary>What a browser shows that asks for the page.</summary>
    internal string Read(JsonTree query)
    {
        // Shops differ in what they call it.
        var info = Array.Find(s_infos, query.ContainsKey);
        var id = info is null ? query.OptionalId("order") : BeginFor(query.Text(info, LongestInfo));
        if (id == "" || m_orders.Find(id) is not { } order)
            return Write(Group<Languages>().OfWorld, "web_over");
        var player = Server.Players.Take(order.State.GetString("player"));
        var (pack, language) = (order.State.GetString("pack"), Group<Languages>().Of(player));
        var row = Server.Tables.Row("payment_pc_h5", pack);
        switch (query.GetString("do"))
        {
            case "cancel":
                m_orders.Remove(order);
                return Write(language, "web_unpaid");
            case "pay":
                m_orders.Remove(order);
                if (Group<PackActions>().WhyNot(player, pack, row) is not null || !PackActions.TakeBegun(player, pack))
                    return Write(language, "web_gone");
                NoteChannel(player, order.State.GetString("channel"));
                Group<PackActions>().Credit(player, pack);
                return Write(language, "web_paid");
        }
        var price = $"{row.GetFloat("price"):0.00} {row.GetString("currency_type")}";
        return Write(language, "web_offer", player.Name,
            (Say(language, "web_pay", price), $"{Page}?order={id}&do=pay"),
            (Say(language, "web_pay_nothing"), $"{Page}?order={id}&do=cancel"));
    }

    /// <summary>Whether a store's answer proves a payment: "success", or why not. It may be asked again when the answer got lost.</summary>
    internal string Confirm(JsonTree query)
    {
        var (buyer, order, pack) = (query.Id("actor_uid"), query.Id("order_id"), query.Id("recharge_id"));
        var signed = $"&actor_id={query.GetString("actor_id")}&actor_uid={buyer}&order_id={order}&price={query.GetString("price")}"
            + $"&diamond={query.GetString("diamond")}&secret_key={m_secret}";
        var sign = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signed)));
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(sign), Encoding.UTF8.GetBytes(query.GetString("sign"))))
            return Say(Group<Languages>().OfWorld, "web_unknown");
        var player = Server.Players.Take(buyer);
        if (ReceiptActions.IsDone(player, order))
            return "success";
        if (query.GetString("payment") != Convert.ToBase64String("paid"u8) || !PackActions.TakeBegun(player, pack))
            return Say(Group<Languages>().Of(player), "web_failed");
        ReceiptActions.NoteDone(player, order, pack);
        Group<PackActions>().Deliver(player, pack);
        return "success";
    }

    /// <summary>What a browser shows for a payment that can't even be looked at.</summary>
    internal string Refuse() => Say(Group<Languages>().OfWorld, "web_refused");

    /// <summary>Some pages are opened without asking here first. They say who pays for what; he must have asked for it.</summary>
    string BeginFor(string info)
    {
        var bytes = new byte[info.Length];
        if (!Convert.TryFromBase64String(info, bytes, out var length)
            || JsonTree.Parse(Encoding.UTF8.GetString(bytes, 0, length)) is not { } wanted)
            throw new Refusal(Refusal.BadRequest);
        return Begin(Server.Players.Take(wanted.Id("actor_uid")), wanted.Id("recharge_id"), "page");
    }

    string Say(string language, string text, string value = "") => Group<Languages>().Say(language, text, value);

    /// <param name="text">Its title has the same name with "_title".</param>
    string Write(string language, string text, string name = "", params ReadOnlySpan<(string Text, string Address)> links)
    {
        var page = new StringBuilder($"<!doctype html><html lang=\"{language}\">").Append("""
            <meta charset="utf-8"><meta name="referrer" content="no-referrer"><title>Crownmere</title>
            <style>
            body { background: #2c1d3c; color: #f8ecd2; font: 18px/1.5 sans-serif; text-align: center; padding: 15vh 2em }
            h1 { color: #f5d58a }
            a { display: inline-block; margin: 1em .5em; padding: .7em 1.5em; border-radius: .5em }
            a { background: #1e9088; color: #fff; text-decoration: none }
            </style>
            """);
        page.Append($"<h1>{WebUtility.HtmlEncode(Say(language, text + "_title"))}</h1>")
            .Append($"<p>{WebUtility.HtmlEncode(Say(language, text, name))}</p>");
        foreach (var (label, address) in links)
            page.Append($"""<a href="{WebUtility.HtmlEncode(address)}">{WebUtility.HtmlEncode(label)}</a>""");
        return page.ToString();
    }
}
