/*
 * Brings the player's buffs up to date from server messages. OnStart binds each message to a
 * handler, and the handlers write into the shared Player data that the buff getters read, except
 * for the embassy reply, which a waiting shield request picks up. Alliance research goes a longer
 * way: its data is stored first, and a timer turns it into lasting buffs when it ends.
 */
namespace Crownmere;

/// <remarks>What the server says about buffs between replies.</remarks>
public sealed partial class ZemBuffController
{
    const string Research = "group_tech_update";
    const string ResearchTimer = "union_tech_buff";

    public override void OnStart()
    {
        var messages = gameObject.GetComponent<ZemMsgDispatch>();
        messages?.RegisterHandler(ZemMsgNo.ACK_CRAZE_TIME, this, OnWarFever);
        messages?.RegisterHandler(ZemMsgNo.ACK_GROUP_TECH_UPDATE, this, OnAllianceResearch);
        messages?.RegisterHandler(ZemMsgNo.ACK_EMBASSY_HELP, this, OnEmbassyHelp);
        messages?.RegisterHandler(ZemMsgNo.ACK_MAP_CELL_INFO_SYNC, this, OnMapCell);
        messages?.RegisterHandler(ZemMsgNo.ACK_EFFECT, this, OnBuffsReplaced);
        messages?.RegisterHandler(ZemMsgNo.ACK_EFFECT_ITEM, this, OnBuffsAdded);
        foreach (var boons in (ReadOnlySpan<string>)[Timed, Visitors])
            Player.SetPropertyChangeEventListener(boons, this, OnBoons);
        // Nothing has changed yet, but this first pass notes what the boons are worth and sets the
        // timer for the next one to end.
        OnBoons(null);
    }

    /// <summary>Waits for the end of the alliance's research, whose buff then counts at once.</summary>
    public void UpdateUnionTechBuff()
    {
        // With eTime 1000 and Now 940 the timer runs 60 seconds; an end already passed only drops
        // the timer and sets no buff.
        if (Player.GetInt(Research + ".eTime") - Now is > 0 and var seconds)
            TimerMgr.instance.SetDelayTimer(this, ResearchTimer, seconds, TakeResearch);
        else
            TimerMgr.instance.RemoveTimer(ResearchTimer);
    }

    /// <summary>
    /// Overwrites each effect's stored value instead of adding to it, so a second run for the same
    /// level gives the same result.
    /// </summary>
    void TakeResearch()
    {
        var research = Player.GetTree(Research);
        if (UnionTechUtil.GetTechItem(research.GetString("id"), research.GetInt("lv")) is not { } tech)
            return;
        var effects = tech.GetTree("buff_effect");
        foreach (var (name, _) in effects)
        {
            var key = $"{tech.GetString("target_f")}_{name}";
            if (ConfigManager.GetConfig("tolvar_buff_type", key)?.GetInt("percentage") == 1)
                SetBuffValue(key, effects.GetFloat(name));
            else
                SetBuffValue(key, effects.GetInt(name));
        }
    }

    void OnAllianceResearch(XEvent e)
    {
        Player.UpdatePropertySet(new() { [Research] = e.ps.Clone() });
        UpdateUnionTechBuff();
    }

    void OnWarFever(XEvent e)
    {
        if (e.ps.GetString("uidk") != Player.GetString("uidk"))
            return;
        Player.SetInt(FeverEnd, e.ps.GetInt("time"), true);
        Player.SetInt(FeverTime, e.ps.GetInt("totalTime"), true);
    }

    /// <summary>Another player's blow can end the peace shield; the map says so first.</summary>
    void OnMapCell(XEvent e)
    {
        if (e.ps.GetSubJsonTree("mapCellData") is not { } cell)
            return;
        if (cell.GetInt("k") != Player.GetInt("k"))
            GlobalManager.Log($"数据包k与当前k不同，丢弃 1038 ZemBuffController{cell.GetInt("k")} , {Player.GetInt("k")}");
        else if (IsPeaceState() && cell.GetString("uid") == Player.GetString("lord.uidk") && cell.GetInt("info.peace") == 0)
            RemovePeaceState();
    }

    void OnBuffsReplaced(XEvent e)
    {
        // A missing or empty text leaves that kind of buff as it is, while "[]" writes an empty
        // tree over it.
        foreach (var name in (string[])[Lasting, Timed])
            if (Parse(e.ps, name) is { } buffs)
                Player.UpdatePropertySet(new() { [name] = buffs });
    }

    void OnBuffsAdded(XEvent e)
    {
        // Gains come on top of what is stored: 0.1 held and 0.05 gained make 0.15.
        var (lasting, gained) = (new JsonTree(), Parse(e.ps, Lasting) ?? JsonTree.Empty);
        foreach (var key in gained.Keys)
            lasting[$"{Lasting}.{key}"] = GetBuffValue(key) + gained.GetFloat(key);
        if (!lasting.IsEmpty())
            Player.UpdatePropertySet(lasting);

        var timed = new JsonTree();
        var news = Parse(e.ps, Timed) ?? JsonTree.Empty;
        // New entries go behind the held ones, so GetTimeBuffEndTime, which reads the first, still
        // tells the held one's end. Entries turns a lone shield entry into a list, so that it can
        // be joined too.
        foreach (var key in news.GetKeysArray())
            if (Entries(news, key).FindAll(entry => !entry.IsEmpty()) is { Count: > 0 } added)
                timed[$"{Timed}.{key}"] = Entries(Player.GetSubJsonTree(Timed), key).Concat(added).ToList();
        if (!timed.IsEmpty())
            Player.UpdatePropertySet(timed);
    }

    /// <summary>These messages carry trees as texts; an empty list stands for an empty tree.</summary>
    static JsonTree? Parse(JsonTree message, string name) =>
        message.GetString(name) is not { Length: > 0 } text ? null : text == "[]" ? new() : JsonTree.Parse(text);
}
