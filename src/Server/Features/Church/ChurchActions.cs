namespace Crownmere.Server;

/// <summary>The church: it keeps the souls of fallen soldiers and calls them back, for holy water or for diamonds.</summary>
[Answers("ChurchAction")]
public sealed class ChurchActions(GameServer server) : ActionGroup(server)
{
    internal const string NoWater = "church_lack_HolyWater";

    const string View = "churchView", Souls = View + ".soul_list", Water = View + ".water", Since = View + ".pro_time";

    /// <summary>The diamonds that a lord has spent here, and the midnight until which they count.</summary>
    const string Spent = "church_spent", Day = "church_day";

    /// <summary>The notices with which a lord switches on the letter about a full church, and the order by worth.</summary>
    const string Letter = "notice_setting.34", ByWorth = "notice_setting.35";

    const string Saved = "church_saved";

    const int VeteranSouls = 400;

    /// <summary>So many percent less the church asks for after a war, and for how long.</summary>
    const int Thanks = 20;

    JsonTree Soldiers => Server.Tables["soldier"];

    public override void Prepare(Player player) => player.Default(View, JsonTree.Create(
        "water", 0L, "pro_time", Now, "soul_list", new JsonTree(), "replace_switch", 0, "discount", 1, "discount_etime", 0L));

    public override void MakeVeteran(Player player)
    {
        foreach (var id in (string[])["S3", "S7", "S12", "S16", "S21", "S24", "S28"])
            player.State.SetInt64($"{Souls}.{id}", VeteranSouls);
        player.State.SetInt64(Water, 9000);
    }

    public override void BookGains(Player player)
    {
        var before = player.State.GetInt64(Water);
        Fill(player);
        if (player.State.GetInt64(Water) != before)
            TellWater(player);
    }

    public JsonTree? Info(Player player, JsonTree request) => Describe(player);

    /// <summary>Calls souls back: for holy water (type 1), or for diamonds within what a day allows (type 2).</summary>
    public JsonTree? Survive(Player player, JsonTree request)
    {
        var (chosen, souls) = (request.Counts("list"), Fill(player).GetSubJsonTree("soul_list")!);
        if (chosen.Keys.Any(id => chosen.GetInt64(id) > souls.GetInt64(id)))
            throw new Refusal(Refusal.BadRequest);
        if (request.Number("type", 1, 2) == 1)
            Drink(player, Price(player, chosen, ChurchRules.Discount(player.State.GetSubJsonTree(View), Now)));
        else
        {
            var diamonds = (long)decimal.Ceiling(chosen.Keys.Sum(id =>
                (decimal)Soldiers.GetFloat(id + ".ancient_cure_D") * chosen.GetInt64(id)));
            if (diamonds > Allowance(player))
                throw new Refusal("wold_Diamond_therapy6");
            player.PayDiamonds(diamonds);
            player.Notes.AddInt64(Spent, diamonds);
        }
        foreach (var id in chosen.Keys)
            Release(souls, id, chosen.GetInt64(id));
        var reply = Describe(player);
        reply.Merge(JsonTree.Create("soldier_list", BarracksActions.Welcome(player, chosen)));
        return reply;
    }

    public JsonTree? Disband(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var count = request.Count("num");
        var souls = Fill(player).GetSubJsonTree("soul_list")!;
        if (count > souls.GetInt64(id))
            throw new Refusal(Refusal.BadRequest);
        Release(souls, id, count);
        return Describe(player);
    }

    /// <summary>Whether the souls of better soldiers take the places of lesser ones when there are none left.</summary>
    public JsonTree? openHighReplace(Player player, JsonTree request)
    {
        player.State.SetInt(ByWorth, request.Number("open", 0, 1));
        return JsonTree.Create("open", KeepsTheBest(player));
    }

