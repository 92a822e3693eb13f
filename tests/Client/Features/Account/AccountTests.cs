namespace Crownmere.Tests;

public sealed class AccountTests : ScreenTest
{
    readonly KeeperInMemory m_keeper = new();

    public AccountTests()
    {
        PlayerPrefs.Open(null);
        SecretStore.Keeper = m_keeper;
        GlobalManager.eventService = GlobalManager.root.AddComponent<EventController>();
        GlobalManager.root.AddComponent<AccountMgr>();
        UserPlatformMgr.instance.m_loginAdapter = null;
        UserPlatformMgr.instance.m_payAdapter = null;
    }

    public override void Dispose()
    {
        SecretStore.Keeper = null;
        UserPlatformMgr.instance.ForceInit();
        base.Dispose();
    }

    [Fact]
    public void Secrets_go_to_the_systems_store_and_never_to_the_settings()
    {
        PlayerPrefs.SetString("userPW", "old plain one");
        Assert.Equal("old plain one", SecretStore.Get("userPW"));
        Assert.False(PlayerPrefs.HasKey("userPW"));

        SecretStore.Set("userPW", "new");
        SecretStore.Keeper = m_keeper;
        Assert.Equal("new", SecretStore.Get("userPW"));

        SecretStore.Set("userPW", "");
        Assert.Empty(m_keeper.Secrets);
        Assert.Equal("", SecretStore.Get("userPW"));
    }

    [Fact]
    public void Without_a_store_a_secret_lasts_until_the_end_and_the_player_is_told_once()
    {
        SecretStore.Keeper = null;
        SecretStore.Set("userPW", "one");
        Assert.Equal("one", SecretStore.Get("userPW"));
        Assert.True(Screens.IsUIActive("AutoHiddenMessageUI"));
        Screens.CloseUI("AutoHiddenMessageUI");
        Step(0.5f);
        SecretStore.Set("userPW", "two");
        Assert.False(Screens.IsUIActive("AutoHiddenMessageUI"));
        SecretStore.Keeper = null;
        Assert.Equal("", SecretStore.Get("userPW"));
    }

    [Theory]
    [InlineData("", "", "GUEST mobile")]
    [InlineData("lord", "", "GUEST mobile")]
    [InlineData("lord", "PH", "lord PH")]
    public void The_device_logs_in_with_what_it_remembers(string user, string way, string expected)
    {
        PlayerPrefs.SetString("userID", user);
        PlayerPrefs.SetString("login_platform_id", way);
        var login = "";
        GlobalManager.eventService.SetEventListener("third_party_login_on_success", null,
            e => login = $"{e.ps.GetString("userID")} {e.ps.GetString("login_platform_id")}");

        var steps = new MobilePlatformAdapter().StartLogin(new());
        Assert.True(steps.MoveNext());

        Assert.Equal("event_mode", ((JsonTree)steps.Current).GetString("error"));
        Assert.Equal(expected.Replace("GUEST", Device.Id), login);
    }

    [Fact]
    public void Settings_choose_the_ways_to_log_in_and_to_pay()
    {
        ResourceManager.serverConfig = JsonTree.Create("login_platform", "Mobile", "pay_platform", "marlo");
        UserPlatformMgr.instance.SelectLoginPlatformAdapter();
        Assert.Null(UserPlatformMgr.instance.m_loginAdapter);
        Expect("bad login adapter config! Mobile");
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        Assert.IsType<PublisherPlatformAdapter>(UserPlatformMgr.instance.m_payAdapter);

        // What is not known leaves the choice as it was.
        ResourceManager.serverConfig = JsonTree.Create("login_platform", "mobile", "pay_platform", "shells");
        UserPlatformMgr.instance.SelectLoginPlatformAdapter();
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        Assert.IsType<MobilePlatformAdapter>(UserPlatformMgr.instance.m_loginAdapter);
        Assert.IsType<PublisherPlatformAdapter>(UserPlatformMgr.instance.m_payAdapter);
    }

    [Fact]
    public void Orders_are_confirmed_under_a_signed_address()
    {
        ResourceManager.serverConfig = JsonTree.Create("pay_cb_url", "http://pay/cb", "pay_order_key", "k-e-y");
        var verifier = GlobalManager.main_actor.AddComponent<Verifier>();
        var order = JsonTree.Create("c_order_id", "o1", "price", 4.99);

        Assert.True(new PublisherPlatformAdapter().StartPay(order).MoveNext());

        var sign = XUtil.CalMD5("o14.99{\"c_order_id\":\"o1\",\"price\":4.99}k-e-y"u8.ToArray());
        const string Info = "%7B%22c_order_id%22%3A%22o1%22%2C%22price%22%3A4.99%7D";
        Assert.Equal($"o1 http://pay/cb?&orderId=o1&price=4.99&callbackInfo={Info}&sign={sign}", verifier.Heard);
    }

    sealed class KeeperInMemory : ISecretKeeper
    {
        public Dictionary<string, string> Secrets { get; } = [];

        public string? Read(string key) => Secrets.GetValueOrDefault(key);

        public bool Write(string key, string secret)
        {
            if (secret == "")
                Secrets.Remove(key);
            else
                Secrets[key] = secret;
            return true;
        }
    }

    sealed class Verifier : Component, IOrderVerifier
    {
        public string Heard { get; private set; } = "";

        public void RequestServerVerification(string c_order_id, string get_req) => Heard = $"{c_order_id} {get_req}";
    }
}
