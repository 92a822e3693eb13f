using ZemPb3;

namespace Crownmere.Server;

/// <summary>Rulers, and what they give to other lords: titles that help or hinder, and gifts.</summary>
public sealed class Courts(GameServer server) : ActionGroup(server)
{
    internal const string NotRuler = "clan_power36", Resting = "nominate_tips2", HasTitle = "err_code_10012", HadGift = "court_gift_given";

    internal static readonly CourtKind OfKingdom =
        new("king", "tolvar_kingdom_title_new", "1", "titleId", "kingdom_title_", ("tolvar_kingdom_reward", 1));

    internal static readonly CourtKind OfRealm =
        new("holy", "ancient_holy_title", "20", "ancientTitle", "holy_title_", ("ancient_holy_reward", 2));

    internal static readonly CourtKind OfKnights = new("knights", "tarot_knights_title", "3", "tarotKnightsTitle", "tarot_knights_title_");

    static readonly CourtKind[] s_kinds = [OfKingdom, OfRealm, OfKnights];

    /// <summary>Whether a lord decides for the kingdom where he is at home, as its king or for him.</summary>
    internal bool IsKing(Player lord) => Of(MoveActions.HomeOf(lord), OfKingdom).TitleOf(lord.Id) is { } title
        && (title == OfKingdom.Top || title == WonderRules.Gatekeeper);

