/*
 * Checks that a pack paid through another store or on a page in the browser is credited once, even
 * if the payment is reported again. Choose picks the adapter for a way to pay, the purchase starts
 * in the game, and the addresses it would open land in m_pages instead of a browser. The test then
 * plays the browser itself: it fetches the page and follows its link to pay. For the web case the
 * class also stands in as the game's host.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Packs that are paid in other ways than at the usual store.</summary>
public sealed class PayWayTests : GameTest, IHost
{
    const string Pack = "3";

    readonly List<string> m_pages = [];

    /// <summary>
    /// Launch is static, so Dispose has to put back a harmless action, or a later test would still
    /// write into this list.
    /// </summary>
    public PayWayTests() => WebPages.Launch = m_pages.Add;

    static (long Diamonds, long Points) Wealth => (Lord.diamond, Player.GetInt64("user_info.vip_score"));

    public override void Dispose()
    {
        WebPages.Launch = static _ => { };
        IHost.Current = null;
        base.Dispose();
    }

    [Theory]
    [InlineData("google-play")]
    [InlineData("amazon")]
    [InlineData("hms")]
    [InlineData("onestore")]
    public void Each_store_credits_a_pack_once(string store)
    {
        Choose(store);
        GoHome();
        var before = Wealth;
        Shop.BuyItem(Pack);
        Settle();
        Tap("Pay");
        Step(8);
        Settle();
        Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
        // Asks the adapter to hand in orders again and then logs in; neither may credit the pack a
        // second time.
        UserPlatformMgr.instance.m_payAdapter!.ReplacementOrder("");
        LogIn();
        Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
    }

    [Theory]
    [InlineData("alipay")]
    [InlineData("alipay2")]
    [InlineData("paypal")]
    [InlineData("jinzhu")]
    [InlineData("wx_qrcode")]
    [InlineData("web")]
    [InlineData("us")]
    public void A_page_in_the_browser_credits_a_pack_once(string way)
    {
        // This case is the usual store with the country set, which leads to the choice of Xsolla
        // below.
        if (way == "us")
        {
            ResourceManager.serverConfig["store_country"] = way;
            way = "google-play";
        }
        IHost.Current = way == "web" ? this : null;
        Choose(way);
        GoHome();
        var before = Wealth;
        Shop.BuyItem(Pack);
        Settle();
        if (way == "google-play")
        {
            Tap("Xsolla");
            Tap("Buy");
        }
        else if (way == "wx_qrcode")
            Tap("Open");

        // Whoever else uses this machine can read it.
        Assert.DoesNotContain(GlobalManager.requestMgr.access_token, Assert.Single(m_pages));
        // Opening the page must not credit anything yet; only its link does.
        var page = Get(m_pages[0]);
        Assert.Equal(before, Wealth);
        // Takes the first link on the page, undoes its HTML escapes and puts the server's address
        // before it.
        var pay = Server.Url + System.Net.WebUtility.HtmlDecode(page.Split("href=\"")[1].Split('"')[0]);
        for (var i = 0; i < 2; i++)
        {
            // The first visit says thanks and credits 1100 diamonds and 200 points; the second
            // does neither.
            Assert.Equal(i == 0, Get(pay).Contains("Thank you"));
            Settle();
            Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
        }
    }

    /// <summary>The page around a game in the browser opens the checkout for it.</summary>
    string IHost.Call(string function, params string[] arguments)
    {
        // The second argument is the pack's id. The order is turned into Base64 and then escaped,
        // because Base64 may contain plus signs and slashes that mean something else in an
        // address.
        var info = JsonTree.Create("actor_uid", Lord.uid, "recharge_id", arguments[1]);
        m_pages.Add($"{Server.Url}gateway.do?info={XUtil.UrlEncode(XUtil.Base64Encode(info.ToString()))}");
        IHost.Tell("OnPayReturn", """{"error":"ok"}""");
        return "";
    }

    /// <summary>What the browser shows.</summary>
    static string Get(string address) => GlobalManager.http.Client.GetStringAsync(new Uri(address)).Result;

    void Choose(string way)
    {
        // The setting must be there before the adapter is selected, and the new adapter has to be
        // initialised before anything is bought.
        ResourceManager.serverConfig["pay_platform"] = way;
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        UserPlatformMgr.instance.m_payAdapter!.OnReInitPaySDK(new() { ps = new() });
        Step();
    }
}
