namespace Crownmere;

/// <summary>
/// Takes in what the server answers to an action, whichever way it came: sets the game's clock, updates the player's data and
/// says what was refused.
/// </summary>
static class ServerReply
{
    const string Serial = "serial";

    const long LargestClockError = 10_000;

    static ZemSocketController? Socket => GlobalManager.main_actor?.GetComponent<ZemSocketController>();

    static bool HasGivenWay => Socket is { hasGivenUp: true };

    /// <summary>"ok" or the code of the refusal, which is also a text key.</summary>
    public static string Code(JsonTree reply)
    {
        if (reply.GetString("msg") == "success")
            reply["msg"] = HttpController.Ok;
        return reply.GetString("msg");
    }

    /// <summary>The reply in a text; null when it was damaged, or comes from something else on the line.</summary>
    public static JsonTree? Read(string text) => JsonTree.Parse(text) is { } reply && Code(reply) != "" ? reply : null;

    /// <summary>Numbers what the server tells, see <see cref="NetFrame.Serial"/>; 0 when it doesn't.</summary>
    public static int Word(JsonTree reply) => reply.GetInt(Serial);

    /// <summary>Applies a good reply and gives its "info", empty when it has none; null when it can't be taken over.</summary>
    /// <param name="way">Marks the way that the reply took, for reports.</param>
    public static JsonTree? Apply(JsonTree reply, string action, string way)
    {
        var info = reply.GetSubJsonTree("info");
        try
        {
            SetClock(reply, way);
            if (info is not null)
                PropController.TakeIn(Word(reply), () => ZemBridge.UpdatePropertySet(info, action));
            // Bonuses that have changed meanwhile stand beside what was asked for, which features may keep as it is.
            if (reply.GetSubJsonTree("update_buff") is { } bonuses)
                PropController.TakeIn(Word(reply), () => ZemBridge.UpdatePropertySet(JsonTree.Create("update_buff", bonuses), action));
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            return null;
        }
        return info ?? JsonTree.Empty;
    }

    /// <summary>
    /// Takes over all that the action has changed in the player's data, when whoever asked for it has done what he does with his answer.
    /// </summary>
    public static void TakeNews(JsonTree? reply)
    {
        if (reply?.GetSubJsonTree("news") is { } news)
            PropController.TakeIn(Word(news), () => GlobalManager.main_actor?.GetComponent<WorldController>()?.TakeNews(news));
    }

    /// <summary>
    /// Says that a reply can't be read, with a number that tells the ways apart. What it told is missing from then on, so the player logs
    /// in anew.
    /// </summary>
    public static void Unreadable(string action, string text, int number)
    {
        NetLinks.ShowBox($"{Localization.Get("Error_Json")} (Error Code: {number}, Error String:{action})", BackToLogin);
        GlobalManager.LogException(new InvalidDataException($"{action}\n jsonError {text}"));
    }

    /// <summary>Does what a refusal asks for: back to the log-in, or a word to the player.</summary>
    /// <param name="isAsked">The player has asked for it. What open pages ask for by themselves would else be refused for ever.</param>
    public static void Refused(string code, JsonTree reply, bool isAsked = true)
    {
        if (code == "err_login" && reply.GetBool("info.other_device"))
            GiveWay();
        else if (code == "err_login")
        {
            if (!HasGivenWay)
                BackToLogin();
        }
        else if (code is "err_code_1" or "err_code_3")
            NetLinks.ShowNotice(code, BackToLogin);
        else if (isAsked)
        {
            NetLinks.ServerRefused(code, reply);
            NetLinks.RenewPages();
        }
    }

    /// <summary>
    /// The player goes on elsewhere; a log-in from here would throw him out there. He is told once, whether the socket or an answer says
    /// so first.
    /// </summary>
    public static void GiveWay()
    {
        if (HasGivenWay)
            return;
        Socket?.GiveUp();
        NetLinks.ShowNotice("tcp_msg_10011", static () =>
        {
            if (!GlobalManager.isQuitting)
                NetLinks.GotoState("Update");
        });
    }

    static void BackToLogin()
    {
        if (NetLinks.CurrentState() == "Update" || GlobalManager.isQuitting)
            GlobalManager.LogError("wrong behavoirour updatestate->login state"); // sic
        else
            NetLinks.GotoState("UserPlatformLogin");
    }

    static void SetClock(JsonTree reply, string way)
    {
        var seconds = reply.GetInt64("time");
        if (seconds == 0)
            return;
        TimeMgr.instance.SyncServerTime(seconds);
        var error = TimeMgr.instance.milliDelta;
        if (GlobalManager.is_mine_war_map && Math.Abs(error) > LargestClockError)
            GlobalManager.LogException(new InvalidDataException($"SyncServerTime {way}, time: {seconds} milliDelta: {error}"
                + $" serverTime: {GlobalManager.serverUTCTime} DateTime.Now: {DeviceClock.Now} resp: {reply}"));
    }
}
