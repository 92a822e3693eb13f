namespace Crownmere;

/// <remarks>Smaller news of the world: energy, shields, battles on the map.</remarks>
public sealed partial class WorldController
{
    const int AllianceFlag = 2;

    /// <summary>Where battles are fought, by the cell's key: "et" is the end, "tp" the kind. The mini map shows them.</summary>
    public Dictionary<ulong, JsonTree> battleInfo { get; } = [];

    /// <summary>Writes a few words under the player's city on the map.</summary>
    public void SetPersonalSignature(string content, UIEventCallback? cb) =>
        Ask("LordAction.setSignature", JsonTree.Create("content", content), cb);

    /// <summary>Loads what the player has once more, when his city has moved to another map.</summary>
    public void ReqZovozirAction(UIEventCallback? cb) => Ask("ZovozirAction.run", new(), info => TakeAll(info, cb));

    /// <summary>Loads once more who the player is.</summary>
    public void ReqIndexRun(UIEventCallback? cb) => Ask("IndexAction.run", new(), info => TakeAll(info, cb));

    void TakeAll(JsonTree info, UIEventCallback? cb)
    {
        Player.UpdatePropertySet(info);
        cb?.Invoke(info);
    }

    void ListenToNews(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_NOTICE_KV, this, OnAckNoticeKV);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_BATTLE, this, OnACK_MAP_BATTLE);
        dispatch.RegisterHandler(ZemMsgNo.ACK_SCENE_USER_NUM, this, OnACK_SCENE_USER_NUM);
        dispatch.RegisterHandler(ZemMsgNo.ACK_JSON_NOTICE_MESSAGE, this, OnACK_JSON_NOTICE_MESSAGE);
        dispatch.RegisterHandler(ZemMsgNo.ACK_NPC_DATA_SYNC, this, AckWroldMonsterSync);
        dispatch.RegisterHandler(ZemMsgNo.ACK_SYNC_ACTION_POWER, this, OnUpdateActionPower);
        dispatch.RegisterHandler(ZemMsgNo.ACK_BUFF, this, OnBuff);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MOVE_CITY_POS, this, CityMovePosition);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MOVE_IN_ANCIENT, this, OnACK_MOVE_IN_ANCIENT);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MINE_WAR_INFO, this, OnACK_ACK_MINE_WAR_INFO);
    }

    void OnACK_MAP_BATTLE(XEvent e)
    {
        var key = Key(e.ps);
        battleInfo[key] = JsonTree.Create("et", e.ps.GetInt("et"), "tp", e.ps.GetInt("tp", AllianceFlag));
        UIMgr.instance.OnEvent("MiniWorldUI", "AddBattleInfo", key);
    }

    void OnACK_SCENE_USER_NUM(XEvent e)
    {
        var changes = new JsonTree();
        foreach (var entry in e.ps.GetSubJsonTreeList("list"))
            changes["SceneUserNum." + entry.GetString("k")] = entry.GetInt("v");
        Player.UpdatePropertySet(changes);
    }

    /// <summary>The alliances of a kingdom have reached a stage together, which strengthens everybody from there.</summary>
    void OnACK_JSON_NOTICE_MESSAGE(XEvent e)
    {
        var news = JsonTree.Parse(e.ps.GetString("data")) ?? new();
        if (e.ps.GetString("id") != "1" || news.GetInt("k") != GetSourceKidInAncient())
            return;
        var stage = ConfigManager.GetRow("ancient_unity", news.GetString("state"));
        foreach (var entry in stage.Values.OfType<JsonTree>())
        {
            var effects = entry.GetTree("effect");
            foreach (var key in effects.Keys)
            {
                var buff = $"{entry.GetString("target_f")}_{key}";
                Buffs.SetBuffValue(buff, Buffs.GetBuffValue(buff) + effects.GetFloat(key));
            }
        }
    }

    /// <summary>A monster of the map was beaten, which counts as progress and may open the next level of them.</summary>
    void AckWroldMonsterSync(XEvent e) // sic
    {
        Player.SetBool("info.firstKillNpc", false, false);
        if (e.ps.GetInt("npcLevel") is > 0 and var level)
            Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.MONSTER_LV, $"{level}", e.ps.GetInt("realNum"));
        var next = e.ps.GetInt("nextNpcLevel");
        if (next >= Player.GetInt("monster_lock_lv", 1))
            Player.SetInt("monster_lock_lv", next, true);
    }

    /// <summary>Energy that hunters take along only counts as spent when they have hunted, and the server tells of that.</summary>
    void OnUpdateActionPower(XEvent e) => Lord.SetEnergy(e.ps.GetInt("aPower"), e.ps.GetInt("aPowerT"));

    /// <summary>A shield over the city has begun or ended.</summary>
    void OnBuff(XEvent e)
    {
        var shields = (Player.GetSubJsonTree("mainCityBuff.buff_info") ?? new()).Keys
            .Where(static key => key.StartsWith("SHIELD", StringComparison.Ordinal));
        Set(shields.Select(static key => "mainCityBuff.buff_info." + key).Append("time_buff.10_shield"), _ => e.ps);
    }

    void Set(IEnumerable<string> paths, Func<string, object?> value)
    {
        var changes = new JsonTree();
        foreach (var path in paths)
            changes[path] = value(path);
        Player.UpdatePropertySet(changes);
    }
}
