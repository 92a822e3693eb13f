/*
 * Pins down how Bridge carries the game's actions to the server: their order, the repeated tries,
 * what the player is told and what the caller hears. A test queues replies, cuts or failures in
 * Server, hands over its requests, lets time pass with Step and then compares Told, Server and
 * m_answers with what it expects. Queued replies are used up in order, one for each try and not
 * one for each request, so a test has to count the tries. Once the queue is empty the server
 * answers ok with empty data, which is why a second action so often ends as "ok {}".
 */
using System.Net;

namespace Crownmere.Tests;

public sealed class ZemBridgeTests : NetTest
{
    /// <summary>Seconds until a request counts as lost.</summary>
    const float AllTries = 4.5f;

    /// <summary>
    /// What the callbacks heard, in the order in which they were called. xUnit makes a new instance
    /// for each test, so it starts out empty.
    /// </summary>
    readonly List<string> m_answers = [];

    [Fact]
    public void Actions_go_one_after_the_other_and_the_data_come_first()
    {
        // The reply says "success", yet the callback is expected to get "ok": callers needn't know
        // both words.
        Server.Reply("""{"msg":"success","time":1800000000,"info":{"lord":{"lv":7}}}""");
        GlobalManager.main_actor.AddComponent<ZemPropController>();
        Bridge.Request("A.first", JsonTree.Create("id", 5, "list", JsonTree.Create("a", true)), (_, _, error, info) =>
        {
            // When the callback runs, the second action hasn't been sent yet and the player's data
            // already hold the new level.
            Assert.Equal(["A.first"], Server.Actions);
            Assert.Equal(7, Player.GetInt("lord.lv"));
            // Half a second is added before the division, so that the few milliseconds since the
            // reply round to the server's second, 1800000000.
            m_answers.Add($"{error} {info} {(TimeMgr.instance.GetTimeStampMilli() + 500) / 1000}");
        });
        Bridge.Request("A.second", null, Hear);
        Assert.True(IsLoading);

        Step(0.5f);

        Assert.Equal(["""ok {"lord":{"lv":7}} 1800000000""", "A.second ok {}"], m_answers);
        Assert.Equal(["A.first", "A.second"], Server.Actions);
        Assert.Equal("""{"a":true}""", Server.Requests[0].Field("list"));
        Assert.False(IsLoading);
    }

    [Fact]
    public void A_lost_connection_is_tried_again_after_longer_and_longer_pauses_without_a_word()
    {
        // Three losses in a row stay below the limit of four tries. Two requests are out after 0.5
        // s, the third by 1.5 s, and the fourth, which gets through, by 4.5 s.
        Server.Cut(2);
        Server.Fail(1, HttpStatusCode.BadGateway, reason: "");
        Bridge.Request("A.act", new(), Hear);
        Bridge.Request("A.next", new(), Hear);
        Step(0.5f);
        Assert.Equal(2, Server.Requests.Count);
        Assert.True(IsLoading);
        Step(1);
        Assert.Equal(3, Server.Requests.Count);
        Step(3);

        Assert.Equal(["A.act ok {}", "A.next ok {}"], m_answers);
        // Four tries of A.act and one of A.next make five requests, and each has an
        // act_unique_version of its own, repeated tries included.
        Assert.Equal(5, Server.Requests.Select(request => request.Field("act_unique_version")).Distinct().Count());
        Assert.Empty(Told);
    }

    [Fact]
    public void After_four_tries_the_player_decides_and_all_others_wait()
    {
        // The failures are queued before the cuts, so the first round of four tries ends with
        // service_notice_2 and the second with service_notice_1.
        Server.Fail(4);
        Server.Cut(4);
        Bridge.Request("A.act", new(), Hear);
        Bridge.Request("A.next", new(), Hear);
        Step(AllTries);
        Assert.Equal(["notice service_notice_2"], Told);
        // A.next hasn't been sent at all, and the sign of waiting is gone while the notice is
        // open.
        Assert.Equal(["A.act", "A.act", "A.act", "A.act"], Server.Actions);
        Assert.False(IsLoading);

        // Closing the notice starts another round of tries for the same action; it doesn't drop
        // it.
        CloseNotice();
        Step(AllTries);
        Assert.Equal(["notice service_notice_2", "notice service_notice_1"], Told);

        CloseNotice();
        Step(1);
        Assert.Equal(["A.act ok {}", "A.next ok {}"], m_answers);
    }

