namespace Crownmere.Server;

/// <summary>Chests that members find and share: everybody in the alliance gets one of his own, and opens it in time.</summary>
[Answers("GroupAction")]
public sealed class AllianceGiftActions(GameServer server) : ActionGroup(server), IKeepsRewards, ISharedByAllies
{
    const string Gifts = "alliance_gifts", Welcomed = "alliance_welcome", End = "time", Own = "own";
    const int Kinds = 3, MostGifts = 30;

    JsonTree Chests => Server.Tables["union_gift"];

    internal string AnyChest => Server.Chance.Pick(Chests.GetKeys());

    string IKeepsRewards.Letter => "ally_chest_left";

    /// <summary>Chests of allies are lost when nobody opens them in time, but not those that a player has paid for or earned.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        var left = new JsonTree();
        foreach (var (_, gift) in player.Notes.GetTree(Gifts).Rows)
            if (gift.GetInt(Own) == 1 && gift.GetInt64(End, long.MaxValue) <= Now && !gift.ContainsKey("reward"))
                left.AddNumberic(Draw(gift));
        return left;
    }

    public override void Settle(Player player)
    {
        if (player.HasAccount)
            Unpack(player);
    }

    /// <summary>A reward may hold such chests, too. They are of no use in the bag, and go where the others are.</summary>
    internal void Unpack(Player player)
    {
        foreach (var chest in Chests.GetKeys())
            if (player.Count(chest) is > 0 and var count)
            {
                player.Change(chest, -count);
                Share(player, chest, count);
            }
    }

    /// <summary>
    /// Who joins his first alliance is welcomed with a chest. He also finds those that he bought before, and now their time begins.
    /// </summary>
    internal void Greet(Player player)
    {
        if (!player.HasAccount)
            return;
        var bought = All(player).Values.OfType<JsonTree>().Where(static gift => !gift.ContainsKey(End)).ToList();
        bought.ForEach(gift => Offer(player, gift));
        if (!player.Notes.GetBool(Welcomed) && bought.Count == All(player).Count)
            Give(player, Chests.GetKeys()[0]);
        player.Notes.SetBool(Welcomed, true);
    }

    /// <summary>
    /// Without allies he can't open what they have given him, so that waits until he has others. What is his own comes by mail in time.
    /// </summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        foreach (var gift in All(player).Values.OfType<JsonTree>().Where(gift => IsWaiting(gift) && gift.GetInt(Own) == 0))
            gift.Remove(End);
    }

    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to) => Greet(player);

    public override void MakeVeteran(Player player)
    {
        foreach (var chest in Chests.GetKeys())
            Give(player, chest);
    }

    /// <summary>Some packs hold chests for all allies of whoever buys them.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || Server.Tables["payment_pc_h5"].GetSubJsonTree(what + ".item") is not { } items)
            return;
        foreach (var chest in items.Keys.Where(Chests.ContainsKey))
            Share(player, chest, items.GetInt64(chest));
    }

    [Command("[chest]: an ally of everyone finds a chest and shares it")]
    public string chest(string arguments)
    {
        if (arguments.Length > 0 && !Chests.ContainsKey(arguments))
            return $"There are {string.Join(", ", Chests.GetKeys())}";
        foreach (var player in Server.Players.TakePresent().Where(player => Alliances.Of(player) is not null))
            Give(player, arguments.Length > 0 ? arguments : AnyChest);
        return "";
    }

    public JsonTree? giftView(Player player, JsonTree request) => JsonTree.Create("data", All(player));

    public JsonTree? getGiftOne(Player player, JsonTree request)
    {
        var gift = All(player).GetSubJsonTree(request.Id("index"));
        if (gift is null || !IsWaiting(gift))
            throw new Refusal(Refusal.BadRequest);
        Open(player, gift);
        TellCount(player);
        return JsonTree.Create("reward_list", gift["reward"]);
    }

    public JsonTree? getGiftAll(Player player, JsonTree request)
    {
        var waiting = All(player).Values.OfType<JsonTree>().Where(IsWaiting).ToList();
        if (waiting.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var gains = waiting.SelectMany(gift => Open(player, gift)).ToList();
        TellCount(player);
        return JsonTree.Create("syncItem", gains);
    }

    /// <summary>Clears a chest away that is open, or whose time is over.</summary>
    public void delGiftOne(Player player, JsonTree request)
    {
        var id = request.Id("index");
        if (All(player).GetSubJsonTree(id) is not { } gift || IsWaiting(gift))
            throw new Refusal(Refusal.BadRequest);
        All(player).Remove(id);
    }

    public void delGiftAll(Player player, JsonTree request)
    {
        var gifts = All(player);
        foreach (var id in gifts.GetKeys().FindAll(id => !IsWaiting(gifts.GetSubJsonTree(id)!)))
            gifts.Remove(id);
    }

    /// <summary>How many chests a player can open.</summary>
    internal int CountFor(Player player) =>
        player.Notes.GetSubJsonTree(Gifts)?.Values.OfType<JsonTree>().Count(IsWaiting) ?? 0;

    /// <summary>Gives a player's chests to him and to each of his allies. Without an alliance his own wait until he joins one.</summary>
    void Share(Player player, string chest, long count)
    {
        var alliance = Alliances.Of(player);
        foreach (var ally in alliance is null ? [player] : Alliances.Members(alliance).FindAll(static ally => ally.HasAccount))
            for (var i = 0; i < count; i++)
                Give(Server.Players.Take(ally), chest, isOwn: ally == player);
        if (alliance is null)
            Mail.Send(player, "ally_chest", null, MailWord.Key("item_name_" + chest));
    }

    internal void Give(Player player, string chest, bool isOwn = false)
    {
        var (gifts, gift) = (All(player), JsonTree.Create("item", chest, "type", 1, Own, isOwn ? 1 : 0));
        // The oldest make room, but none that can still be opened.
        foreach (var id in gifts.GetKeys().Where(id => gifts.GetTree(id).ContainsKey(End) && !IsWaiting(gifts.GetTree(id)))
            .Take(gifts.Count - MostGifts + 1).ToList())
            gifts.Remove(id);
        gifts[$"{player.Notes.AddInt(Gifts + "_count", 1)}"] = gift;
        if (Alliances.Of(player) is not null)
            Offer(player, gift);
    }

    /// <summary>Lets the time begin in which a chest can be opened.</summary>
    void Offer(Player player, JsonTree gift)
    {
        var end = Now + Chests.GetInt64(gift.GetString("item") + ".time");
        gift[End] = end;
        Server.Agenda.Add(end, Expire, JsonTree.Create("uid", player.Id));
        TellCount(player);
    }

    /// <summary>Who is here hears that a chest can't be opened any more.</summary>
    internal void Expire(JsonTree about)
    {
        if (Server.Players.Present.FirstOrDefault(player => player.Id == about.GetString("uid")) is { } player)
            TellCount(player);
    }

    List<JsonTree> Open(Player player, JsonTree gift) => player.Receive(Draw(gift));

    JsonTree Draw(JsonTree gift)
    {
        var finds = Chests.GetSubJsonTree(gift.GetString("item") + ".finds")!;
        var reward = new JsonTree();
        foreach (var item in finds.GetKeys().OrderBy(_ => Server.Chance.Next()).Take(Kinds))
            reward[item] = finds[item];
        gift["reward"] = reward;
        return reward;
    }

    void TellCount(Player player) => player.Tell((MAIL_RED_TYPE.UNION_GIFT, CountFor(player)));

    bool IsWaiting(JsonTree gift) => gift.GetSubJsonTree("reward") is null && gift.GetInt64(End) > Now;

    static JsonTree All(Player player)
    {
        if (player.Notes.GetSubJsonTree(Gifts) is null)
            player.Notes[Gifts] = new JsonTree();
        return player.Notes.GetSubJsonTree(Gifts)!;
    }
}
