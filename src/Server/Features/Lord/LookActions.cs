namespace Crownmere.Server;

/// <summary>How lords look: whose face they wear, and the frame round it.</summary>
[Answers("LordAction")]
public sealed class LookActions(GameServer server) : ActionGroup(server), IKeepForGood
{
    const string View = "avatarView", Frames = View + ".avatar_box_list", Ends = View + ".avatar_box_time_list",
        Faces = View + ".avatar_list";
    const string Worn = "lord.headBox", Plain = "11";

    static readonly WornBefore s_earlier = new("earlier_frame", "lasting_frame");

    JsonTree Heads => Server.Tables["lord_head"];

    public override void Prepare(Player player)
    {
        player.Default(View, new JsonTree());
        player.Default(Frames, new JsonTree());
        player.Default(Ends, new JsonTree());
        player.Default(Faces, new JsonTree());
        player.Default(Worn, "");
        foreach (var id in Heads.Keys)
            if (Heads.GetInt(id + ".type") == LookRules.Face)
                player.Default($"{Faces}.{id}",
                    JsonTree.Create("status", LookRules.NotOwned, "need_item", JsonTree.Create("D", Heads.GetInt(id + ".prc_d"))));
        player.Default($"{Frames}.{Plain}", LookRules.InUse);
    }

    public override void MakeVeteran(Player player)
    {
        player.State.SetInt(Frames + ".13", LookRules.New);
        player.State.SetInt(Frames + ".15", LookRules.New);
        player.State.SetInt64(Ends + ".15", Now + 5 * Span.Day);
        PutOn(player, "12");
    }

    /// <summary>A frame that has run out comes off, and the one that the lord wore before it is back.</summary>
    public override void Settle(Player player)
    {
        if (player.State.GetString(Worn) is { Length: > 0 } worn && IsOver(player, worn))
            PutOn(player, s_earlier.Latest(player, id => Has(player, id), Plain));
    }

    /// <summary>One bonus while a frame is worn, and another as long as the lord has it.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var id in player.State.GetSubJsonTree(Frames)?.Keys ?? [])
        {
            if (!Has(player, id))
                continue;
            Add(id + ".2");
            if (player.State.GetString(Worn) == id)
                Add(id + ".1");
        }

