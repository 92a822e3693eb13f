/*
 * Picks a way to pay and passes the order on to that way's own adapter. Open reads the offers from
 * the server's settings, narrows them with Suits if the filter is on, and then either pays at once
 * or lets the player choose in UISelectPayMode. Both paths end in SelectPay, which begins the
 * order with the chosen adapter.
 */
namespace Crownmere;

/// <summary>Lets the player choose among the ways to pay that the server's settings offer him.</summary>
public sealed class PayModeSelectBridge : WebPayAdapter
{
    /// <summary>
    /// Holds functions, not adapters, so a component is fetched or added only when its mode is
    /// used.
    /// </summary>
    static readonly Dictionary<string, Func<WebPayAdapter>> s_modes = new()
    {
        ["alipay"] = Get<AliPayAdapter>, ["paypal"] = Get<PaypalAdapter>, ["wx_qrcode"] = Get<WxQrcodePayAdapter>,
    };

    protected override string Open(JsonTree order)
    {
        var options = ResourceManager.serverConfig.GetTree("more_pay_options");
        var offered = options.GetSubJsonTreeList("support_pay");
        var isFiltered = options.GetBool("pay_filter");
        var modes = isFiltered ? offered.FindAll(Suits) : offered;
        // Sought among all offers, not just the suitable ones, and only with the filter on.
        var usual = isFiltered ? offered.Find(static mode => mode.GetBool("default")) : null;
        if (offered.Count == 0)
            return Closed;
        // A single mode is used without asking. With the filter on and none or several suitable,
        // the default is used if there is one; otherwise the player chooses from the list.
        if ((modes.Count == 1 ? modes[0] : usual) is { } only)
            return SelectPay(only.GetString("mode"), order);
        if (modes.Count == 0)
            return Closed;
        UISelectPayMode.Show(order, modes, mode =>
        {
            // Open has returned by now, so an error has to be shown here; Later means that the
            // payment is under way.
            if (SelectPay(mode, order) is var error and not Later)
                UIMgr.instance.ShowMessage(error);
        });
        return Later;
    }

    /// <summary>Pays an order in one of the ways. Gives what <see cref="WebPayAdapter.Open"/> gives.</summary>
    static string SelectPay(string mode, JsonTree order)
    {
        if (!s_modes.TryGetValue(mode, out var adapter))
            return Closed;
        // AliPayAdapter prefers this value to the platform in the server's settings, so it must be
        // set before Begin.
        order["pay_platform"] = mode;
        return adapter().Begin(order);
    }

    static T Get<T>() where T : WebPayAdapter, new() => GlobalManager.sdk_node.CheckAddComponent<T>();

    /// <summary>Whether a way to pay is meant for this player.</summary>
    static bool Suits(JsonTree mode)
    {
        var levels = mode.GetIntList("level_range");
        var languages = mode.GetStringList("langs");
        var language = LocalizationMgr.GetSystemCurrentLanguage();
        var offset = mode.GetInt("utc_offset", -1);
        var here = TimeMgr.instance.GetClientUtcOffset();
        // A condition that the offer leaves out counts as met. Level bounds are inclusive: a range
        // of 10 to 20 admits both 10 and 20. The last test asks for a minimum of earlier payments.
        return (levels.Count < 2 || levels[0] <= Lord.level && Lord.level <= levels[1])
            && (mode.GetString("lang") == "" || mode.GetString("lang") == language)
            && (languages.Count == 0 || languages.Contains(language))
            && (offset == -1 || offset == here)
            && mode.GetInt("pay_times") <= Math.Max(0, Player.GetInt("pay.history.times"));
    }
}