    /// <summary>Titles help those who hold them, and some hinder them.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var kind in s_kinds)
            foreach (var entry in player.State.GetInt("lord." + kind.Worn) is > 0 and var title ? EntriesOf(kind, $"{title}") : [])
                foreach (var effect in entry.GetSubJsonTree("effect_show")?.GetKeys() ?? [])
                {
                    var key = $"{entry.GetString("target_f")}_{effect}";
                    buffs[key] = buffs.GetDouble(key) + entry.GetDouble("effect_show." + effect) * (entry.GetInt("judge") == 1 ? 1 : -1);
                }
    }

    /// <summary>Kings who won their throne before there were courts have one now, and those who didn't lead their allies then.</summary>
    public override void Welcome(Player player)
    {
        var k = MoveActions.HomeOf(player);
        // Where a king has left, nobody rules until the next one wins the throne.
        if (Wonders.Find(k, WonderRules.Throne) is { IsNew: false } && Of(k, OfKingdom).Given.Count == 0)
            Wonders.Enthrone(JsonTree.Create("k", k, "id", WonderRules.Throne));
        else if (Of(k, OfKingdom).Ruler == player.Id && Of(k, OfKnights).Ruler == "")
            Begin(k, OfKnights, player);
    }

    [Command("[king|holy|knights] <title>: gives everyone who is here a title, 0 being none; king 1, holy 20 and knights 3 are the rulers")]
    public void crown(string arguments)
    {
        var words = arguments.Split(' ');
        var kind = Array.Find(s_kinds, kind => kind.Key == words[0]) ?? OfKingdom;
        var title = int.Parse(words[^1]).ToString();
        foreach (var player in Server.Players.TakePresent())
        {
            var k = kind == OfRealm ? Castles.Place(player).K : MoveActions.HomeOf(player);
            if (kind == OfKingdom && title == kind.Top)
                Crown(k, player);
            else if (title == kind.Top)
                Begin(k, kind, player);
            else
            {
                Leave(player, kind, k);
                if (title != "0")
                    Put(Take(k, kind), title, player);
            }
        }
    }

    /// <summary>A court to look at.</summary>
    internal Court Of(int k, CourtKind kind) => new(Kingdoms.Of(k).Notes.GetTree(PathOf(kind)), kind, k);

    /// <summary>A court to change.</summary>
    internal Court Take(int k, CourtKind kind)
    {
        var notes = Kingdoms.Take(k).Notes;
        if (notes.GetSubJsonTree(PathOf(kind)) is null)
            notes.SetSubJsonTree(PathOf(kind), new());
        return new(notes.GetSubJsonTree(PathOf(kind))!, kind, k);
    }

    /// <summary>The king of a kingdom. Of those that nobody has seen yet, only their rows tell.</summary>
    internal Player? KingOf(int k) => Server.Players.Find(Kingdoms.Find(k) is null ? "" : Of(k, OfKingdom).Ruler);

    /// <summary>Writes into a kingdom's record who rules it, and for which alliance.</summary>
    internal void Describe(JsonTree kingdom)
    {
        var k = kingdom.GetInt("kid");
        if (KingOf(k) is not { } king)
            return;
        var throne = Wonders.Find(k, WonderRules.Throne);
        var alliance = (throne is null ? null : Wonders.AllianceOf(throne)) ?? Alliances.Of(king);
        kingdom.Merge(JsonTree.Create("name", king.Name, "cKid", MoveActions.HomeOf(king),
            "gCountryCode", king.State.GetString("lord.country_code") is { Length: > 0 } flag ? flag : kingdom.GetString("gCountryCode"),
            "gFName", alliance?.State.GetString("g_name") ?? "", "gSName", alliance?.State.GetString("g_s_name") ?? "",
            "gImg", alliance?.State.GetString("g_img") ?? ""));
    }

    /// <summary>A kingdom has a new king. He makes knights while he leads an alliance, and a player may come to that later.</summary>
    internal void Crown(int k, Player king)
    {
        Begin(k, OfKingdom, king);
        Begin(k, OfKnights, king.HasAccount || Alliances.Of(king)?.LeaderId == king.Id ? king : null);
        if (!king.HasAccount)
            Group<KingdomCourt>().Greet(k);
    }

    /// <summary>
    /// Somebody rules from now on, or nobody. His titles and gifts are all there again. Whoever has ruled before keeps his court, and has
    /// new gifts.
    /// </summary>
    internal void Begin(int k, CourtKind kind, Player? ruler)
    {
        var court = Take(k, kind);
        if (ruler is not null && court.Ruler == ruler.Id)
        {
            court.RenewGifts();
            Put(court, kind.Top, Server.Players.Take(ruler));
            return;
        }
        foreach (var title in court.Given.FindAll(title => court.HolderOf(title) != ""))
        {
            var lord = Server.Players.Take(court.HolderOf(title));
            Wear(lord, kind, 0);
            if (lord != ruler)
                Mail.Send(lord, "court_title_over", null, NameOf(kind, title));
        }
        court.Clear();
        if (ruler is not null)
            Put(court, kind.Top, Server.Players.Take(ruler));
        if (ruler is { HasAccount: false })
            Appoint(court);
    }

    /// <summary>Gives some of a court's titles to the strongest lords who live there.</summary>
    internal void Appoint(Court court)
    {
        var lords = Neighbours.In(court.K).FindAll(id => court.TitleOf(id) is null);
        foreach (var (i, title) in Titles(court.Kind).Index().Where(static title => title.Index % 3 != 2 && title.Index < 8).ToList())
            if (lords.Count > i && court.HolderOf(title) == "")
                Put(court, title, Server.Players.Take(Neighbours.Get(lords[^(i + 1)])));
    }

    /// <summary>A ruler gives one of his titles.</summary>
    internal void Give(Player ruler, Court court, string title, Player lord)
    {
        Check(ruler, court);
        if (!Titles(court.Kind).Contains(title) || lord == ruler)
            throw new Refusal(Refusal.BadRequest);
        if (court.HolderOf(title) != "" || court.FreeAt(title) > Now)
            throw new Refusal(Resting);
        if (court.TitleOf(lord.Id) is not null)
            throw new Refusal(HasTitle);
        Put(court, title, Server.Players.Take(lord));
        Write(ruler, court, title, lord, "court_title_given");
    }

    /// <summary>A ruler takes a title back. It rests for a while.</summary>
    internal void Cancel(Player ruler, Court court, string title)
    {
        Check(ruler, court);
        if (title == court.Kind.Top || court.HolderOf(title) is not { Length: > 0 } holder)
            throw new Refusal(Refusal.BadRequest);
        var lord = Server.Players.Take(holder);
        Free(court, title, lord);
        Write(ruler, court, title, lord, "court_title_taken");
    }

    /// <summary>A ruler leaves his place to another lord, who can't do the same.</summary>
    internal void HandOver(Player ruler, Court court, Player heir)
    {
        Check(ruler, court);
        if (!ruler.State.GetBool("lord.transfer") || heir == ruler)
            throw new Refusal(Refusal.BadRequest);
        Server.Players.Take(heir);
        Leave(heir, court.Kind, court.K);
        Wear(ruler, court.Kind, 0);
        Put(court, court.Kind.Top, heir);
        heir.State.SetBool("lord.transfer", false);
        Write(ruler, court, court.Kind.Top, heir, "court_title_given");
    }

    /// <summary>A ruler thanks a lord. Of each gift there are only so many, and nobody gets the same one twice.</summary>
    internal void Reward(Player ruler, Court court, string gift, Player lord)
    {
        Check(ruler, court);
        var row = Server.Tables.Row(court.Kind.Gifts.Table, gift);
        var receivers = court.ReceiversOf(gift);
        if (row.GetInt("type") != court.Kind.Gifts.Type || lord == ruler)
            throw new Refusal(Refusal.BadRequest);
        if (receivers.Contains(lord.Id) || receivers.Count >= row.GetInt("num"))
            throw new Refusal(HadGift);
        court.Reward(gift, lord.Id);
        Mail.Send(Server.Players.Take(lord), "court_gift", row.GetSubJsonTree("reward"), ruler.Name);
    }

    /// <summary>Whoever moves away for good loses what he was.</summary>
    internal void Leave(Player lord, int k)
    {
        Leave(lord, OfKingdom, k);
        Leave(lord, OfKnights, k);
    }

    /// <summary>Who holds the titles, and when the others can be given again.</summary>
    internal JsonTree ViewOf(Court court)
    {
        var (titles, free) = (new JsonTree(), new JsonTree());
        foreach (var title in court.Given)
            if (court.HolderOf(title) is { Length: > 0 } holder)
                titles[title] = CardOf(holder);
            else
                free[title] = court.FreeAt(title);
        return JsonTree.Create("titles", titles, "titleCDs", free);
    }

    /// <summary>Who has had each of the gifts.</summary>
    internal JsonTree GiftsOf(Court court)
    {
        var gifts = new JsonTree();
        foreach (var gift in Server.Tables[court.Kind.Gifts.Table].GetKeys())
            if (court.ReceiversOf(gift) is { Count: > 0 } receivers)
                gifts[gift] = receivers.ConvertAll(CardOf);
        return JsonTree.Create("rewards", gifts);
    }

    /// <summary>A lord as courts show him.</summary>
    internal JsonTree CardOf(string id)
    {
        var lord = Neighbours.Get(id);
        var card = Group<ArmyReports>().Describe(lord);
        card.Merge(JsonTree.Create("uid", lord.Key, "gSN", card["g_shortname"], "gSName", card["g_shortname"], "gName", card["gname"],
            "transfer", lord.State.GetBool("lord.transfer")));
        return card;
    }

    /// <summary>Tells those who tap a lord's city of his titles.</summary>
    internal void Describe(Player lord, MapCityDetail city)
    {
        var home = MoveActions.HomeOf(lord);
        city.TitleStr = lord.State.GetString("lord.titleId");
        city.AncientTitle = lord.State.GetString("lord.ancientTitle");
        city.AncientTitleEndTime = lord.State.GetInt("lord.ancientTitleEndTime");
        city.AncientTitleKid = lord.State.GetInt("lord.ancientTitleKid");
        if (lord.State.GetInt("lord.titleId") < 1 || Of(home, OfKingdom) is not { Ruler.Length: > 0 } court)
            return;
        var king = CardOf(court.Ruler);
        city.TitleGrantTime = $"{court.Since(city.TitleStr)}";
        if (court.Ruler != lord.Id)
            (city.TitleGrantName, city.TitleGrantGroup) = (king.GetString("name"), king.GetString("gSN"));
    }

    static string PathOf(CourtKind kind) => "courts." + kind.Key;

    static void Check(Player ruler, Court court)
    {
        if (court.Ruler != ruler.Id)
            throw new Refusal(NotRuler);
    }

    IEnumerable<JsonTree> EntriesOf(CourtKind kind, string title) =>
        Server.Tables[kind.Titles].GetSubJsonTree(title)?.Values.OfType<JsonTree>() ?? [];

    /// <summary>The titles that a ruler gives. The king's table has the bonuses of wonders too.</summary>
    List<string> Titles(CourtKind kind) => Server.Tables[kind.Titles].GetKeys()
        .FindAll(title => title != kind.Top && EntriesOf(kind, title).Any()
            && (kind != OfKingdom || EntriesOf(kind, title).First().GetInt("type") == 1));

    void Leave(Player lord, CourtKind kind, int k)
    {
        if (Of(k, kind).TitleOf(lord.Id) is { } title)
            Free(Take(k, kind), title, lord);
    }

    void Free(Court court, string title, Player lord)
    {
        court.Set(title, "", Now, Now + Rules.GetInt64("empire_title_cd"));
        Wear(lord, court.Kind, 0);
    }

    /// <summary>Tells a lord what has become of his title, which makes him stronger or weaker.</summary>
    void Write(Player ruler, Court court, string title, Player lord, string news) =>
        Mail.Send(lord, news, null, ruler.Name, NameOf(court.Kind, title));

    static MailWord NameOf(CourtKind kind, string title) => MailWord.Key(kind.Names + title);

    void Put(Court court, string title, Player lord)
    {
        court.Set(title, lord.Id, Now, Now);
        Wear(lord, court.Kind, int.Parse(title), court.K);
    }

    void Wear(Player lord, CourtKind kind, int title, int k = 0)
    {
        var news = JsonTree.Create(kind.Worn, title);
        if (kind == OfRealm)
            news.Merge(JsonTree.Create("ancientTitleEndTime", title == 0 ? 0 : Group<Realms>().EndOf(k),
                "ancientTitleKid", title == 0 ? 0 : k,
                "transfer", $"{title}" == kind.Top));
        lord.State.GetSubJsonTree("lord")!.Merge(news);
        if (kind == OfKingdom)
            lord.Push(ZemMsgNo.ACK_KINGDOM_TITLE_ID, new ACK_KINGDOM_TITLE_ID { KindomTitleId = title });
        Castles.Tell(lord);
    }
}
