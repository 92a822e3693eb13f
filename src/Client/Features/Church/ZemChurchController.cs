namespace Crownmere;

/// <summary>The church: the souls it keeps, those in its emergency room, and the holy water that brings both back to life.</summary>
public sealed partial class ZemChurchController : XActorBehaviour
{
    const string View = "churchView", EmergencyRoom = "icuSoliderView", Waiting = "icu_start_time"; // sic

    /// <summary>The main screen reminds of the emergency room when so many seconds are left.</summary>
    const int LastHours = 12 * Span.Hour;

    public long SoulWater => Player.GetInt64(View + ".water");

    /// <summary>The time from which the well's water is counted.</summary>
    public int StartTime => Player.GetInt(View + ".pro_time");

    /// <summary>Soldiers by their ids and how many of their souls are here.</summary>
    public JsonTree SoulSoldierList
    {
        get
        {
            var (souls, all) = (new JsonTree(), Player.GetTree(View + ".soul_list"));
            foreach (var id in all.GetKeysArray().Where(id => all.GetInt(id) != 0))
                souls[id] = all[id];
            return souls;
        }
    }

    /// <summary>The groups in the emergency room: "id", "num" and since when they wait, "t".</summary>
    public JsonTree soliderReviveList => Player.GetSubJsonTree(EmergencyRoom + ".icu_list") ?? new();

    public int soliderReviveTime => Player.GetInt(Waiting);

    public bool isShowSoliderReviveIcon => soliderReviveTime is > 0 and var start
        && Math.Max(0, ConfigManager.rules.GetInt("icu_time_limit") + start - Now) <= LastHours;