        void Add(string row)
        {
            if (Server.Tables["lord_head_effect"].GetSubJsonTree(row) is { } bonus && bonus.GetSubJsonTree("effect") is { } effects)
                foreach (var key in effects.Keys)
                    buffs.AddNumberic(JsonTree.Create($"{bonus.GetInt("target_f")}_{key}", effects.GetFloat(key)));
        }
    }

    /// <summary>The faces and frames that the lord has. VIP levels and well trained heroes bring some.</summary>
    public JsonTree? avatarView(Player player, JsonTree request)
    {
        foreach (var id in Heads.Keys.Where(id => !Has(player, id) && IsEarned(player, Heads.GetSubJsonTree(id)!)))
            player.State.SetInt($"{Frames}.{id}", LookRules.New);
        Server.Standing.Renew(player);
        return player.State.GetSubJsonTree(View);
    }

    /// <summary>Takes the face of a hero who is at home, or puts a frame round it.</summary>
    public JsonTree? changeAvatar(Player player, JsonTree request)
    {
        var id = request.Id("avatar_id");
        if (request.Number("type") == LookRules.Frame)
        {
            if (!Has(player, id))
                throw new Refusal(Refusal.BadRequest);
            PutOn(player, id);
            Server.Standing.Renew(player);
            return JsonTree.Create("avatar_box_id", id);
        }
        var hero = player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}");
        if (request.Number("type") != LookRules.Face || hero is null || hero.GetInt("march") == 1)
            throw new Refusal(Refusal.BadRequest);
        CheckIsHome(player);
        player.State.SetString("lord.head", id);
        ShowClothes(player, hero);
        return JsonTree.Create("avatar_id", id);
    }

    /// <summary>Others see the lord's face in what its hero wears.</summary>
    internal static void ShowClothes(Player player, JsonTree hero)
    {
        if (player.State.GetString("lord.head") == hero.GetString("id"))
            player.State.SetString("lord.lordShow", JsonTree.Create("head_skin_id", hero.GetInt("skin_id")).ToString());
    }

    /// <summary>Buys one of the faces that belong to no hero, and wears it.</summary>
    public JsonTree? buyAvatar(Player player, JsonTree request)
    {
        var id = request.Id("avatar_id");
        CheckIsHome(player);
        Buy(player, $"{Faces}.{id}.status", id, LookRules.Face);
        player.State.SetString("lord.head", id);
        return JsonTree.Create("avatar_id", id);
    }

    /// <summary>The hero whose face he wears is where he is, and can't be called home by another face.</summary>
    static void CheckIsHome(Player player)
    {
        if (!MarchActions.IsLordHome(player))
            throw new Refusal("msg_lord_cant_change");
    }

    /// <summary>He has looked at a new frame.</summary>
    public void seeHeadBox(Player player, JsonTree request)
    {
        var frame = $"{Frames}.{request.Id("avatar_id")}";
        if (player.State.GetInt(frame) == LookRules.New)
            player.State.SetInt(frame, LookRules.Owned);
    }

    public JsonTree? buyHeadBox(Player player, JsonTree request)
    {
        var id = request.Id("avatar_id");
        Buy(player, $"{Frames}.{id}", id, LookRules.Frame);
        player.State.SetInt64($"{Ends}.{id}", 0);
        Server.Standing.Renew(player);
        return JsonTree.Create("avatar_box_id", id);
    }

    /// <summary>Gives the frame that an item brings, for some days or for good, and puts it on.</summary>
    /// <returns>What the reply tells of it.</returns>
    internal JsonTree GiveFrame(Player player, string item, long days)
    {
        var id = FrameOf(item);
        var end = Has(player, id) ? player.State.GetInt64($"{Ends}.{id}") : Now;
        player.State.SetInt64($"{Ends}.{id}", days == 0 ? 0 : end + days * Span.Day);
        PutOn(player, id);
        Server.Standing.Renew(player);
        return JsonTree.Create("avatar_box_id", id, "avatar_end_time", player.State.GetInt64($"{Ends}.{id}"));
    }

    /// <summary>Whether the frame that an item brings, be it for some days, is his already.</summary>
    internal bool HasForGood(Player player, string item) => IsForGood(player, FrameOf(item));

    string FrameOf(string item) => Heads.Keys.First(id => Heads.GetString(id + ".item") == item
        || Heads.GetSubJsonTree(id + ".item_limit") is { } limited && limited.Keys.Any(key => limited.GetString(key) == item));

    bool IKeepForGood.Keeps(Player player, string item) => Heads.GetKeys().Find(id => Heads.GetString(id + ".item") == item) is { } frame
        && (player.Count(item) > 0 || IsForGood(player, frame));

    void Buy(Player player, string status, string id, int type)
    {
        if (Heads.GetInt(id + ".type") != type || Heads.GetInt64(id + ".prc_d") < 1 || type == LookRules.Frame && Has(player, id)
            || type == LookRules.Face && player.State.GetInt(status) != LookRules.NotOwned)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Heads.GetInt64(id + ".prc_d"));
        player.State.SetInt(status, LookRules.Owned);
    }

    void PutOn(Player player, string id)
    {
        if (player.State.GetString(Worn) is { Length: > 0 } before && before != id)
            s_earlier.Add(player, before);
        var frames = player.State.GetSubJsonTree(Frames)!;
        foreach (var other in frames.GetKeysArray().Where(other => frames.GetInt(other) == LookRules.InUse))
            frames[other] = LookRules.Owned;
        frames[id] = LookRules.InUse;
        player.State.SetString(Worn, id);
    }

    bool Has(Player player, string id) => player.State.GetInt($"{Frames}.{id}") >= LookRules.Owned && !IsOver(player, id);

    bool IsForGood(Player player, string id) => Has(player, id) && player.State.GetInt64($"{Ends}.{id}") == 0;

    bool IsOver(Player player, string id) => player.State.GetInt64($"{Ends}.{id}") is > 0 and var end && !Server.Standing.IsAhead(end + 1);

    bool IsEarned(Player player, JsonTree row) => row.GetInt("vip_lv") is > 0 and var vip && player.State.GetInt("user_info.vip_lv") >= vip
        || row.GetString("hero") is { Length: > 0 } hero && player.State.GetSubJsonTree($"{HeroActions.Roster}.{hero}") is { } own
            && Server.Tables["pux_hero"].GetSubJsonTree(hero) is { } needed
            && HeroGrowth.HasReached(own, needed.GetInt("unlock_frame1"), needed.GetInt("unlock_frame2"));
}
