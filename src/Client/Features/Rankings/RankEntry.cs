namespace Crownmere;

/// <summary>Reads what a row of a ranking says of a lord or an alliance. Servers have two names for some of it.</summary>
static class RankEntry
{
    public static string TagOf(JsonTree info) => Either(info, "gSName", "g_s_name");

    public static string AllianceOf(JsonTree info) => Either(info, "gName", "g_name");

    /// <summary>The lord's plain key.</summary>
    public static string KeyOf(JsonTree info) => MainActorController.UidkDecryption(Either(info, "uidk", "uid"));

    public static string NameOf(JsonTree info) =>
        info.ContainsKey("npc_id") || info.GetInt("is_npc") == 1 ? Localization.Get("Arena_NPC_6") : info.GetString("name");

    /// <summary>A name with the alliance's tag before it, ready for a label.</summary>
    public static string WithTag(JsonTree info, string name) => XPlayerName.WithTag(TagOf(info), name);

    /// <summary>The lord's kingdom; 0 when it is the player's.</summary>
    public static int ForeignKingdomOf(JsonTree info, string key = "kid")
    {
        var k = info.GetInt(key);
        return !info.ContainsKey("npc_id") && k != WorldMap.GetHomeKid() ? k : 0;
    }

    /// <summary>Which alliance a lord belongs to; "" without one.</summary>
    public static string AllianceLineOf(JsonTree info) => AllianceOf(info) is not { Length: > 0 } alliance ? ""
        : Localization.Get("teleport_function_38", Markup.Escape(KingdomMark(info.GetInt("gKid")) + alliance));

    /// <summary>Stands before a name from another kingdom.</summary>
    public static string KingdomMark(int k) => k == 0 || k == WorldMap.GetHomeKid() ? "" : $"#{k} ";

    public static void ShowName(GameObject row, JsonTree info) => row.GetWidget<XPlayerName>("XPlayerName")
        .SetName(NameOf(info), gs_name: TagOf(info), k: ForeignKingdomOf(info));

    /// <summary>Shows the flag and the language of an entry that has a country.</summary>
    public static void ShowCountry(GameObject row, JsonTree info)
    {
        ShowFlag(row.GetElement("UnionCountry"), "countrySp", info);
        row.GetElement("UnionCountry").SetActive(info.GetString("country_code") != "");
        row.GetWidget<Label>("UnionCountry/lang").SetText(AllianceCard.Language(info.GetString("lang")));
    }

    /// <returns>Whether there is one.</returns>
    public static bool ShowFlag(GameObject row, string flag, JsonTree info)
    {
        var country = info.GetString("country_code");
        row.GetElement(flag).SetActive(country != "");
        if (country != "")
            row.GetWidget<Sprite>(flag).SetSpriteName("flag_" + country);
        return country != "";
    }

    /// <summary>Shows an alliance's banner or another picture in place of a face.</summary>
    public static void ShowPicture(GameObject row, string sprite, string border = "", bool isCircle = false)
    {
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        head.isCircle = isCircle;
        head.SetIcon(sprite, border);
        head.needBg = false;
    }

    /// <param name="name">What the row calls the place of the face.</param>
    public static void ShowFace(GameObject row, JsonTree info, bool isCircle = false, string name = "LordHeadNew")
    {
        var head = row.GetWidget<XLordHeadIcon>(name);
        head.isCircle = isCircle;
        head.needBg = true;
        head.SetHead2(info.GetString("head"), KeyOf(info), info.GetInt("p_head"), info.GetString("headBox"), info.GetString("lordShow"));
    }

    /// <summary>Opens the page of a lord.</summary>
    public static void Visit(JsonTree info)
    {
        var key = KeyOf(info);
        if (key == "")
            return;
        if (key == Lord.uidk)
            UILordInfo.Show();
        else if (!info.ContainsKey("npc_id"))
            UIViewLordInfo.Show(key);
        else
            UIMgr.instance.ShowMessage("msg_arena_computer");
    }

    static string Either(JsonTree info, string first, string second) =>
        info.GetString(first) is { Length: > 0 } text ? text : info.GetString(second);
}