    public override void OnStart()
    {
        if (gameObject.GetComponent<ZemMsgDispatch>() is { } messages)
        {
            messages.RegisterHandler(ZemMsgNo.ACK_CHURCH_SOUL_LIST, this, OnUpdateSoulList);
            messages.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_WATER, this, OnUpdateSoulWater);
            messages.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_MESSAGE, this, OnUpdateReviveTime);
        }
        StartWell();
    }

    public void GetChurchInfo(UIEventCallback? cb) => Ask("ChurchAction.Info", null, info =>
    {
        UpdateChurchData(info);
        Player.UpdatePropertySet(new()
        {
            [View + ".replace_switch"] = info["replace_switch"], [View + ".discount"] = info["discount"],
            [View + ".discount_etime"] = info["discount_etime"],
        });
        cb?.Invoke(info);
    });

    /// <param name="list">Soldiers by their ids and how many of them.</param>
    /// <param name="type">1 pays with holy water, 2 with diamonds.</param>
    public void SurviveSoldier(JsonTree list, int type, UIEventCallback? cb)
    {
        var count = list.GetKeysArray().Sum(id => list.GetInt64(id));
        Ask("ChurchAction.Survive", JsonTree.Create("list", list, "type", type), info =>
        {
            UpdateChurchData(info);
            UIMgr.instance.ShowMessage(Localization.Get("soldierReady_1", XUtil.ToFormatString(count, 1)));
            cb?.Invoke(info);
        });
    }

    public void DisbandSoulSoldier(string id, int num, UIEventCallback? cb) =>
        Ask("ChurchAction.Disband", JsonTree.Create("id", id, "num", num), info =>
    {
        UpdateChurchData(info);
        cb?.Invoke(info);
    });

    /// <summary>Whether the souls of better soldiers take the places of lesser ones; also a switch among the notices.</summary>
    /// <param name="open">1 when they do.</param>
    public void OpenHighReplace(int open, UIEventCallback? cb) =>
        Ask("ChurchAction.openHighReplace", JsonTree.Create("open", open), info =>
        {
            Player.SetInt(View + ".replace_switch", info.GetInt("open"), false);
            cb?.Invoke(info);
        });

    public void GetIcuSoldierInfo(UIEventCallback? cb) => Ask("ChurchAction.getIcuSoldierInfo", null, info =>
    {
        var patients = info.GetSubJsonTree("icu_list") ?? new();
        Player.UpdatePropertySet(new()
        {
            [Waiting] = patients.Values.OfType<JsonTree>().Select(static entry => entry.GetInt("t")).DefaultIfEmpty().Min(),
            [EmergencyRoom + ".icu_list"] = patients, [EmergencyRoom + ".revive_num"] = info["revive_num"],
            [EmergencyRoom + ".discount"] = info["discount"], [EmergencyRoom + ".discount_etime"] = info["discount_etime"],
        });
        Player.SetInt(View + ".replace_switch", info.GetInt("replace_switch"), false);
        cb?.Invoke(info);
    });

    /// <param name="id">A group's key, or "all"; "" for those of some grades and types.</param>
    /// <param name="soldier_types">Grades, by "0", "1"…</param>
    /// <param name="s_type">Types of soldiers, by "0", "1"…</param>
    public void ReviveIcuSoldier(string id, JsonTree? soldier_types, JsonTree? s_type, UIEventCallback? cb)
    {
        var request = new JsonTree();
        if (id != "")
            request["id"] = id;
        else
            foreach (var (name, chosen) in new[] { ("soldier_types", soldier_types), ("s_type", s_type) })
                if (chosen is { Count: > 0 })
                    request[name] = chosen;
        Ask("ChurchAction.reviveIcuSoldier", request, info => TakePatients(info, "water", View + ".water", cb));
    }

    /// <summary>Brings a part of each group back.</summary>
    public void HolyLightReviveIcuSoldier(UIEventCallback? cb) =>
        Ask("ChurchAction.holyLightReviveIcuSoldier", null, info => TakePatients(info, "revive_num", EmergencyRoom + ".revive_num", cb));

    public void DisbandICU(string id, int number, UIEventCallback? cb) =>
        Ask("ChurchAction.disbandICU", JsonTree.Create("id", id, "num", number), info => TakePatients(info, "", "", cb));

    /// <summary>The price of the next use of the holy light: "item", and the part that it brings back, "cure_rate".</summary>
    /// <param name="revive_num">How often it was used already.</param>
    public static JsonTree? GetHolyLightReviveIcuSoldierNeedConsume(int revive_num) =>
        ChurchRules.Light(Tables, revive_num);

    /// <summary>Takes over what the server says of the church. A record without souls means that there are none.</summary>
    public void UpdateChurchData(JsonTree data)
    {
        var view = Player.GetSubJsonTree(View) ?? new();
        view["soul_list"] = data.GetSubJsonTree("soul_list") ?? new();
        if (data.ContainsKey("water"))
            (view["water"], view["water_btn"]) = (data.GetInt64("water"), data.GetInt64("water"));
        if (data.ContainsKey("pro_time"))
            view["pro_time"] = data.GetInt("pro_time");
        Player.UpdatePropertySet(new() { [View] = view });
    }

    void TakePatients(JsonTree info, string what, string path, UIEventCallback? cb)
    {
        var changes = new JsonTree { [EmergencyRoom + ".icu_list"] = info["icu_list"] };
        if (what != "")
            changes[path] = info[what];
        Player.UpdatePropertySet(changes);
        cb?.Invoke(info);
    }

    void OnUpdateSoulList(XEvent e)
    {
        var souls = new JsonTree();
        foreach (var soldier in e.ps.GetSubJsonTreeList("soldier"))
            souls[soldier.GetString("id")] = soldier.GetInt64("num");
        if (souls.IsEmpty())
            return;
        var record = JsonTree.Create("soul_list", souls);
        if (SoulSoldierList.IsEmpty())
            record["pro_time"] = Now;
        UpdateChurchData(record);
    }

    void OnUpdateSoulWater(XEvent e) =>
        Player.UpdatePropertySet(new() { [View + ".water"] = e.ps.GetInt64("water"), [View + ".water_btn"] = e.ps.GetInt64("water") });

    void OnUpdateReviveTime(XEvent e)
    {
        if (e.ps.GetEnum<NoticeKind>("tpId") == NoticeKind.PatientsWait && e.ps.GetString("data") is { Length: > 0 } data
            && JsonTree.Create("facts", Tovrin.DeserializeObject(data)).GetSubJsonTreeList("facts") is [var first, ..])
            Player.UpdatePropertySet(new() { [Waiting] = first.GetInt("str") });
    }
}

public static partial class Game
{
    public static ZemChurchController Church => GlobalManager.main_actor.GetComponent<ZemChurchController>()!;
}