    [Command("<percent> <seconds>: the church asks so much less water for a time")]
    public void grace(string arguments)
    {
        var words = arguments.Split(' ');
        foreach (var player in Server.Players.TakePresent())
            AskLess(player, int.Parse(words[0]), Now + long.Parse(words[1]));
    }

    /// <summary>On the day after a war, the church asks for less of those who fought.</summary>
    internal void Thank(Player player, long warEnd)
    {
        if (warEnd + Span.Day > Now)
            AskLess(player, Thanks, warEnd + Span.Day);
    }

    void AskLess(Player player, int percent, long end)
    {
        var discount = JsonTree.Create("discount", 1 - percent / 100f, "discount_etime", end);
        foreach (var view in new[] { View, EmergencyActions.View })
            player.State.GetSubJsonTree(view)!.Merge(discount);
    }

    /// <summary>Takes in the souls of the fallen, as many as there is room for. A lord without a church has lost them.</summary>
    internal void Keep(Player player, JsonTree fallen)
    {
        if (fallen.IsEmpty() || Effect(player) is not { } effect)
            return;
        var souls = Fill(player).GetSubJsonTree("soul_list")!;
        var limit = ChurchRules.SoulLimit(effect, player.Buff("10_temple_capacity", Now), player.Buff("10_b38_capacity", Now));
        var (before, known) = (Count(souls), souls.Clone());
        var coming = fallen.Keys.OrderByDescending(Worth).ToList();
        foreach (var id in coming)
            souls.AddInt64(id, fallen.GetInt64(id));
        // Whoever comes last finds no place, unless the lord wants to keep the best. Among equals nobody has to go for another one.
        var (leaving, free) = player.State.GetInt(ByWorth) == 1
            ? (souls.Keys.OrderBy(Worth).ThenByDescending(fallen.ContainsKey).ToList(), souls)
            : (Enumerable.Reverse(coming).ToList(), fallen);
        foreach (var id in leaving)
            Release(souls, id, Math.Min(free.GetInt64(id), Math.Max(0, Count(souls) - Math.Max(limit, before))));
        var (gone, kept) = (Gain(souls, known), Gain(known, souls));
        player.Notes[Saved] = JsonTree.Create("time", Now, "num", SavedNow(player) + Count(kept));
        if (!gone.IsEmpty())
            Group<ArmyReports>().TellSouls(player, gone, kept);
        TellWater(player);
        var alarm = Rules.GetFloat("B38_full_alarm") * limit;
        if (player.State.GetInt(Letter) == 1 && before < alarm && Count(souls) >= alarm)
            Mail.Send(player, "church_full", null, Count(souls), limit);
    }

    /// <summary>How many souls the church has taken in at this moment, for the report of the fight.</summary>
    internal long SavedNow(Player player) =>
        player.Notes.GetInt64(Saved + ".time") == Now ? player.Notes.GetInt64(Saved + ".num") : 0;

    /// <summary>Of whom there are more in the second list, and how many.</summary>
    static JsonTree Gain(JsonTree from, JsonTree to)
    {
        var gain = new JsonTree();
        foreach (var id in to.GetKeys().Where(id => to.GetInt64(id) > from.GetInt64(id)))
            gain[id] = to.GetInt64(id) - from.GetInt64(id);
        return gain;
    }

    internal static int KeepsTheBest(Player player) => player.State.GetInt(ByWorth);

    /// <summary>The holy water in a lord's well, as it was when that was last counted.</summary>
    internal static long WaterOf(Player player) => player.State.GetInt64(Water);

    /// <summary>Pays with holy water.</summary>
    internal void Drink(Player player, long water)
    {
        if (water > WaterOf(player))
            throw new Refusal(NoWater);
        player.State.AddInt64(Water, -water);
    }

