/*
 * Checks what ResourceManager makes of the server settings: the list of server addresses, the
 * regions of a sales channel and the masking of secrets, along with the numbers of VersionNo. The
 * constructor puts its own writer before the log, so a test can search each line written after
 * that.
 */
namespace Crownmere.Tests;

public sealed class ServerSettingsTests : ResourceTest
{
    readonly List<string> m_log = [];

    public ServerSettingsTests()
    {
        // The former writer is still called, so lines also go where they went before.
        var report = GlobalManager.LogWriter;
        GlobalManager.LogWriter = (line, isError) =>
        {
            m_log.Add(line);
            report(line, isError);
        };
        GlobalManager.root.AddComponent<NetworkCheckMgr>();
    }

    [Fact]
    public void The_next_server_is_tried_and_remembered()
    {
        ResourceManager.SetCurrentServerConfig(JsonTree.Parse("""{"server_url":["a","b","c"]}""")!);
        // 0 picks the first address and -1 the next. An index past the end, such as 5 of three,
        // gives the last, and -1 stays there.
        Assert.Equal("a", Change(0));
        Assert.Equal("b", Change(-1));
        Assert.Equal("c", Change(5));
        Assert.Equal("c", Change(-1));
        ResourceManager.InitServerUrl();
        // The remembered address wins over the first in the list, although the index starts at 0
        // again.
        Assert.Equal(("c", 0), (ResourceManager.serverUrl, ResourceManager.serverUrlIndex));

        ResourceManager.SetServerUrl(JsonTree.Parse("""{"http_server_url":["x"],"ws_server_url":["y"],"pic_server_url":"p/{0}"}""")!);
        Assert.Equal(("x", "p/{0}"), (ResourceManager.serverUrl, ResourceManager.picUrl));
        // Empty lists leave the known server in place, whereas an empty down_url below clears the
        // download address.
        ResourceManager.SetServerUrl(JsonTree.Parse("""{"http_server_url":[],"ws_server_url":[]}""")!);
        Assert.Equal("x", ResourceManager.serverUrl);
        ResourceManager.SetCurrentServerConfig(JsonTree.Parse("""{"server_url":[],"down_url":[]}""")!);
        Assert.Equal(("x", ""), (ResourceManager.serverUrl, ResourceManager.downRootUrl));

        static string Change(int index)
        {
            ResourceManager.ChangeServerUrl(index);
            return ResourceManager.serverUrl;
        }
    }

    [Fact]
    public void A_sales_channel_has_its_regions_and_secrets_stay_out_of_the_log()
    {
        var settings = JsonTree.Parse("""
            {"secret_key":"hush","regions":{"us":[{"name":"r1","down_url":"d","xdebug_key":"hu\"sh"}],
             "them":[{"name":"a","test_region":true},{"name":"b","filter":{"lang":["German"]}},{"name":"c","filter":{"lang":[]}}]}}
            """)!;
        // The clone keeps the first parse from changing the tree that is parsed again for the
        // other channel.
        ResourceManager.ParseServerJson(settings.Clone(), "us");
        ResourceManager.ParseServerJson(settings, "them");
        ResourceManager.SetCurrentServerConfig(settings);
        DeviceLanguage.Code = "en";
        // a is a test region and b wants German while the device is English; the empty language
        // list of c shuts nobody out.
        Assert.Equal(["c"], ResourceManager.GetRegionServerList().Select(region => region.GetString("name")));
        Assert.Equal("a", ResourceManager.GetTestServer().GetString("name"));
        // Both secrets begin with these letters, even the one with a quote inside, so one search
        // covers them.
        Assert.DoesNotContain(m_log, line => line.Contains("hu"));
        Assert.Contains(m_log, line => line == "secret_key:***");
    }

    /// <summary>
    /// Each part is added to 256 times the number so far: ((3 * 256) + 9) * 256 + 5 = 198917. A
    /// fourth part is ignored, 3.10 stays at two steps with 778, and a part that isn't a number
    /// makes it all 0.
    /// </summary>
    [Theory]
    [InlineData("3.9.5", 198917)]
    [InlineData("3.9.5.7", 198917)]
    [InlineData("3.10", 778)]
    [InlineData("x.1", 0)]
    public void Versions_can_be_compared(string text, int number) => Assert.Equal(number, VersionNo.StringToInt(text));
}
