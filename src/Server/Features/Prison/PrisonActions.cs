namespace Crownmere.Server;

/// <summary>Lords who were caught in battle: those in the player's prison, and the player's own in somebody else's.</summary>
[Answers("WorldwarAction")]
public sealed partial class PrisonActions(GameServer server) : ActionGroup(server)
{
    const string Jail = "jail";

    const int UsualRansom = 5000;

    /// <summary>The first captives of a lord late in the game.</summary>
    const int VeteranPrisoners = 3;

    public override void MakeVeteran(Player player)
    {
        foreach (var lord in Neighbours.Around(player).TakeLast(VeteranPrisoners))
            Catch(player, lord);
    }

    /// <summary>Captives make the army stronger.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Prisoners(player) is { Count: > 0 } prisoners
            && CityOf(player).LevelOf(EnumBuildName.Prison) is >= PrisonRules.PaysFrom and var level
            && PrisonRules.Bonus(Server.Tables, level, prisoners.Max(LevelOf)) is { } row)
            buffs.AddNumberic(Effects.Sum(JsonTree.Create("bonus", row)));
    }

    public override void Settle(Player player)
    {
        SettleOwnLord(player);
        var due = Prisoners(player).FindAll(prisoner => prisoner.GetInt64("eTime") <= Now || !prisoner.ContainsKey("id"));
        if (due.Count == 0)
            return;
        // Players pay for themselves, and come home at the same time.
        foreach (var prisoner in due.Where(prisoner => PlayerIn(prisoner) is null && !IsPlayer(prisoner)))
            if (prisoner.GetInt64("ransom") is > 0 and var ransom)
                PayRansom(player, Neighbours.Get(prisoner.GetString("id")), ransom);
            else if (prisoner.GetInt("state") == PrisonRules.HeldForRansom)
                Hold(prisoner, "state", PrisonRules.Condemned, PrisonRules.LastHours);
        // Those of old saves were nobody.
        Keep(player, prisoner => prisoner.GetInt64("eTime") > Now && prisoner.ContainsKey("id"));
        Count(player);
    }

    public JsonTree? prisonView(Player player, JsonTree request) => JsonTree.Create("jailList", Prisoners(player).ConvertAll(prisoner =>
    {
        var captive = Describe(Neighbours.Get(prisoner.GetString("id")));
        captive.Merge(prisoner);
        captive["pays_himself"] = IsPlayer(prisoner) ? 1 : 0;
        return captive;
    }));

    /// <summary>Sets the price at which a prisoner goes home. His people pay when his time ends.</summary>
    public void prisonRansom(Player player, JsonTree request)
    {
        var ransom = request.Number("num");
        if (ransom < Rules.GetInt64("ransom_min") || ransom > Rules.GetInt64("ransom_max"))
            throw new Refusal(Refusal.BadRequest);
        var prisoner = Prisoner(player, request);
        prisoner["ransom"] = ransom;
        if (PlayerIn(prisoner) is { } captive)
            OwnJail(captive)["ransom"] = ransom;
    }

    public void prisonRelease(Player player, JsonTree request)
    {
        var prisoner = Prisoner(player, request);
        var captive = PlayerIn(prisoner);
        Empty(player, prisoner);
        Release(captive);
    }

    /// <summary>Executes a prisoner, as an offering: when his time has come, or before that with an item.</summary>
    public JsonTree? prisonKill(Player player, JsonTree request)
    {
        var prisoner = Prisoner(player, request);
        if (prisoner.GetInt("state") == PrisonRules.HeldForRansom)
            Prices.TakeOrBuy(player, "FLASH_KILL", 1);
        else if (prisoner.GetInt("state") != PrisonRules.Condemned)
            throw new Refusal(Refusal.BadRequest);
        var captive = PlayerIn(prisoner);
        Empty(player, prisoner);
        if (captive is not null)
        {
            var seconds = Math.Min(PrisonRules.LastHours, OwnJail(captive).GetInt64("eTime") - Now);
            Die(captive, Now, seconds);
            Group<Dues>().Await(captive, Now + seconds);
            BarracksActions.TellWhoIsHome(captive);
            Mail.Send(captive, "lord_executed", null, player.Name, $"{(seconds + Span.Hour - 1) / Span.Hour}");
        }
        Group<AltarActions>().Offer(player);
        return JsonTree.Create("time_buff", player.State["time_buff"]);
    }

    /// <summary>Offers gold to whoever frees the player's lord. What he has offered before comes back.</summary>
    public JsonTree? prisonReward(Player player, JsonTree request)
    {
        var (jail, reward) = (Cell(player), request.Number("num", Rules.GetInt("ransom_min"), Rules.GetInt("ransom_max")));
        player.Pay(JsonTree.Create("G", reward - jail.GetInt64("reward")));
        jail["reward"] = reward;
        CallRescuers(player);
        return JsonTree.Create("num", reward);
    }

    public void prisonGiveRansom(Player player, JsonTree request)
    {
        var ransom = Cell(player).GetInt64("ransom");
        player.Pay(JsonTree.Create("G", ransom));
        if (LeaveCaptor(player) is { } captor)
            PayRansom(captor, player, ransom);
        ComeHome(player);
    }

    /// <summary>
    /// The captured lord takes poison. Dead, he can be revived at home, and at the latest he is there when he would have been set free.
    /// </summary>
    public JsonTree? prisonPoison(Player player, JsonTree request)
    {
        var jail = Cell(player);
        if (jail.GetInt("status") == PrisonRules.Poisoned)
            throw new Refusal(Refusal.BadRequest);
        Prices.TakeOrBuy(player, "POISON", 1);
        // He is dead for as long as the poison takes to kill him.
        Hold(jail, "status", PrisonRules.Poisoned, Math.Min(PrisonRules.LastHours, (jail.GetInt64("eTime") - Now) / 2));
        Group<Dues>().Await(player, jail.GetInt64("eTime"));
        return JsonTree.Create("eTime", jail["eTime"]);
    }

    /// <summary>Revives the lord: for nothing when he has been dead long enough, else with an item.</summary>
    public void lordRebirth(Player player, JsonTree request)
    {
        if (player.LordState != LordState.LORD_STATE_DIED)
            throw new Refusal(Refusal.BadRequest);
        if (OwnJail(player).GetInt64("eTime") > Now)
            Prices.TakeOrBuy(player, "REBIRTH", 1);
        ComeHome(player);
    }

    [Command(": everyone with a prison catches a lord of this kingdom")]
    public void capture(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
        {
            var level = player.State.GetInt("lord.lv");
            var lord = Neighbours.Around(player).Where(lord => !Prisoners(player).Exists(prisoner => prisoner.GetString("id") == lord.Id))
                .MinBy(lord => Math.Abs(lord.State.GetInt("lord.lv") - level));
            if (lord is not null)
                Catch(player, lord);
        }
    }

    [Command(": a neighbour catches everyone's lord")]
    public void seize(string arguments)
    {
        foreach (var player in Server.Players.TakePresent().Where(player => player.LordState == LordState.LORD_STATE_NORMAL))
        {
            var lords = Neighbours.Around(player);
            var captor = lords.OrderBy(static lord => lord.State.GetInt64("lord.sword")).SkipLast(1)
                .SkipWhile(lord => lord.State.GetInt64("lord.sword") < player.State.GetInt64("lord.sword")).FirstOrDefault()
                ?? lords[^1];
            Lock(player, captor, PrisonRules.LastHours);
        }
    }

    /// <summary>The captives of a lord, and what is offered for each.</summary>
    internal IEnumerable<(string Name, long Reward)> HeldBy(Player captor) =>
        Prisoners(captor).Select(prisoner => Neighbours.Get(prisoner.GetString("id"))).Where(static lord => !lord.HasAccount)
            .Select(static lord => (lord.Name, 0L))
            .Concat(Captives(captor).Select(static lord => (lord.Name, lord.State.GetInt64("lord.jail.reward"))));

    /// <summary>Whoever wants peace lets his captives go.</summary>
    internal void ReleaseAll(Player player)
    {
        var players = Prisoners(player).Select(PlayerIn).ToList();
        Keep(player, static _ => false);
        Count(player);
        players.ForEach(Release);
    }

    /// <summary>All captured lords of a kingdom go home, whoever holds them.</summary>
    internal void Pardon(Player king, int k)
    {
        var lords = Server.Players.WithAccount.ToList().ConvertAll(Server.Players.Take);
        foreach (var captor in lords)
        {
            if (Prisoners(captor).Count(IsFromThere) is not (> 0 and var gone))
                continue;
            Keep(captor, captive => !IsFromThere(captive));
            Count(captor);
            if (captor != king)
                Mail.Send(captor, "captives_pardoned", null, king.Name, gone);
        }
        lords.FindAll(lord => MoveActions.HomeOf(lord) == k && lord.LordState == LordState.LORD_STATE_PRISON).ForEach(Release);

        bool IsFromThere(JsonTree captive) => MoveActions.HomeOf(Neighbours.Get(captive.GetString("id"))) == k;
    }

    /// <summary>
    /// Whether a lord can be led away at all. Players are safe until their castle could have a prison too, and where their lord isn't at
    /// home.
    /// </summary>
    internal bool CanCatch(Player lord) => !lord.HasAccount || lord.LordState == LordState.LORD_STATE_NORMAL
        && CityOf(lord) is var city && city.Level(City.Castle) >= city.Row(EnumBuildName.Prison, 1).GetInt("need_build.B1");

    /// <summary>
    /// Whoever takes a lord's city takes him along, if his prison has room. Lords of the server catch players only, and always have room.
    /// </summary>
    /// <returns>False when that lord got away.</returns>
    internal bool Catch(Player player, Player lord)
    {
        if (!CanCatch(lord))
            return false;
        if (!player.HasAccount)
        {
            if (lord.HasAccount)
                Lock(Server.Players.Take(lord), player, PrisonRules.LastHours);
            return lord.HasAccount;
        }
        var prisoners = Prisoners(player);
        if (prisoners.Exists(prisoner => prisoner.GetString("id") == lord.Id)
            || prisoners.Count >= PrisonOf(player).GetInt("capture_limit"))
            return false;
        Imprison(player, lord);
        if (lord.HasAccount)
            Lock(Server.Players.Take(lord), player, PrisonOf(player).GetInt64("execute_time"));
        return true;
    }

    /// <summary>What a player is told who takes a lord's city and can't take him along; null when that lord simply gets away.</summary>
    internal string? WhyFree(Player player, Player lord) => !player.HasAccount || !CanCatch(lord) ? null
        : Prisoners(player).Exists(prisoner => prisoner.GetString("id") == lord.Id) ? "report_lord_held"
        : Prisoners(player).Count >= PrisonOf(player).GetInt("capture_limit") ? "report_no_cell" : null;

    /// <summary>What a player knows and can do while his lord is in somebody's prison.</summary>
    void Lock(Player player, Player captor, long seconds)
    {
        var ((k, x, y), jail) = (Castles.Place(captor), Describe(captor));
        jail.Merge(JsonTree.Create("k", k, "x", x, "y", y, "reward", 0, "ransom", UsualRansom));
        Hold(jail, "status", PrisonRules.HeldForRansom, seconds);
        Group<Dues>().Await(player, jail.GetInt64("eTime"));
        player.State.SetSubJsonTree("lord.jail", jail);
        player.LordState = LordState.LORD_STATE_PRISON;
        BarracksActions.TellWhoIsHome(player);
        Mail.Send(player, "lord_caught", null, captor.Name, $"{seconds / Span.Hour}");
    }

    /// <summary>The player whose lord a prisoner is, to change; null for lords of the server.</summary>
    Player? PlayerIn(JsonTree prisoner) => Server.Players.Find(prisoner.GetString("id")) is { HasAccount: true } lord
        && Server.Players.Take(lord).LordState == LordState.LORD_STATE_PRISON ? lord : null;

    bool IsPlayer(JsonTree prisoner) => Server.Players.Find(prisoner.GetString("id")) is { HasAccount: true };

    /// <summary>The player who holds another one's lord, to change.</summary>
    Player? CaptorOf(Player captive) => Server.Players.ByKey(captive.State.GetString("lord.jail.uid")) is { HasAccount: true } captor
        && Prisoners(captor).Exists(prisoner => prisoner.GetString("id") == captive.Id) ? Server.Players.Take(captor) : null;

    /// <summary>Somebody opens a captive's cell for nothing, and his player learns of it.</summary>
    void Release(Player? captive)
    {
        if (captive is not null)
            Mail.Send(captive, "lord_released", null, OwnJail(captive).GetString("name"));
        LetGo(captive);
    }

    void PayRansom(Player captor, Player captive, long ransom)
    {
        captor.Change("G", ransom);
        Mail.Send(captor, "lord_ransomed", null, captive.Name, ransom);
    }

    void LetGo(Player? captive)
    {
        if (captive is null)
            return;
        ComeHome(captive);
        BarracksActions.TellWhoIsHome(captive);
    }

    /// <returns>The player who holds him no more, to change.</returns>
    Player? LeaveCaptor(Player captive)
    {
        if (CaptorOf(captive) is not { } captor)
            return null;
        Keep(captor, prisoner => prisoner.GetString("id") != captive.Id);
        Count(captor);
        return captor;
    }

    /// <summary>A captive is out of reach, and his captor has neither done it nor got anything for him.</summary>
    void Escape(Player captive)
    {
        if (LeaveCaptor(captive) is { } captor)
            Mail.Send(captor, "captive_gone", null, captive.Name);
    }

    void Die(Player captive, long time, long seconds)
    {
        Escape(captive);
        captive.LordState = LordState.LORD_STATE_DIED;
        (OwnJail(captive)["sTime"], OwnJail(captive)["eTime"]) = (time, time + seconds);
    }

    void Imprison(Player player, Player lord)
    {
        // Players can buy themselves free from the start, and their captor knows for how much.
        var prisoner = JsonTree.Create("id", lord.Id, "uid", lord.Key, "ransom", lord.HasAccount ? UsualRansom : 0);
        Hold(prisoner, "state", PrisonRules.HeldForRansom, PrisonOf(player).GetInt64("execute_time"));
        player.Notes.SetSubJsonTreeList(Jail, [.. Prisoners(player), prisoner]);
        Count(player);
    }

    /// <summary>What the player's prison can do; nothing while he has none.</summary>
    JsonTree PrisonOf(Player player)
    {
        var city = CityOf(player);
        return city.LevelOf(EnumBuildName.Prison) is > 0 and var level
            ? city.Row(EnumBuildName.Prison, level).GetSubJsonTree("effect")! : JsonTree.Empty;
    }

    /// <summary>A lord as the lists of captives show him.</summary>
    JsonTree Describe(Player lord) => JsonTree.Create("uid", lord.Key, "name", lord.Name,
        "gSName", Alliances.Of(lord)?.State.GetString("g_s_name") ?? "", "lv", lord.State.GetInt("lord.lv"),
        "head", lord.State.GetString("lord.head"), "p_head", lord.State.GetInt("lord.p_head"),
        "headBox", lord.State.GetString("lord.headBox"), "lordShow", lord.State.GetString("lord.lordShow"));

    int LevelOf(JsonTree prisoner) => Neighbours.Get(prisoner.GetString("id")).State.GetInt("lord.lv");

    static List<JsonTree> Prisoners(Player player) => player.Notes.GetSubJsonTreeList(Jail);

    /// <summary>A prisoner whom a request names. The lord of a player is taken first, as he may have died or gone home.</summary>
    JsonTree Prisoner(Player player, JsonTree request)
    {
        if (Find() is { } known)
            PlayerIn(known);
        return Find() ?? throw new Refusal(Refusal.BadRequest);

        JsonTree? Find() => Prisoners(player).Find(prisoner => prisoner.GetString("uid") == request.GetString("uid"));
    }

    static JsonTree OwnJail(Player player) =>
        player.State.GetSubJsonTree("lord.jail") is { Count: > 0 } jail ? jail : throw new Refusal(Refusal.BadRequest);

    /// <summary>Where somebody holds the player's lord. Refuses what is too late: he may be dead or at home by now.</summary>
    static JsonTree Cell(Player player) =>
        player.LordState == LordState.LORD_STATE_PRISON ? OwnJail(player) : throw new Refusal("lord_no_captive");

    void Hold(JsonTree record, string name, int state, long seconds)
    {
        record[name] = state;
        record["sTime"] = Now;
        record["eTime"] = Now + seconds;
    }

    void SettleOwnLord(Player player)
    {
        var state = player.LordState;
        if (state is not (LordState.LORD_STATE_PRISON or LordState.LORD_STATE_DIED) || player.State.GetInt64("lord.jail.eTime") > Now)
            return;
        if (state == LordState.LORD_STATE_PRISON && OwnJail(player) is var jail && jail.GetInt("status") == PrisonRules.Poisoned)
            Die(player, jail.GetInt64("eTime"), jail.GetInt64("eTime") - jail.GetInt64("sTime"));
        if (player.State.GetInt64("lord.jail.eTime") <= Now)
            ComeHome(player);
        BarracksActions.TellWhoIsHome(player);
    }

    /// <summary>The lord is free. What was offered for that comes back, unless somebody has earned it.</summary>
    void ComeHome(Player player)
    {
        Escape(player);
        player.Change("G", player.State.GetInt64("lord.jail.reward"));
        player.LordState = LordState.LORD_STATE_NORMAL;
        player.State.SetSubJsonTree("lord.jail", new JsonTree());
    }

    /// <summary>The client counts such a prisoner out by itself.</summary>
    static void Empty(Player player, JsonTree prisoner)
    {
        Keep(player, other => other != prisoner);
        player.State.SetInt("jail_num", Prisoners(player).Count);
    }

    static void Keep(Player player, Predicate<JsonTree> stays) => player.Notes.SetSubJsonTreeList(Jail, Prisoners(player).FindAll(stays));

    static void Count(Player player)
    {
        player.State.SetInt("jail_num", Prisoners(player).Count);
        player.Push(ZemMsgNo.ACK_JAIL_CAPTURE_LORD, JsonTree.Create("num", Prisoners(player).Count));
    }
}