    /// <summary>
    /// Each row has the reply, whether the caller handles errors himself, what the player is told,
    /// and what the caller hears. A caller who handles errors gets the whole reply as his data and
    /// the player is told nothing. A reply without msg, or one that is no JSON object, counts as
    /// damaged and reaches no callback, whatever isHandleError says.
    /// </summary>
    [Theory]
    [InlineData("""{"msg":"poor","info":{"n":1}}""", false, "refused poor", "")]
    [InlineData("""{"msg":"poor","info":{"n":1}}""", true, "", """A.act poor {"msg":"poor","info":{"n":1}}""")]
    [InlineData("""{"msg":"err_login"}""", false, "goto UserPlatformLogin", "")]
    [InlineData("""{"msg":"err_code_1"}""", false, "notice err_code_1", "")]
    [InlineData("""{"time":5}""", false, "box The server's answer was damaged. (Error Code: 2020, Error String:A.act)", "")]
    [InlineData("<html>", true, "box The server's answer was damaged. (Error Code: 2020, Error String:A.act)", "")]
    [InlineData("[]", false, "box The server's answer was damaged. (Error Code: 2020, Error String:A.act)", "")]
    public void Refusals_and_pages_are_told_once_and_let_the_next_action_go(string reply, bool isHandleError, string told, string answer)
    {
        // What can't be read is asked for again.
        Server.Reply([.. Enumerable.Repeat(reply, told.StartsWith("box") ? 4 : 1)]);
        Bridge.Request("A.act", new(), Hear, isHandleError: isHandleError);
        Bridge.Request("A.next", new(), Hear);
        Step(AllTries);

        Assert.Equal(told.Replace("Error_Json", Localization.Get("Error_Json")), string.Join(", ", Told));
        // An empty answer means that A.act's callback isn't called, so that only A.next is left in
        // the list.
        Assert.Equal([.. answer == "" ? [] : (string[])[answer], "A.next ok {}"], m_answers);
        if (told.StartsWith("box"))
            Expect("jsonError");
    }

    [Fact]
    public void Whoever_has_to_know_of_a_refusal_hears_it_after_the_player()
    {
        // Two replies are queued for three questions. The third gets the server's plain ok, which
        // is told to the caller alone.
        Server.Reply("""{"msg":"poor"}""", """{"msg":"err_login"}""");
        for (var i = 0; i < 3; i++)
            Game.Ask("A.act", null, (error, _) => Told.Add(error));
        Step(0.5f);
        Assert.Equal(["refused poor", "poor", "goto UserPlatformLogin", "err_login", "ok"], Told);
    }

    [Fact]
    public void A_refusal_renews_the_open_pages_but_not_when_it_is_theirs()
    {
        // The renewal itself asks the server and is refused too. If that refusal renewed the pages
        // again, the two would call each other without end, so a request made within Quietly is
        // neither told nor followed by a renewal.
        NetLinks.RenewPages = () =>
        {
            Told.Add("renew");
            ZemBridge.Quietly(() => Bridge.Request("A.view", null, Hear));
        };
        Server.Reply("""{"msg":"sold_out"}""", """{"msg":"err_code_9"}""");
        Bridge.Request("A.buy", null, Hear);
        Step(0.5f);
        Assert.Equal(["refused sold_out", "renew"], Told);
        Assert.Equal(["A.buy", "A.view"], Server.Actions);
    }

    [Fact]
    public void The_way_back_to_the_login_is_closed_during_the_update()
    {
        // The same reply leads to "goto UserPlatformLogin" in other states; here nothing may be
        // told.
        State = "Update";
        Server.Reply("""{"msg":"err_login"}""");
        Bridge.Request("A.act");
        Step(0.5f);
        Assert.Empty(Told);
        Expect("wrong behavoirour");
    }

