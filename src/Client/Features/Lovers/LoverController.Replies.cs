namespace Crownmere;

/// <remarks>What a reply says of the lovers, put into their data.</remarks>
public sealed partial class LoverController
{
    /// <summary>Numbers of "ladyInfo" that replies carry.</summary>
    static readonly string[] s_numbers =
    [
        "FindNum", "FindCDStartTime", "LuckyNum", "LuckyCDStartTime", "CallNum", "CallCDStartTime", "guessLoseCount", "guessWinCount",
        "BedCount",
    ];

    /// <summary>Her intimacy, charm and hearts, and how she was before they met.</summary>
    static readonly string[] s_counters = ["D1", "D2", "D3", "D4"];

    /// <summary>Takes over what a reply brings. Lovers and skills come whole, children one by one.</summary>
    public void UpdateInfo(JsonTree data)
    {
        var changes = new JsonTree();
        foreach (var key in s_numbers.Where(data.ContainsKey))
            changes["ladyInfo." + key] = data.GetInt(key);
        if (data.ContainsKey("lord_sword"))
            changes["lord.sword"] = data.GetInt64("lord_sword");
        MarkGains(data.GetSubJsonTree("PYList"));
        // What isn't a record is no news, and takes nothing away.
        foreach (var key in (ReadOnlySpan<string>)["resetSkillLog", "PYList", "SkillList"])
            if (data.GetSubJsonTree(key) is { } whole)
                changes["ladyInfo." + key] = whole;
        foreach (var (id, child) in data.GetTree("OffspringList").Rows)
        {
            if (GetChildInfo(id) is { } known && child.GetInt("Level") > known.GetInt("Level"))
                child["uplv"] = child.GetInt("Level") - known.GetInt("Level");
            changes["ladyInfo.OffspringList." + id] = child;
        }
        Player.UpdatePropertySet(changes);
    }

    /// <summary>Takes over what a reply brings of lovers and skills only.</summary>
    public void UpdateLoverViewInfo(JsonTree data)
    {
        MarkGains(data.GetSubJsonTree("PYList"));
        foreach (var key in (ReadOnlySpan<string>)["PYList", "SkillList"])
            if (data.GetSubJsonTree(key) is { } whole)
                Player.SetSubJsonTree("ladyInfo." + key, whole, true);
    }

    /// <summary>Notes at each lover how far her counters have moved.</summary>
    void MarkGains(JsonTree? lovers)
    {
        if (ladyInfo.GetSubJsonTree("PYList") is not { } known)
            return;
        foreach (var (id, value) in lovers ?? JsonTree.Empty)
            foreach (var counter in s_counters)
                if (value is JsonTree lover)
                    lover[counter + "_offset"] = lover.GetInt(counter) - known.GetTree(id).GetInt(counter);
    }
}
