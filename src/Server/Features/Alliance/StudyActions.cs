namespace Crownmere.Server;

/// <summary>
/// What an alliance studies together. Members donate goods or diamonds to a technology; when it has points enough, its next level
/// is studied with goods of the alliance. Skills gather energy instead, and help all members for a while when they are called.
/// </summary>
[Answers("GroupAction")]
public sealed class StudyActions(GameServer server) : ActionGroup(server)
{
    const string Book = "studies", Donations = "donations", NotYet = "study_not_yet", Charged = "charged", Gold = "UG";

    const int StudyEntry = 7, SkillRest = Span.Day;

    /// <summary>An ally who visits donates so often, and a tenth of the goods that are donated reaches the warehouse.</summary>
    const int VisitorsGifts = 5, ToStock = 10;

    /// <summary>How many times over a donation counts: mostly once.</summary>
    static readonly int[] s_luck = [1, 1, 1, 1, 1, 1, 1, 2, 2, 3];

    AllianceNews News => Group<AllianceNews>();

    JsonTree Technologies => Server.Tables["union_technology"];

    public override void Prepare(Player player) => player.State.SetInt("actAuthority.group_tech", 1);

    /// <summary>His alliance knows much already, and one technology can go on at once.</summary>
    public override void MakeVeteran(Player player)
    {
        if (Alliances.Of(player) is not { } known)
            return;
        var book = BookOf(Alliances.Take(known.Id));
        foreach (var field in Technologies.GetKeys().FindAll(static field => field != AllianceRules.Skills))
            foreach (var (id, _) in Technologies.GetSubJsonTree(field)!)
                book.SetInt($"tech_list.{id}.lv", 6 - Row(id, 0)!.GetInt("pos.y"));
        foreach (var good in Group<StockActions>().GoodsOf(Alliances.Take(known.Id)).GetKeys())
            Group<StockActions>().Add(Alliances.Take(known.Id), good, 30_000);
        book.SetInt("tech_list.AT_DRILL.exp", Row("AT_DRILL", 6)!.GetInt("POINT_T"));
        book.SetInt("tech_list.AT_FEAST.energy", Row("AT_FEAST", 6)!.GetInt("POINT_E"));
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Alliances.Of(player)?.Notes.GetSubJsonTree(Book) is not { } book)
            return;
        foreach (var (id, _) in book.GetTree("tech_list"))
            if (!IsSkill(id))
                Add(Row(id, LevelOf(book, id)));
        Server.Standing.IsAhead(book.GetInt64("up_tech_time"));
        if (Server.Standing.IsAhead(book.GetInt64("skill_end_time")))
            Add(Row(book.GetString("skill_id"), book.GetInt("skill_lv")));