    [Fact]
    public void Only_what_nobody_waits_for_is_given_up()
    {
        // Twelve cuts are four tries for each of the three requests, so the thirteenth request,
        // made after the notice is closed, gets through.
        Server.Cut(12);
        Bridge.Request("A.quiet", new(), Hear, isHandleNetError: false);
        Step(AllTries);
        Bridge.Request("A.report", new(), Hear, isHandleError: true, msg_block: false);
        Step(AllTries);
        Bridge.Request("A.deed", new(), Hear, isHandleError: true);
        Step(AllTries);
        Assert.Equal(["leave battle", "notice service_notice_1"], Told);
        Assert.Equal(["A.report no way there {}"], m_answers);

        CloseNotice();
        Step(0.5f);
        Assert.Equal("A.deed ok {}", m_answers[^1]);
        // All five tries of A.deed share one request_id, unlike act_unique_version, which changes
        // with each try.
        Assert.Single(Server.Requests.Where(static request => request.Action == "A.deed")
            .Select(static request => request.Field("request_id")).Distinct());
    }

    [Fact]
    public void Whoever_waits_for_an_unreadable_reply_is_told()
    {
        // Four pages use up all tries. A callback would hear nothing now, but whoever awaits
        // RequestAsync must get a result, or his coroutine would never end.
        Server.Reply("<html>", "<html>", "<html>", "<html>");
        var waiting = Bridge.StartCoroutine<ReqResult>(Bridge.RequestAsync("A.act"));
        Step(AllTries);
        Assert.Equal("jsonError", waiting.Value?.error);
        Expect("jsonError");
    }

    [Fact]
    public void A_damaged_answer_or_a_failing_handler_holds_nobody_up()
    {
        // The time is no number and info is a list instead of an object. The caller still gets ok
        // with empty data.
        Server.Reply("""{"msg":"ok","time":"soon","info":[]}""", """{"msg":"ok"}""");
        Bridge.Request("A.odd", new(), Hear);
        Bridge.Request("A.act", JsonTree.Empty, (_, _, _, _) => throw new InvalidOperationException("clumsy"));
        Bridge.Request("A.next", new(), Hear);
        Step(0.5f);
        Assert.Equal(["A.odd ok {}", "A.next ok {}"], m_answers);
        Expect("soon");
        Expect("clumsy");
    }

    [Fact]
    public void Background_requests_hold_no_others_up()
    {
        var late = new TaskCompletionSource();
        // Wait(0) returns at once, so the reply's head comes immediately while its body is held
        // back until late is set.
        Server.Replies.Enqueue(() => { late.Task.Wait(0); return new(HttpStatusCode.OK) { Content = new LateContent(late.Task) }; });
        Bridge.Request("A.slow", new(), Hear, msg_block: false);
        Bridge.Request("A.next", new(), Hear);
        Step(0.5f);
        Assert.Equal(["A.next ok {}"], m_answers);

        late.SetResult();
        // The rest of the body arrives through asynchronous continuations, so the test steps until
        // the answer is there and not for a fixed time.
        StepUntil(() => m_answers.Count == 2);
    }

    [Fact]
    public void A_step_of_the_guide_goes_along_once()
    {
        GlobalManager.root.AddComponent<GuideManager>()
            .CompleteGuideStep(new("G1", JsonTree.Create("isRecord", 1, "recordId", "RecordId_7")), false);
        // The cut takes the first try of A.act. The step has to go along with the second as well
        // and is dropped only after an answer, so A.next carries none.
        Server.Cut(1);
        Bridge.Request("A.act");
        Bridge.Request("A.next");
        Step(0.5f);
        Assert.Equal(["RecordId_7", "RecordId_7", ""], Server.Requests.Select(request => request.Field("guide_id")));
    }

    void Hear(string url, JsonTree req, string error, JsonTree data) => m_answers.Add($"{url} {error} {data}");

    /// <summary>
    /// A body that isn't written before the given task is done, which lets a test decide when a
    /// reply ends.
    /// </summary>
    sealed class LateContent(Task ready) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            await ready;
            await stream.WriteAsync("""{"msg":"ok"}"""u8.ToArray());
        }

        /// <summary>
        /// Sets the length to 0 and returns false, which tells HttpContent that the length isn't
        /// known beforehand.
        /// </summary>
        protected override bool TryComputeLength(out long length) => (length = 0) != 0;
    }
}
