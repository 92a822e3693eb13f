namespace Crownmere;

/// <remarks>Studies, and what the player says to their outcome.</remarks>
public sealed partial class LoverTalentController
{
    /// <summary>Finds out what she is gifted in.</summary>
    public static void UnlockLoverTalent(string girl_id, UIEventCallback? cb) =>
        Send("unlockLoverTalent", JsonTree.Create("girl_id", girl_id), data =>
    {
        SetLoverTalentForbidState(girl_id, data.GetBool("forbid"));
        cb?.Invoke(data);
    });

    /// <param name="type">1 for the player's own, 2 when it goes on by itself.</param>
    /// <param name="item_id">What pays for it.</param>
    /// <param name="num">1 to 4 for 1, 10, 50 or 100 studies.</param>
    /// <param name="refused">Runs when nothing came of it.</param>
    public static void StudyLoverTalent(string girl_id, int type, string item_id, int num, UIEventCallback? cb, Action? refused = null)
    {
        var cost = StudyItems(girl_id).FirstOrDefault(cost => cost.Item == item_id);
        if (!GetLoverTalentForbidState(girl_id))
            UIMgr.instance.ShowMessage(NotAllowed);
        else if (cost.Column == "girl_use" && Bag.GetItemCount(item_id) < cost.Count)
        {
            if (type == 1)
                UIStoredValueNew.Show("girl_gift", TooFew);
            else
                UIMgr.instance.ShowMessage(TooFew);
        }
        else if (GetHeroTalentData(girl_id) is { } before)
        {
            var (values, power) = (before.Clone(), Lovers.talent_sword(girl_id));
            Send("studyLoverTalent", JsonTree.Create("girl_id", girl_id, "type", type, "item_id", cost.Column ?? "", "num", num), data =>
            {
                Learn(girl_id, values, power, data);
                SetLoverTalentForbidState(girl_id, data.GetBool("forbid"));
                cb?.Invoke(data);
            }, refused);
            return;
        }
        refused?.Invoke();
    }

    /// <summary>Keeps what the last study has changed. The callback is told what that was.</summary>
    public static void ReplaceLoverTalent(string girl_id, Action<JsonTree?> cb) =>
        Send("replaceTalent", JsonTree.Create("girl_id", girl_id), data =>
    {
        var kept = data.ContainsKey("talent_data") ? GetHeroTalentAddData(girl_id) : null;
        if (kept is not null)
            SetHeroTalentAddData(girl_id, null);
        Player.UpdatePropertySet(Powers(girl_id, data));
        cb(kept);
    });

    /// <summary>Forgets what the last study would have changed.</summary>
    public static void StopAutoStudy(string girl_id, UIEventCallback? cb)
    {
        SetHeroTalentAddData(girl_id, null);
        cb?.Invoke(new());
    }

    /// <summary>
    /// One study waits for the player's word. Many, and those that go on by themselves, have happened already: their reply has the new
    /// values, and the player sees what they brought.
    /// </summary>
    static void Learn(string girl_id, JsonTree before, int power, JsonTree data)
    {
        var changes = Powers(girl_id, data);
        if (data.GetInt("is_stop") >= 1)
            SetHeroTalentAddData(girl_id, null);
        else if (data.GetSubJsonTree("talent_data") is { } values)
        {
            SetHeroTalentAddData(girl_id, null);
            var gains = new JsonTree();
            foreach (var talent in values.Keys)
                gains[talent] = values.GetFloat(talent) - before.GetFloat(talent);
            changes[PathOf(girl_id, "last_add_values")] = gains;
            changes[PathOf(girl_id, "add_talent_sword")] = data.GetInt("talent_sword") - power;
        }
        else if (data.GetSubJsonTree("add_values") is { } change)
            SetHeroTalentAddData(girl_id, change);
        Player.UpdatePropertySet(changes);
    }

    /// <summary>The power that follows from her talents, as the paths where it is kept.</summary>
    static JsonTree Powers(string girl_id, JsonTree data)
    {
        var changes = new JsonTree();
        foreach (var power in (ReadOnlySpan<string>)["talent_sword", "girl_sword"])
            if (data.ContainsKey(power))
                changes[PathOf(girl_id, power)] = data.GetInt(power);
        if (data.GetInt64("lord_sword") > 0)
            changes["lord.sword"] = data.GetInt64("lord_sword");
        return changes;
    }

    static string PathOf(string girl_id, string key) => $"ladyInfo.PYList.{girl_id}.{key}";

    static void Send(string action, JsonTree request, UIEventCallback then, Action? refused = null) =>
        Ask("LoverTalentAction." + action, request, data =>
    {
        if (data.GetSubJsonTree("talent_data") is { } talents)
            Store(request.GetString("girl_id"), talents);
        then(data);
    }, refused);
}
