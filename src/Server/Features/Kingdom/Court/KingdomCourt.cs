namespace Crownmere.Server;

/// <summary>What a king does for his kingdom: titles and gifts, his word, boons for all, and amnesty.</summary>
[Answers("WorldwarAction")]
public sealed partial class KingdomCourt(GameServer server) : ActionGroup(server)
{
    const string Word = "kings_word", Boons = "boons";

    /// <summary>How often a king speaks to his kingdom in a day, and how long he waits between.</summary>
    const int WordsADay = 3, Pause = Span.Hour;

    const string IsHoarse = "kingdom_word_waits", IsRunning = "kingdom_boon_runs";

    /// <summary>The boons of a kingdom reach all who are at home there.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (!player.HasAccount)
            return;
        foreach (var boon in RunningIn(MoveActions.HomeOf(player)))
        {
            var effects = Server.Tables["tolvar_kingdom_buff"].GetTree($"{boon.GetString("id")}.effect");
            foreach (var key in effects.Keys)
                buffs[key] = buffs.GetDouble(key) + effects.GetDouble(key);
        }
    }

    public JsonTree? kingdomTitleView(Player player, JsonTree request) =>
        Courts.ViewOf(Courts.Of(Kingdoms.Of(request.Number("k")).Number, Courts.OfKingdom));

    public void kingdomTitle(Player player, JsonTree request) =>
        Courts.Give(player, TakeCourt(player), request.Id("id"), Subject(player, request));

    public void kingdomTitleCancel(Player player, JsonTree request) => Courts.Cancel(player, TakeCourt(player), request.Id("id"));

    public JsonTree? kingdomRewardView(Player player, JsonTree request) =>
        Courts.GiftsOf(Courts.Of(Kingdoms.Of(request.Number("k")).Number, Courts.OfKingdom));

    public void kingdomReward(Player player, JsonTree request) =>
        Courts.Reward(player, TakeCourt(player), request.Id("id"), Subject(player, request));

    /// <summary>What the king has said last, and when he may speak again.</summary>
    public JsonTree? KingdomMessageView(Player player, JsonTree request)
    {
        var word = Kingdoms.Of(request.Number("k")).Notes.GetTree(Word);
        return JsonTree.Create("message", word.GetString("text"), "release_num", WordsADay - SaidToday(word),
            "next_time", word.GetInt64("time") == 0 ? 0 : word.GetInt64("time") + Pause);
    }

    /// <summary>What the king of a kingdom has said last.</summary>
    internal string WordOf(int k) => Kingdoms.Of(k).Notes.GetTree(Word).GetString("text");

    public void kingdomMessage(Player player, JsonTree request)
    {
        // With each bracket comes a sign that nobody sees.
        var text = PlayerText.Clean(request.Text("msg", 2 * Server.Tables["text_length"].GetInt("kingdom_announcement.length"))).Trim();
        var k = CheckKing(player);
        var word = Kingdoms.Of(k).Notes.GetTree(Word);
        if (text == "")
            throw new Refusal(Refusal.BadRequest);
        if (SaidToday(word) >= WordsADay || Now < word.GetInt64("time") + Pause)
            throw new Refusal(IsHoarse);
        Say(k, text, SaidToday(word) + 1);
        Proclaim(player, k, text);
    }

    /// <summary>The boons of a kingdom: since when and until when they help.</summary>
    public JsonTree? KingdomEnhanceView(Player player, JsonTree request) =>
        JsonTree.Create("enhance", RunningIn(Kingdoms.Of(request.Number("k")).Number).ToList());

    public void kingdomEnhance(Player player, JsonTree request)
    {
        var (k, id) = (CheckKing(player), request.Id("id"));
        var row = Server.Tables.Row("tolvar_kingdom_buff", id);
        if (RunningIn(k).Any(boon => boon.GetString("id") == id))
            throw new Refusal(IsRunning);
        foreach (var (item, count) in row.GetSubJsonTree("consume")!)
            Prices.TakeOrBuy(player, item, Convert.ToInt64(count));
        Begin(player, k, id);
    }

    public void kingdomPardon(Player player, JsonTree request) => Group<PrisonActions>().Pardon(player, CheckKing(player));

    /// <summary>A boon is over. All whom it helped are told.</summary>
    internal void EndBoon(JsonTree about) => Renew(about.GetInt("k"));

    void Say(int k, string text, int today) => Kingdoms.Take(k).Notes.SetSubJsonTree(Word,
        JsonTree.Create("text", text, "time", today == 0 ? 0 : Now, "today", today, Spoken, Now));

    /// <summary>All lords of a kingdom hear and read what their king says.</summary>
    void Proclaim(Player king, int k, string text)
    {
        NoticeActions.Publish(Subjects(k), NoticeKind.KingsWord, "str", text);
        var mail = Server.Tables["mail"].GetSubJsonTree("king")!.Clone();
        mail["content"] = MailActions.Line(mail.GetString("content.key"), king.Name, $"{k}", text);
        foreach (var lord in TakeLords(k))
            Mail.Send(lord, mail);
    }

    /// <summary>Who hears at once what happens in a kingdom.</summary>
    IEnumerable<Player> Subjects(int k) => Server.Players.Present.Where(lord => MoveActions.HomeOf(lord) == k);

    /// <summary>All who play in a kingdom, also those who sleep.</summary>
    List<Player> TakeLords(int k) =>
        Server.Players.WithAccount.Where(lord => MoveActions.HomeOf(lord) == k).ToList().ConvertAll(Server.Players.Take);

    void Begin(Player king, int k, string boon)
    {
        var end = Now + Server.Tables["tolvar_kingdom_buff"].GetInt64(boon + ".time");
        Kingdoms.Take(k).Notes.SetSubJsonTree($"{Boons}.{boon}", JsonTree.Create("id", boon, "sTime", Now, "eTime", end));
        Server.Agenda.Add(end, EndBoon, JsonTree.Create("k", k));
        NoticeActions.Publish(Subjects(k), NoticeKind.BoonBegun, "str", king.Name, "kingdom_buff", boon);
        Renew(k);
    }

    /// <summary>Reckons the bonuses of all lords anew.</summary>
    internal void Renew(int k) => TakeLords(k).ForEach(Server.Standing.Renew);

    IEnumerable<JsonTree> RunningIn(int k) => (Kingdoms.Find(k)?.Notes.GetSubJsonTree(Boons) ?? JsonTree.Empty).Values.OfType<JsonTree>()
        .Where(boon => boon.GetInt64("eTime") > Now);

    int SaidToday(JsonTree word) => Server.Clock.DayOf(word.GetInt64("time")) == Server.Clock.DayOf(Now) ? word.GetInt("today") : 0;

    int CheckKing(Player player)
    {
        var court = TakeCourt(player);
        return court.Ruler == player.Id ? court.K : throw new Refusal(Courts.NotRuler);
    }

    Court TakeCourt(Player player) => Courts.Take(MoveActions.HomeOf(player), Courts.OfKingdom);

    /// <summary>A lord of the player's own kingdom.</summary>
    Player Subject(Player player, JsonTree request)
    {
        var lord = Alliances.ByKey(request.Id("uid"));
        return MoveActions.HomeOf(lord) == MoveActions.HomeOf(player) ? lord : throw new Refusal("notice_player_absent");
    }
}