    /// <summary>Pours so many flasks into the well, each with what it gives in some seconds.</summary>
    /// <returns>How much there is now.</returns>
    internal long Pour(Player player, long seconds, long flasks)
    {
        var each = Effect(player) is { } effect ? ChurchRules.Flask(effect, player.Buff("10_water_recovery", Now), seconds)
            : 0;
        var view = Fill(player);
        if (each == 0)
            throw new Refusal(Refusal.BadRequest);
        view["water"] = Math.Max(view.GetInt64("water"),
            Math.Min(Rules.GetInt64("max_water_limit"), view.GetInt64("water") + each * flasks));
        TellWater(player);
        return view.GetInt64("water");
    }

    /// <summary>Tells the client how much water there is, when it hasn't asked.</summary>
    internal static void TellWater(Player player) =>
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_WATER, JsonTree.Create("water", player.State.GetInt64(Water)));

    /// <summary>Books what the well has given. It gives as long as the water doesn't suffice for all souls.</summary>
    internal JsonTree Fill(Player player)
    {
        var view = player.State.GetSubJsonTree(View)!;
        var since = view.GetInt64("pro_time");
        var water = view.GetInt64("water");
        var minutes = (Now - since) / Span.Minute;
        if (minutes < 1)
            return view;
        var need = Price(player, view.GetSubJsonTree("soul_list")!, 1);
        if (Effect(player) is { } effect && water < need)
        {
            var speed = ChurchRules.WaterSpeed(effect, player.Buff("10_water_recovery", Now));
            var limit = ChurchRules.WaterLimit(effect, player.Buff("10_water_limit", Now));
            var quick = Rise(Math.Min(need, limit), speed, minutes);
            Rise(need, ChurchRules.FullWaterSpeed(Server.Tables, speed, player.State.GetInt("user_info.vip_lv")), minutes - quick);
            view["water"] = water;
        }
        view["pro_time"] = since + minutes * Span.Minute;
        return view;

        // Gives the minutes that it took.
        long Rise(long goal, long speed, long most)
        {
            if (water >= goal || speed < 1)
                return 0;
            var taken = Math.Min(most, (goal - water + speed - 1) / speed);
            water += taken * speed;
            return taken;
        }
    }

    /// <summary>"effect" of the church as it stands; none for a lord who has no use of it yet.</summary>
    JsonTree? Effect(Player player)
    {
        var city = CityOf(player);
        return city.Level(City.Castle) >= Server.Tables["f_funtion_unlock_h5"].GetInt(EnumBuildName.Church + ".build_lv")
            && city.LevelOf(EnumBuildName.Church) is > 0 and var level
            ? city.Row(EnumBuildName.Church, level).GetSubJsonTree("effect") : null;
    }

    JsonTree Describe(Player player)
    {
        var reply = Fill(player).Clone();
        var most = Rules.GetInt64("church_diamonds");
        reply.Merge(JsonTree.Create("replace_switch", KeepsTheBest(player), "diamond_max_limit", most,
            "diamond_used", most - Allowance(player)));
        return reply;
    }

    long Price(Player player, JsonTree souls, float discount) => ChurchRules.Saved(
        souls.Keys.Sum(id => ChurchRules.Water(souls.GetInt64(id), Soldiers.GetInt64(id + ".cost_water"), discount)),
        player.Buff("10_water_cost", Now));

    /// <summary>The diamonds that a lord may still spend here today.</summary>
    long Allowance(Player player)
    {
        if (player.Notes.GetInt64(Day) != Server.Clock.NextMidnight)
            (player.Notes[Day], player.Notes[Spent]) = (Server.Clock.NextMidnight, 0L);
        return Rules.GetInt64("church_diamonds") - player.Notes.GetInt64(Spent);
    }

    int Worth(string soldier) => Soldiers.GetInt(soldier + ".grade");

    static long Count(JsonTree souls) => souls.Keys.Sum(id => souls.GetInt64(id));

    static void Release(JsonTree souls, string id, long count)
    {
        if (souls.AddInt64(id, -count) <= 0)
            souls.Remove(id);
    }
}
