namespace Crownmere.Server;

/// <summary>The player's lord: his record, experience and names.</summary>
[Answers("LordAction")]
public sealed class LordActions(GameServer server) : ActionGroup(server)
{
    const int LongestName = 16;

    const int VeteranSurplus = 8400;

    /// <summary>The draughts of vigour that a lord has bought today, and the midnight until which they count.</summary>
    const string Bought = "p_i_num", Day = "stamina_day";

    public override void Prepare(Player player)
    {
        player.Default("lord.lv", 1);
        player.Default("lord.exp", 0L);
        player.Default("lord.sword", 0L);
        player.Default("lord.lordState", (int)LordState.LORD_STATE_NORMAL);
        player.Default("lord.head", "H21");
        player.Default("user_info.vip_lv", 0);
        player.Default("a_power", EnergyRules.Full(Server.Tables, 0));
        player.Default("a_power_t", Now);
        player.Default("stamina", VigourRules.Full);
        player.Default("re_st", Now);
    }

    public override void MakeVeteran(Player player)
    {
        var levels = Server.Tables["lord_exp"];
        AddExperience(player, levels.Keys.Max(level => levels.GetInt64(level)) + VeteranSurplus);
    }

    /// <summary>Vigour is for sale anew each day.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetInt64(Day) <= Now)
            player.State.SetInt("user_info." + Bought, 0);
    }

    /// <summary>Energy that has come stays with him, even when he could no longer hold as much.</summary>
    public override void BookGains(Player player)
    {
        var (before, since) = (player.State.GetInt("a_power"), player.State.GetInt64("a_power_t"));
        if (AddEnergy(player, 0) != before || player.State.GetInt64("a_power_t") != since)
            TellEnergy(player);
    }

    /// <summary>Tells the client how much energy there is, when it hasn't asked.</summary>
    internal static void TellEnergy(Player player) => player.Push(ZemMsgNo.ACK_SYNC_ACTION_POWER,
        JsonTree.Create("aPower", player.State["a_power"], "aPowerT", player.State["a_power_t"]));

    /// <summary>The complete record: the client puts it in place of its own.</summary>
    public JsonTree? lordView(Player player, JsonTree request)
    {
        var (lord, profile) = (player.State.GetSubJsonTree("lord")!, Group<ProfileActions>());
        Group<SuitActions>().TellTypes(player);
        lord["stat"] = profile.Statistics(player);
        lord["buff_info"] = profile.Grouped(player.State.GetSubJsonTree("update_buff") ?? []);
        lord["lord_buff"] = profile.Grouped(profile.OwnBonuses(player));
        lord["gshortname"] = Alliances.Of(player)?.State.GetString("g_s_name") ?? "";
        return lord;
    }

    public JsonTree? checkName(Player player, JsonTree request) => JsonTree.Create("code", Judge(player, request.Text("name")));

    public void changeName(Player player, JsonTree request) => Rename(player, request, "lord.name", "CN1");

    public void changeNickName(Player player, JsonTree request) => Rename(player, request, "lord.nickName", "CN2");

    public void setSex(Player player, JsonTree request) => player.State.SetInt("lord.sex", request.Number("sex", 0, 2));

    /// <summary>Uses items of the bag (type 0), or buys one and uses it.</summary>
    public JsonTree? addLordStamina(Player player, JsonTree request)
    {
        var item = request.Id("item_id");
        var count = request.Count("item_num");
        var bought = player.State.GetInt("user_info." + Bought);
        var each = Server.Tables["item"].GetInt64(item + ".effect.P");
        if (count < 1 || each < 1)
            throw new Refusal(Refusal.BadRequest);
        if (request.Number("type") == 0)
        {
            if (player.Count(item) < count)
                throw new Refusal(Refusal.NotEnough);
            player.Change(item, -count);
        }
        else
        {
            count = 1;
            if (bought >= VigourRules.ForSale(Server.Tables, player.State.GetInt("user_info.vip_lv"))
                || VigourRules.Price(Server.Tables, item, bought++) is not (> 0 and var price))
                throw new Refusal(Refusal.NotEnough);
            player.PayDiamonds(price);
        }
        player.Notes[Day] = Server.Clock.NextMidnight;
        player.State.SetInt("user_info." + Bought, bought);

        var stamina = AddStamina(player, each * count);
        return JsonTree.Create("stamina", stamina, "re_st", player.State["re_st"], Bought, bought, "p_i_l", 0);
    }

    /// <summary>Adds experience and gives the new total; the level follows from it.</summary>
    internal long AddExperience(Player player, long amount)
    {
        var exp = player.State.GetInt64("lord.exp") + amount;
        player.State.SetInt64("lord.exp", exp);
        var before = player.State.GetInt("lord.lv");
        foreach (var (level, needed) in Server.Tables["lord_exp"])
        {
            var reached = int.Parse(level);
            if (Convert.ToInt64(needed) <= exp && reached > player.State.GetInt("lord.lv"))
                player.State.SetInt("lord.lv", reached);
        }
        if (player.State.GetInt("lord.lv") > before)
            Group<HeroActions>().Follow(player);
        Group<LordTalentActions>().Renew(player);
        return exp;
    }

    /// <summary>Adds vigour to what has come back by now, or takes some, and gives the new amount.</summary>
    internal long AddStamina(Player player, long amount)
    {
        var (stored, since) = (player.State.GetInt("stamina"), player.State.GetInt64("re_st"));
        var stamina = VigourRules.At(Server.Tables, stored, since, Now) + amount;
        player.State["re_st"] = VigourRules.Since(Server.Tables, stored, since, Now);
        player.State["stamina"] = stamina;
        return stamina;
    }

    /// <summary>Adds energy to what the lord has by now, as far as he can hold it, and gives the new amount.</summary>
    internal long AddEnergy(Player player, long amount)
    {
        var (stored, since) = (player.State.GetInt("a_power"), player.State.GetInt64("a_power_t"));
        var (more, faster) = (player.Buff("10_limit_energy", Now), player.Buff("10_recover_energy", Now));
        var energy = Math.Min(Rules.GetInt64("use_item_energy"),
            EnergyRules.At(Server.Tables, stored, since, Now, more, faster) + amount);
        player.State["a_power"] = energy;
        player.State["a_power_t"] = EnergyRules.Since(Server.Tables, stored, since, Now, more, faster);
        return energy;
    }

    /// <summary>A new name costs an item, which is bought when there is none.</summary>
    void Rename(Player player, JsonTree request, string path, string item)
    {
        var name = request.Text("name");
        if (string.IsNullOrWhiteSpace(name))
            throw new Refusal("s_username_can_not_empty");
        // The name that he has costs nothing.
        if (name == player.State.GetString(path))
            return;
        if (Judge(player, name) is not NameRules.Free and var fault)
            throw new Refusal(fault == NameRules.Taken ? "lord_name_taken" : "lord_name_bad");
        Prices.TakeOrBuy(player, item, 1);
        player.State.SetString(path, name);
        if (path == "lord.name")
        {
            Names.GiveUp(player, player.Name, Now);
            player.State.SetString("name", name);
            Castles.Tell(player);
        }
    }

    /// <summary>
    /// Taken are also the names of neighbours who haven't settled yet, those with which others will begin, and those of the game itself.
    /// Nobody loses the name that he has.
    /// </summary>
    int Judge(Player player, string name)
    {
        if (name == player.Name)
            return NameRules.Free;
        var neighbours = Server.Tables["neighbour"];
        var others = Server.Players.All.Where(other => other != player).ToList();
        var fault = Names.Judge(name, 1, LongestName, others.Select(static other => other.Name)
            .Concat(others.SelectMany(other => Names.FormerOf(other, Now)))
            .Concat(neighbours.GetKeys().Select(id => neighbours.GetString(id + ".name"))));
        return fault == NameRules.Free && (EntryActions.IsOfNewcomer(player, name) || Group<Languages>().IsOfGame(name))
            ? NameRules.Taken : fault;
    }
}