        void Add(JsonTree? row)
        {
            foreach (var (bonus, share) in Effects(row))
                buffs[bonus] = buffs.GetDouble(bonus) + share;
        }
    }

    public JsonTree? techView(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var view = BookOf(alliance).Clone();
        var stock = Group<StockActions>().GoodsOf(alliance);
        var own = DonationsOf(player);
        foreach (var (id, _) in Technologies.GetSubJsonTree(AllianceRules.Skills)!)
        {
            view.SetInt($"tech_list.{id}.energy", EnergyOf(view, id));
            view.SetInt($"tech_list.{id}.lv", SkillLevel(view, id));
        }
        view.Merge(JsonTree.Create("group_res", stock.Clone(), "group_score", stock.GetInt64(StockActions.Points),
            "group_gold", player.State.GetInt64("group.group_gold")));
        view.Merge(Left(own, BookOf(alliance)));
        return view;
    }

    /// <summary>Throws the dice for the next donations, which <see cref="doDonate"/> then counts.</summary>
    public JsonTree? preDonate(Player player, JsonTree request)
    {
        Alliances.TakeOf(player);
        var own = DonationsOf(player);
        var count = Math.Min(request.Number("num", 1, DonationRules.AtOnce), own.GetInt("left"));
        var luck = Enumerable.Range(0, count).Select(_ => $"{Throw()}").ToList();
        own.SetStringList("luck", luck);
        return JsonTree.Create("hit_list", luck.ConvertAll(int.Parse));
    }

    public JsonTree? doDonate(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var own = DonationsOf(player);
        var id = request.Id("tech_id");
        var (kind, most) = (request.Number("type", DonationRules.WithGoods, DonationRules.WithDiamonds),
            request.Number("num", 1, DonationRules.AtOnce));
        var book = BookOf(alliance);
        var last = 0;
        var donated = 0;
        if (kind == DonationRules.WithGoods && own.GetInt("left") < 1)
            throw new Refusal(NotYet);
        var luck = kind == DonationRules.WithGoods ? own.GetStringList("luck").ConvertAll(int.Parse) : [];
        var isSpare = IsSpare(book, id);
        while (donated < most && (isSpare || TakesDonations(book, id)) && (kind == DonationRules.WithDiamonds || own.GetInt("left") > 0))
        {
            last = donated < luck.Count ? luck[donated] : Throw();
            Pay(player, own, kind, RowNow(book, id));
            Donate(alliance, player, id, last);
            donated++;
        }
        if (donated == 0)
            throw new Refusal(NotYet);
        own.Remove("luck");
        Report(player, Deed.Donate, id, donated);
        var reply = Left(own, book);
        reply.Merge(JsonTree.Create("num", donated, "multiple", last, "exp", book.GetInt($"tech_list.{id}.exp"),
            "energy", book.GetInt($"tech_list.{id}.energy"),
            "group_gold", player.State.GetInt64("group.group_gold"), "group_score", ScoreOf(alliance)));
        return reply;
    }

    public JsonTree? techUpgrade(Player player, JsonTree request)
    {
        var (alliance, id) = (Alliances.TakeOf(player), request.Id("tech_id"));
        var book = BookOf(alliance);
        if (!CanStudy(book, id))
            throw new Refusal(NotYet);
        Study(alliance, player, id);
        return JsonTree.Create("up_tech_lv", book.GetInt($"tech_list.{id}.lv"), "up_tech_time", book.GetInt64("up_tech_time"),
            "group_score", ScoreOf(alliance), "group_res", Group<StockActions>().GoodsOf(alliance).Clone());
    }

    /// <summary>Officers show the others where to donate.</summary>
    public void setRecommendTech(Player player, JsonTree request)
    {
        var (alliance, id) = (Alliances.TakeOf(player), request.Id("tech_id"));
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal("clanTech_tips2");
        if (Row(id, 0) is null)
            throw new Refusal(Refusal.BadRequest);
        var book = BookOf(alliance);
        (book["re_tech_id"], book["re_tech_type"]) = (id, IsSkill(id) ? "2" : "1");
        News.TellPages(alliance, player);
    }

    /// <summary>Calls a skill, which then helps all members for a while.</summary>
    public JsonTree? setGroupSkill(Player player, JsonTree request)
    {
        var (alliance, id) = (Alliances.TakeOf(player), request.Id("tech_id"));
        var book = BookOf(alliance);
        var level = IsSkill(id) ? SkillLevel(book, id) : 0;
        if (level < 1 || book.GetInt64("skill_cd_time") > Now
            || EnergyOf(book, id) < Row(id, level)!.GetInt("POINT_E"))
            throw new Refusal(NotYet);
        var end = Now + Row(id, level)!.GetInt64("buff_time");
        book.SetInt($"tech_list.{id}.energy", 0);
        book.SetBool($"tech_list.{id}.{Charged}", false);
        book.Merge(JsonTree.Create("skill_id", id, "skill_lv", level, "skill_end_time", end, "skill_cd_time", Now + SkillRest));
        TakeMembers(JsonTree.Create("gid", alliance.Id));
        Server.Agenda.Add(end, TakeMembers, JsonTree.Create("gid", alliance.Id));
        return JsonTree.Create("group_energy", 0, "skill_lv", level, "skill_end_time", end, "skill_cd_time", Now + SkillRest);
    }

    /// <summary>An ally donates where it is wanted. Where lords of the server lead, they begin what can be studied.</summary>
    internal void Visit(Alliance alliance, Player lord)
    {
        var book = BookOf(alliance);
        var open = Technologies.GetKeys().FindAll(static field => field != AllianceRules.Skills)
            .SelectMany(field => Technologies.GetSubJsonTree(field)!.GetKeys()).ToList();
        if (Neighbours.Has(alliance.LeaderId)
            && open.Find(id => CanStudy(book, id) && IsPaid(alliance, id)) is { } ready)
            Study(alliance, lord, ready);
        var wanted = book.GetString("re_tech_id") is { Length: > 0 } id && TakesDonations(book, id) ? id
            : open.Where(id => TakesDonations(book, id)).MinBy(id =>
                RowNow(book, id).GetInt("POINT_T") - book.GetInt($"tech_list.{id}.exp")) ?? open.Find(LacksGoods);
        for (var i = 0; i < VisitorsGifts && wanted is not null && (TakesDonations(book, wanted) || LacksGoods(wanted)); i++)
            Donate(alliance, lord, wanted, 1);

        bool LacksGoods(string id) => CanStudy(book, id) && !IsPaid(alliance, id);
    }

    /// <summary>Two alliances that become one know whatever one of them knew, and what has been begun counts as learned.</summary>
    internal void PassOn(Alliance from, Alliance to)
    {
        var (known, book) = (BookOf(from), BookOf(to));
        foreach (var (id, study) in known.GetTree("tech_list").Rows)
        {
            var own = book.GetTree("tech_list." + id);
            if ((study.GetInt("lv"), study.GetInt("exp"), EnergyOf(known, id))
                .CompareTo((own.GetInt("lv"), own.GetInt("exp"), EnergyOf(book, id))) <= 0)
                continue;
            book.SetSubJsonTree("tech_list." + id, study.Clone());
            if (book.GetString("up_tech_id") == id)
                book["up_tech_time"] = Now;
        }
        // A skill that they have called helps them until its end, unless the others have one at work.
        if (known.GetInt64("skill_end_time") > Now && book.GetInt64("skill_end_time") <= Now)
            foreach (var part in (ReadOnlySpan<string>)["skill_id", "skill_lv", "skill_end_time", "skill_cd_time"])
                book[part] = known[part];
    }

    /// <summary>Brings the bonuses of all members up to date, also of those who are away, and their pages.</summary>
    internal void TakeMembers(JsonTree about)
    {
        if (Alliances.Find(about.GetString("gid")) is not { } alliance)
            return;
        Alliances.RenewPlayers(alliance);
        News.TellPages(alliance);
    }

    void Study(Alliance alliance, Player player, string id)
    {
        var (book, row) = (BookOf(alliance), RowNow(BookOf(alliance), id));
        var price = row.GetSubJsonTree("need_union_res") ?? new();
        Group<StockActions>().Spend(alliance, player, StockActions.Use.Research, id, price);
        foreach (var (skill, _) in Technologies.GetSubJsonTree(AllianceRules.Skills)!)
            NoteCharge(book, skill);
        book.AddInt($"tech_list.{id}.lv", 1);
        book.SetInt($"tech_list.{id}.exp", 0);
        var end = Now + row.GetInt64("need_time");
        (book["up_tech_id"], book["up_tech_time"]) = (id, end);
        News.Log(alliance, StudyEntry, player, null, JsonTree.Create("tech_id", id));
        Server.Agenda.Add(end, TakeMembers, JsonTree.Create("gid", alliance.Id));
    }

    void Pay(Player player, JsonTree own, int kind, JsonTree row)
    {
        if (kind == DonationRules.WithGoods)
        {
            player.Pay(row.GetSubJsonTree("need_res"));
            // The time to the next one runs from the first that is missing.
            if (own.AddInt("left", -1) == MostDonations - 1)
                own["since"] = Now;
            return;
        }
        player.PayDiamonds(DonationRules.Diamonds(Server.Tables, own.GetInt("diamonds")));
        own["diamonds"] = Math.Max(0, own.GetInt("diamonds") - 1);
    }

    void Donate(Alliance alliance, Player lord, string id, int times)
    {
        var (book, row) = (BookOf(alliance), RowNow(BookOf(alliance), id));
        var (points, all) = IsSkill(id) ? ("energy", "POINT_E") : ("exp", "POINT_T");
        book.SetInt($"tech_list.{id}.{points}",
            Math.Min(row.GetInt(all), book.GetInt($"tech_list.{id}.{points}") + row.GetInt("add_" + all) * times));
        if (IsSkill(id))
            NoteCharge(book, id);
        var (stock, goods) = (Group<StockActions>(), row.GetSubJsonTree("need_res")!);
        stock.GoodsOf(alliance);
        foreach (var good in goods.GetKeys())
            stock.Add(alliance, "U" + good, goods.GetInt64(good) / ToStock);
        // With the points for a study comes the gold that it will cost, so that also those without land get on.
        if (!IsSkill(id) && row.GetInt64("need_union_res." + Gold) is > 0 and var price)
            stock.Add(alliance, Gold, (price * row.GetInt("add_POINT_T") * times + row.GetInt("POINT_T") - 1) / row.GetInt("POINT_T"));
        stock.Add(alliance, StockActions.Points, row.GetInt("add_POINT_T") * times);
        Group<DonorActions>().Note(alliance, lord, row.GetInt("add_POINT_T") * times);
        if (lord.HasAccount)
            AllianceCoins.Earn(lord, row.GetInt("add_POINT_P"));
        News.TellPages(alliance, lord);
    }

    int MostDonations => DonationRules.Most(Server.Tables);

    /// <summary>What a player can still donate. Diamonds cost little again on each new day.</summary>
    JsonTree DonationsOf(Player player)
    {
        if (player.Notes.GetSubJsonTree(Donations) is not { } own)
            player.Notes[Donations] = own = JsonTree.Create("left", MostDonations, "since", Now);
        var (since, each) = (own.GetInt64("since"), DonationRules.Period(Server.Tables));
        own["left"] = Recovery.Count(own.GetInt("left"), since, Now, MostDonations, each);
        own["since"] = Recovery.StartAfter(own.GetInt("left"), since, Now, MostDonations, each);
        if (own.GetInt64("day_end") != Server.Clock.NextMidnight)
            (own["day_end"], own["diamonds"]) = (Server.Clock.NextMidnight, DonationRules.Steps(Server.Tables));
        return own;
    }

    /// <summary>What a player can still donate, and whether there is nothing left for which he could.</summary>
    JsonTree Left(JsonTree own, JsonTree book) => JsonTree.Create("donate_num", own.GetInt("left"), "d_donate_num", own.GetInt("diamonds"),
        "donate_last_time", own.GetInt64("since") + DonationRules.Period(Server.Tables) - Now, "all_full", IsAllFull(book) ? 1 : 0);

    long ScoreOf(Alliance alliance) => Group<StockActions>().GoodsOf(alliance).GetInt64(StockActions.Points);

    static JsonTree BookOf(Alliance alliance)
    {
        if (alliance.Notes.GetSubJsonTree(Book) is null)
            alliance.Notes[Book] = JsonTree.Create("tech_list", new JsonTree(), "re_tech_id", "", "re_tech_type", "1");
        return alliance.Notes.GetSubJsonTree(Book)!;
    }

    bool IsPaid(Alliance alliance, string id) =>
        Group<StockActions>().Has(alliance, RowNow(BookOf(alliance), id).GetSubJsonTree("need_union_res"));

    bool CanStudy(JsonTree book, string id) => !IsSkill(id) && IsOpen(book, id) && book.GetInt64("up_tech_time") <= Now
        && book.GetInt($"tech_list.{id}.exp") >= RowNow(book, id).GetInt("POINT_T");

    bool TakesDonations(JsonTree book, string id) => IsOpen(book, id) && (IsSkill(id)
        ? EnergyOf(book, id) < RowNow(book, id).GetInt("POINT_E")
        : book.GetInt($"tech_list.{id}.exp") < RowNow(book, id).GetInt("POINT_T"));

    /// <summary>
    /// What needs no more donations still takes them: a technology that can't rise any more, and while nothing else is left for which to
    /// give also one that waits to be studied.
    /// </summary>
    bool IsSpare(JsonTree book, string id) => IsHighest(book, id) || !IsSkill(id) && IsOpen(book, id) && IsAllFull(book);

    bool IsAllFull(JsonTree book) => !Technologies.Values.OfType<JsonTree>().SelectMany(static field => field.Keys)
        .Any(id => TakesDonations(book, id) || IsHighest(book, id));

    bool IsHighest(JsonTree book, string id) => !IsSkill(id) && Row(id, 0) is not null && Row(id, LevelOf(book, id) + 1) is null;

    /// <summary>Whether a technology has a next level and all that it needs, and a skill a first one.</summary>
    bool IsOpen(JsonTree book, string id) => IsSkill(id) ? SkillLevel(book, id) > 0
        : Row(id, LevelOf(book, id) + 1) is not null && IsMet(book, RowNow(book, id).GetSubJsonTree("need_tech"))
            && !(book.GetString("up_tech_id") == id && book.GetInt64("up_tech_time") > Now);

    /// <summary>Higher levels take more energy. A skill that is charged stays so when it rises.</summary>
    void NoteCharge(JsonTree book, string id)
    {
        if (SkillLevel(book, id) > 0 && book.GetInt($"tech_list.{id}.energy") >= RowNow(book, id).GetInt("POINT_E"))
            book.SetBool($"tech_list.{id}.{Charged}", true);
    }

    int EnergyOf(JsonTree book, string id) =>
        book.GetBool($"tech_list.{id}.{Charged}") ? RowNow(book, id).GetInt("POINT_E") : book.GetInt($"tech_list.{id}.energy");

    /// <summary>A skill is as strong as the technologies behind it allow.</summary>
    int SkillLevel(JsonTree book, string id)
    {
        var level = 0;
        while (Row(id, level)?.GetSubJsonTree("skill_unlock") is { } needs && IsMet(book, needs))
            level++;
        return level;
    }

    bool IsMet(JsonTree book, JsonTree? needs) =>
        needs?.GetKeys().TrueForAll(id => LevelOf(book, id) >= needs.GetInt(id)) != false;

    /// <summary>The level that counts: the next one is noted when its study begins.</summary>
    int LevelOf(JsonTree book, string id) => book.GetInt($"tech_list.{id}.lv")
        - (book.GetString("up_tech_id") == id && book.GetInt64("up_tech_time") > Now ? 1 : 0);

    JsonTree RowNow(JsonTree book, string id) =>
        Row(id, IsSkill(id) ? SkillLevel(book, id) : LevelOf(book, id)) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree? Row(string id, int level) => Technologies.Values.OfType<JsonTree>()
        .FirstOrDefault(field => field.ContainsKey(id))?.GetSubJsonTree($"{id}.{level}");

    static IEnumerable<(string Bonus, double Share)> Effects(JsonTree? row) => row is null ? []
        : row.GetTree("buff_effect").GetKeys()
            .Select(effect => ($"{row.GetString("target_f")}_{effect}", row.GetDouble("buff_effect." + effect)));

    bool IsSkill(string id) => Technologies.GetSubJsonTree(AllianceRules.Skills)!.ContainsKey(id);

    int Throw() => Server.Chance.Pick(s_luck);
}
