namespace Crownmere.Server;

/// <summary>A wedding: the ids of the two, when it began and ends, and who of the players has blessed them.</summary>
public sealed class Wedding : Record;

/// <summary>Weddings, their guests, and the gifts that the guests bring.</summary>
[Answers("OffspringAction")]
public sealed class WeddingActions(GameServer server) : ActionGroup(server)
{
    /// <summary>What each blessing counts.</summary>
    internal const int Points = 5;

    const int Length = Span.Hour, BetweenGuests = 150, MostGuests = 14, Remembered = Span.Day;

    /// <summary>A wedding's guests, and the parts of their gifts that a child's parent has taken.</summary>
    const string Guests = "guests", Taken = "w_g_t";

    /// <summary>What guests find beside their plates.</summary>
    static readonly string[] s_gifts = ["RG1", "RW2", "RR2", "RS1", "SPDA2", "LOVE_SWEETS"];

    readonly Records<Wedding> m_weddings = new(server, "wedding");

    /// <summary>What blessings bring the parents, the first goal first.</summary>
    IEnumerable<JsonTree> Goals => Server.Tables["blessing_reward"].Values.OfType<JsonTree>().OrderBy(static row => row.GetInt("score"));

    /// <summary>A wedding as anybody may see it. Parents see their own child first.</summary>
    public JsonTree? weddingView(Player player, JsonTree request)
    {
        var (lord, child) = Group<Couples>().Find(request.Id("OffspringId"));
        if (ChildSkills.PartnerOf(child) is not { } partner)
            throw new Refusal("marriage_wedding_over");
        var other = Group<Couples>().Find(partner.GetString("OffspringId"));
        if (other.Lord == player)
            (lord, child) = other;
        var blessings = Blessings(child);
        return JsonTree.Create("OffspringInfo", Show(lord, child), "blessingVal", blessings.Count * Points,
            "blessingStatus", blessings.Exists(guest => guest.GetString("uid") == player.Id) ? 1 : 0, "blessingList", blessings);
    }

    /// <summary>Wishes a couple well, once.</summary>
    public JsonTree? blessing(Player player, JsonTree request)
    {
        var (lord, child) = Group<Couples>().Find(request.Id("OffspringId"));
        var partner = ChildSkills.PartnerOf(child);
        if (partner is null || partner.GetInt64("w_e_t") <= Now || m_weddings.Find(Id(child, partner)) is not { } found)
            throw new Refusal("marriage_wedding_over");
        if (lord == player || Group<Couples>().Find(partner.GetString("OffspringId")).Lord == player
            || Blessings(child).Exists(guest => guest.GetString("uid") == player.Id))
            throw new Refusal(Refusal.BadRequest);
        var wedding = m_weddings.Take(found);
        var gift = JsonTree.Create(Server.Chance.Pick(s_gifts), 1);
        wedding.State.SetSubJsonTreeList(Guests, [.. wedding.State.GetSubJsonTreeList(Guests), Guest(player, Now, gift)]);
        return JsonTree.Create("blessingStatus", 1, "blessingList", Blessings(child), "syncItem", player.Receive(gift));
    }

    /// <summary>The parents' share of what the guests have brought. Each part of it comes once in a child's life.</summary>
    public JsonTree? getBlessingReward(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        var number = request.Number("id", 1);
        var taken = $"{Taken}.{number}";
        if (Goals.ElementAtOrDefault(number - 1) is not { } row
            || child.GetInt(taken) == 1 || Blessings(child).Count * Points < row.GetInt("score"))
            throw new Refusal(Refusal.BadRequest);
        child.SetInt(taken, 1);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")), "OffspringInfo", Show(player, child));
    }

    /// <summary>A marriage ends: what its guests have brought and a parent hasn't taken comes to him by mail.</summary>
    internal void SendRest(Player parent, JsonTree child)
    {
        if (!parent.HasAccount)
            return;
        var (rest, points) = (new JsonTree(), Blessings(child).Count * Points);
        foreach (var (i, row) in Goals.Index().Where(goal => goal.Item.GetInt("score") <= points
            && child.GetInt($"{Taken}.{goal.Index + 1}") == 0))
        {
            child.SetInt($"{Taken}.{i + 1}", 1);
            rest.AddNumberic(row.GetSubJsonTree("reward")!);
        }
        if (!rest.IsEmpty())
            Mail.Send(parent, "mail_child_gifts", rest, child.GetString("OffspringName"));
    }

    /// <summary>Lets two celebrate, and gives the end of it.</summary>
    internal long Begin(JsonTree child, JsonTree other)
    {
        var id = Id(child, other);
        foreach (var over in m_weddings.All.Where(wedding => wedding.Id == id || IsForgotten(wedding)).ToList())
            m_weddings.Remove(over);
        var wedding = m_weddings.Create(id);
        (wedding.State["time"], wedding.State["end"]) = (Now, Now + Length);
        return Now + Length;
    }

    /// <summary>Who has blessed a married child: players, and the lords of the server, of whom one comes every few minutes.</summary>
    internal List<JsonTree> Blessings(JsonTree child)
    {
        if (ChildSkills.PartnerOf(child) is not { } partner || m_weddings.Find(Id(child, partner)) is not { } wedding)
            return [];
        var start = wedding.State.GetInt64("time");
        var end = Math.Min(Now, wedding.State.GetInt64("end"));
        var couple = Id(child, partner);
        var lords = Neighbours.Elders.FindAll(lord => !couple.Contains(lord.Key + "_"));
        List<JsonTree> guests = [.. wedding.State.GetSubJsonTreeList(Guests)];
        for (var number = 1; number <= MostGuests && start + number * BetweenGuests <= end; number++)
            guests.Add(Guest(lords[(int)((start + number * 7) % lords.Count)], start + number * BetweenGuests,
                JsonTree.Create(s_gifts[(start + number) % s_gifts.Length], 1)));
        return [.. guests.OrderBy(static guest => guest.GetInt64("time"))];
    }

    /// <summary>
    /// Whether a wedding has long been over and no player's child is still married by it. The announcement has gone from the chat by then.
    /// </summary>
    bool IsForgotten(Wedding wedding) => wedding.State.GetInt64("end") + Remembered < Now
        && !Server.Players.WithAccount.SelectMany(ChildActions.All).Any(child =>
            ChildSkills.PartnerOf(child) is { } partner && Id(child, partner) == wedding.Id);

    static JsonTree Guest(Player lord, long time, JsonTree gift) =>
        JsonTree.Create("uid", lord.Id, "userName", lord.Name, "time", time, "reward", gift);

    /// <summary>The child with its parent. What the parents have taken stands at both.</summary>
    static JsonTree Show(Player lord, JsonTree child)
    {
        var shown = Couples.Describe(lord, child);
        var partner = child.GetSubJsonTree("CoupleInfo")!.Clone();
        shown["w_g_t"] = partner["w_g_t"] = child.GetSubJsonTree(Taken) ?? new();
        shown["CoupleInfo"] = partner;
        return shown;
    }

    /// <summary>An id for two children that is alike from both sides.</summary>
    static string Id(JsonTree child, JsonTree other) =>
        string.Join('-', new[] { child.GetString("OffspringId"), other.GetString("OffspringId") }.Order(StringComparer.Ordinal));
}
