namespace Crownmere.Server;

/// <summary>All that was written to a lord: a whole mail under each id, the oldest first.</summary>
public sealed class Mailbox : Record;

/// <summary>The mail that lords get, and what they do with it.</summary>
[Answers("MailAction")]
public sealed partial class MailActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// How many mails of a category a lord may have; the oldest of those that come most often make room, but for those that he keeps or
    /// that hold a gift. Of mails that share a row of the list, which are reports of the same kind, only the last ones stay, and so it is
    /// with the battles of allies.
    /// </summary>
    const int Most = 200, MostInRow = 20;

    const int HoursBetween = 5, VeteranFriends = 4;

    /// <summary>What only readers need to know of a mail, and lists do without.</summary>
    static readonly string[] s_body = ["content", "content_arr", "param", "reward", "question_list", "survey", "arr_con", "con"];

    /// <summary>What awaits a new lord.</summary>
    static readonly string[] s_first = ["survey", "welcome"];

    readonly Records<Mailbox> m_boxes = new(server, "mail");

    /// <summary>The first mail is there before the lord looks for it.</summary>
    public override void Prepare(Player player)
    {
        player.Default("ccp_shop_mail", 1);
        if (player.HasAccount && player.Notes.GetInt("mails") == 0)
            foreach (var name in s_first)
                Send(player, Server.Tables.Row("mail", name));
    }

    /// <summary>All that a mail can be, one every few hours.</summary>
    public override void MakeVeteran(Player player)
    {
        var names = Server.Tables["mail"].GetKeys().Except(s_first).ToList();
        foreach (var (i, name) in names.Index())
        {
            var mail = Sample(player, name);
            var sent = Now - (names.Count - i) * HoursBetween * 3600L;
            (mail["date"], mail["time"]) = (sent, sent);
            Send(player, mail);
        }
        foreach (var lord in Neighbours.Around(player).TakeLast(VeteranFriends))
            WriteBack(JsonTree.Create("from", lord.Id, "to", player.Id, "text", ""));
    }

    public override void Welcome(Player player)
    {
        BringOrders(player);
        TellCounts(player);
    }

    [Command("<name>: everyone who is here gets a mail of the table \"mail\"; without a name it says which there are")]
    public string mail(string arguments)
    {
        if (!Server.Tables["mail"].ContainsKey(arguments))
            return string.Join(' ', Server.Tables["mail"].Keys);
        foreach (var player in Server.Players.TakePresent())
            Send(player, Sample(player, arguments));
        return "";
    }

    /// <summary>The mails of a category. Hunts stand together in one row, and so do attacks of rebels.</summary>
    public JsonTree getMailInfo(Player player, JsonTree request)
    {
        var (category, list) = (request.Number("type"), new JsonTree());
        foreach (var mail in Mails(player).Where(mail => (int)CategoryOf(mail) == category))
        {
            if (mail.GetString("row") is { Length: > 0 } row)
                AddToRow(list, row, mail);
            else
                list[mail.GetString("id")] = Brief(Address(player, mail));
        }
        return JsonTree.Create("mail_type", category, "mail", list);
    }

    /// <summary>The whole mail, which counts as read from now on.</summary>
    public JsonTree readMail(Player player, JsonTree request)
    {
        var mail = Take(player, request.Id("mail"));
        mail["fn"] = 1;
        TellCounts(player);
        return Address(player, mail);
    }

    public void SetAllMailRead(Player player, JsonTree request)
    {
        foreach (var mail in TakeAll(player, Selected(request.Tree("mail_json"))))
            mail["fn"] = 1;
        TellCounts(player);
    }

    public JsonTree getMailReward(Player player, JsonTree request)
    {
        var mail = Take(player, request.Id("mail"));
        if (mail.GetInt("reward_fn") == 0 || MailKinds.IsSurvey(mail))
            throw new Refusal(Refusal.BadRequest);
        var goods = Claim(player, mail);
        TellCounts(player);
        return JsonTree.Create("reward", mail["reward"], "syncItem", goods);
    }

    /// <summary>Takes what many mails hold. The selection may hold mails without a gift, which are only marked as read.</summary>
    public JsonTree getMultiMailReward(Player player, JsonTree request)
    {
        var mails = TakeAll(player, request.Ids("mail"));
        var rewards = new JsonTree();
        var hadSurvey = mails.Exists(static mail => MailKinds.IsSurvey(mail) && mail.GetInt("reward_fn") == 1);
        foreach (var mail in mails.Where(static mail => !MailKinds.IsSurvey(mail)))
        {
            if (mail.GetInt("reward_fn") == 1)
                rewards.AddNumberic(mail.GetSubJsonTree("reward")!);
            (mail["fn"], mail["reward_fn"]) = (1, 0);
        }
        TellCounts(player);
        // Whoever gets something else needs no reason why a survey still waits.
        var isReason = hadSurvey && rewards.Count == 0;
        return JsonTree.Create("getreward_arr", rewards, "had_survey", isReason ? 1 : 0, "syncItem", player.Receive(rewards));
    }

    /// <summary>Throws mails away. A gift that nobody has taken would be lost with its mail, so such a mail stays.</summary>
    public void delMail(Player player, JsonTree request)
    {
        foreach (var mail in TakeAll(player, Selected(request.Tree("mail_json"))))
        {
            if (mail.GetInt("reward_fn") == 1)
                throw new Refusal("mail_function_385");
            BoxOf(player).State.Remove(mail.GetString("id"));
        }
        TellCounts(player);
    }

    public JsonTree? doCollect(Player player, JsonTree request) => Keep(player, request.Id("mail"), true);

    public JsonTree? cancelCollect(Player player, JsonTree request) => Keep(player, request.Id("mail"), false);

    /// <summary>Sends a plain mail of the game itself.</summary>
    /// <param name="text">The text's key; its title has the same with "_title" behind it.</param>
    /// <param name="reward">What the lord may take out of it: items and how many.</param>
    /// <param name="words">What fills {0}, {1}… of the text.</param>
    internal void Send(Player to, string text, JsonTree? reward = null, params List<MailWord> words) =>
        Send(to, Letter(text, reward, words));

    /// <summary>A plain mail that may be sent later.</summary>
    internal static JsonTree Letter(string text, JsonTree? reward = null, params List<MailWord> words)
    {
        var mail = JsonTree.Create("preview1", Line(text + "_title"), "content", Line(text, words));
        if (reward is not null)
            mail["reward"] = reward;
        return mail;
    }

    /// <summary>Sends what a lord has left; nothing when that is nothing.</summary>
    internal void SendGoods(Player to, string text, JsonTree goods, params List<MailWord> words)
    {
        if (goods.Count > 0)
            Send(to, text, goods, words);
    }

    /// <summary>Sends a mail whose reader shows more than its text.</summary>
    /// <param name="name">Its texts' keys are "mail_" and this, with "_title" and "_line" behind them.</param>
    /// <param name="more">What else belongs to it, such as "param".</param>
    /// <param name="words">What fills the places of its text and of its line in the list.</param>
    internal void Send(Player to, string name, MailKind kind, JsonTree more, params List<MailWord> words)
    {
        var mail = JsonTree.Create("tp", (int)kind, "preview1", Line($"mail_{name}_title"), "preview2", Line($"mail_{name}_line", words),
            "content", Line("mail_" + name, words));
        mail.Merge(more);
        Send(to, mail);
    }

    /// <summary>
    /// Sends plain news that come in many times a day: one mail says all of it. The later ones change its words, and it is new again.
    /// </summary>
    internal void SendOnceADay(Player to, string text, params List<MailWord> words)
    {
        if (Mails(to).FirstOrDefault(mail => mail.GetString("content.key") == text
            && mail.GetInt64("date") >= Server.Clock.DayOf(Now)) is not { } earlier)
        {
            Send(to, text, null, words);
            return;
        }
        var mail = Take(to, earlier.GetString("id"));
        (mail["content"], mail["fn"], mail["date"], mail["time"]) = (Line(text, words), 0, Now, Now);
        TellCounts(to);
    }

    /// <summary>Puts a mail into a lord's box. What every mail has is added: its id, its time, whether it holds a gift.</summary>
    /// <param name="mail">
    /// Its category is "type" and its kind "tp"; "row" names the row of the list that it shares with others. Without "fn" it is unread.
    /// </param>
    internal void Send(Player to, JsonTree mail)
    {
        // Nobody opens the letters of a lord whom the server plays.
        if (!to.HasAccount)
            return;
        var (box, whole) = (BoxOf(to), Put(to, mail));
        var id = whole.GetString("id");
        // Reports make room for reports, so no letter is lost to them.
        var (category, row) = (CategoryOf(whole), whole.GetString("row"));
        var alike = Mails(to).Where(old => CategoryOf(old) == category && old.GetString("row") == row).ToList();
        // Gifts stay until they are fetched. Among nothing else the new mail would be the first to go.
        var mayGo = alike.FindAll(old => old.GetInt("reward_fn") == 0 && old.GetString("id") != id);
        var isRow = row != "" || category == EnumEmailType.UnionBattleEmail;
        for (var many = alike.Count - (isRow ? MostInRow : Most); many > 0 && mayGo.Count > 0; many--)
        {
            // What somebody causes again and again pushes out nothing else.
            var old = mayGo.GroupBy(mail => isRow ? "" : mail.GetString("preview1.key")).MaxBy(static same => same.Count())!.First();
            mayGo.Remove(old);
            box.State.Remove(old.GetString("id"));
        }
        TellCounts(to);
    }

    /// <summary>A lord of the server shows his allies a report, once a day. He keeps the last one.</summary>
    internal void Boast(Player lord, JsonTree report)
    {
        if (lord.Notes.GetInt64("boasted") == Server.Clock.NextMidnight)
            return;
        lord.Notes["boasted"] = Server.Clock.NextMidnight;
        BoxOf(lord).State.Clear();
        var card = Share(lord, Put(lord, report).GetString("id"));
        card["chatType"] = ChatCard.Report;
        Group<ChatActions>().Say(lord, ChatActions.Allies, "", card);
    }

    JsonTree Put(Player to, JsonTree mail)
    {
        var id = $"M{to.Notes.AddInt("mails", 1)}";
        var whole = JsonTree.Create("id", id, "mid", id, "type", (int)EnumEmailType.SystemEmail, "tp", (int)MailKind.Plain,
            "date", Now, "time", Now, "fn", 0, "reward_fn", mail.GetSubJsonTree("reward") is { Count: > 0 } ? 1 : 0);
        whole.Merge(mail.Clone());
        BoxOf(to).State[id] = whole;
        return whole;
    }

    /// <summary>Lets others read a report, and gives the card that leads them there.</summary>
    internal JsonTree Share(Player owner, string id)
    {
        var report = Take(owner, id);
        report["shared"] = 1;
        return JsonTree.Create("battle_id", id, "type", report["type"], "titleKey", report["preview2"] ?? report["preview1"]);
    }

    /// <summary>A report that its owner has shared.</summary>
    internal JsonTree Shared(Player owner, string id) =>
        m_boxes.Find(owner.Id)?.State.GetSubJsonTree(id) is { } report && report.GetInt("shared") == 1
            ? report
            : throw new Refusal("report_gone");

    /// <summary>A line of a mail: a text's key and what fills its places.</summary>
    internal static JsonTree Line(string key, params List<MailWord> words)
    {
        var line = JsonTree.Create("key", key, "replace", words.ConvertAll(static word => word.Text));
        if (words.Index().Where(static word => !word.Item.IsKey).Select(static word => word.Index).ToList() is { Count: > 0 } names)
            line["names"] = names;
        return line;
    }

    static EnumEmailType CategoryOf(JsonTree mail) =>
        mail.GetInt("kept") == 1 ? EnumEmailType.CollectEmail : (EnumEmailType)mail.GetInt("type");

    static IEnumerable<string> Selected(JsonTree selection) => selection.GetKeys().SelectMany(selection.Ids).Distinct();

    /// <summary>A mail of the table. In a report, its reader stands on his side; his name and his place are left open there.</summary>
    internal JsonTree Sample(Player reader, string name)
    {
        var mail = Server.Tables.Row("mail", name).Clone();
        if (mail.GetSubJsonTree("content_arr") is { } report && report.GetSubJsonTree(report.GetString("side")) is { } own
            && own.GetSubJsonTree("lord") is { Count: 0 })
            own["lord"] = Group<ArmyReports>().Describe(reader);
        var (k, x, y) = Castles.Place(reader);
        if (mail.GetStringList("preview1.replace") is [""])
            mail.SetStringList("preview1.replace", [$"K:{k} X:{x} Y:{y}"]);
        if (mail.GetString("pos", "away") == "")
            mail["pos"] = $"K:{k} X:{x} Y:{y}";
        if (mail.GetStringList("preview2.replace") is { Count: > 0 } words)
            mail["preview2"] = Line(mail.GetString("preview2.key"),
                words.ConvertAll(word => word == "" ? reader.Name : new MailWord(word, IsKey: true)));
        return mail;
    }

    static JsonTree Brief(JsonTree mail)
    {
        var brief = new JsonTree();
        foreach (var (key, value) in mail)
            if (!s_body.Contains(key))
                brief[key] = value;
        // A battle without defenders is called otherwise.
        if (mail.GetInt("content_arr.build_empty") == 1)
            brief.SetInt("content_arr.build_empty", 1);
        return brief;
    }

    static void AddToRow(JsonTree list, string row, JsonTree mail)
    {
        var whole = list.GetSubJsonTree(row) ?? JsonTree.Create("id", row, "type", mail["type"], "tp", mail["tp"], "fn", 1, "reward_fn", 0,
            "preview1", Line(row + "_title"));
        list[row] = whole;
        (whole["date"], whole["preview2"]) = (mail["date"], mail["preview2"]);
        whole["fn"] = Math.Min(whole.GetInt("fn"), mail.GetInt("fn"));
        whole["reward_fn"] = Math.Max(whole.GetInt("reward_fn"), mail.GetInt("reward_fn"));
        var brief = Brief(mail);
        brief["reward"] = mail["reward"];
        whole.SetSubJsonTreeList("mail_list", [brief, .. whole.GetSubJsonTreeList("mail_list")]);
    }

    static List<JsonTree> Claim(Player player, JsonTree mail)
    {
        (mail["fn"], mail["reward_fn"]) = (1, 0);
        return player.Receive(mail.GetSubJsonTree("reward"));
    }

    IEnumerable<JsonTree> Mails(Player player) => m_boxes.Find(player.Id)?.State.Values.OfType<JsonTree>() ?? [];

    Mailbox BoxOf(Player player) => m_boxes.Find(player.Id) is { } box ? m_boxes.Take(box) : m_boxes.Create(player.Id);

    JsonTree Take(Player player, string id) => BoxOf(player).State.GetSubJsonTree(id) ?? throw new Refusal("report_gone");

    /// <summary>Of many mails those that are still there. A report may have made room for a later one while the player looked on.</summary>
    List<JsonTree> TakeAll(Player player, IEnumerable<string> ids) =>
        [.. ids.Select(BoxOf(player).State.GetSubJsonTree).OfType<JsonTree>()];

    JsonTree? Keep(Player player, string id, bool isKept)
    {
        Take(player, id)["kept"] = isKept ? 1 : 0;
        TellCounts(player);
        return null;
    }

    /// <summary>The client shows these numbers and never lowers them by itself.</summary>
    void TellCounts(Player player)
    {
        var unread = Mails(player).Where(static mail => mail.GetInt("fn") == 0).CountBy(CategoryOf).ToDictionary();
        player.Tell([.. MailCategories.Counts.Select(count => (count.Value, unread.GetValueOrDefault(count.Key)))]);
    }
}
