/*
 * Checks how HttpController completes addresses, packs fields and names failures. Post runs
 * PostAsync as a coroutine and steps the game until it is over, so a test can read the result in
 * its next line. The controller and its timeout are shared by all tests here, so whoever changes
 * the timeout has to set it back.
 */
using System.Net;

namespace Crownmere.Tests;

public sealed class HttpControllerTests : NetTest
{
    static HttpController Http => GlobalManager.http;

    /// <summary>
    /// The uid is joined with &amp; if the address has a query already, otherwise with ?. A full
    /// address keeps its own host and loses the blanks around it. With no server the address stays
    /// as it is, even without the uid.
    /// </summary>
    [Theory]
    [InlineData("http://base", "/a.php", false, "http://base/a.php")]
    [InlineData("http://base/", "a.php?x=1", true, "http://base/a.php?x=1&uid=77")]
    [InlineData("http://base/", " https://other/b ", true, "https://other/b?uid=77")]
    [InlineData("", "a.php", true, "a.php")]
    public void Addresses_are_completed(string server, string url, bool balanced, string expected)
    {
        UseServers([server], []);
        PlayerPrefs.SetInt("url_uid", 77);
        Http.append_balance_uid_to_url = balanced;
        Assert.Equal(expected, Http.__TranslateUrl(url));
    }

    [Fact]
    public void A_tree_is_sent_field_by_field()
    {
        var tree = JsonTree.Create("text", "a&b", "number", 12, "flag", true, "nothing", null, "tree", JsonTree.Create("x", 1));
        Post(tree);
        // Only the braces, quotes and colon of the inner tree are turned back for reading. The &
        // in the text must stay encoded, or it would begin a new field. The null is left out and
        // reported.
        Assert.Equal("""text=a%26b&number=12&flag=True&tree={"x":1}""",
            Server.Requests[0].Body.Replace("%7B%22x%22%3A1%7D", """{"x":1}"""));
        Expect("PostAsync value null act,nothing");

        // A text of 256 characters still goes as a plain form; one more and the request becomes
        // multipart.
        tree["text"] = new string('x', 256);
        tree.Remove("nothing");
        Post(tree);
        Assert.StartsWith("text=xxx", Server.Requests[1].Body);
        tree["text"] = new string('x', 257);
        Post(tree);
        Assert.Contains("Content-Disposition: form-data; name=text", Server.Requests[2].Body);
    }

    /// <summary>
    /// An empty reason falls back on the usual name of the status, and 599 has none. 304 counts as
    /// ok.
    /// </summary>
    [Theory]
    [InlineData(HttpStatusCode.InternalServerError, null, "Internal Server Error")]
    [InlineData(HttpStatusCode.NotFound, "", "Not Found")]
    [InlineData((HttpStatusCode)599, "", "network unknown error")]
    [InlineData(HttpStatusCode.NotModified, null, "ok")]
    public void A_bad_status_is_a_failure_whatever_the_server_calls_it(HttpStatusCode status, string? reason, string error)
    {
        Server.Fail(1, status, reason);
        Assert.Equal(error, Post(new()).error);
    }

    [Fact]
    public void Requests_end_when_their_time_is_up()
    {
        Http.Client = new(new DeafServer());
        HttpController.RequestTimeout = TimeSpan.FromMilliseconds(30);
        try
        {
            Assert.Equal("The operation has timed out.", Post(new()).error);
        }
        finally
        {
            // The field is static, so a limit of 30 milliseconds would otherwise reach other
            // tests.
            HttpController.RequestTimeout = TimeSpan.FromSeconds(15);
        }
    }

    PostResult Post(JsonTree tree)
    {
        var post = Http.StartCoroutine<PostResult>(Http.PostAsync("act", tree));
        StepUntil(() => post.isOver);
        return post.Value!;
    }

    sealed class DeafServer : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            // Ends only by cancellation, which throws, so no answer ever comes from here.
            await Task.Delay(Timeout.Infinite, end);
            return new();
        }
    }
}
