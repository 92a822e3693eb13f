namespace Crownmere;

/// <remarks>How features explain things. All work only while a touch is handled, since the tip belongs to what was touched.</remarks>
public sealed partial class UITip
{
    static bool s_isHint;

    public static void ShowTextTip(string text) => Open("lbl", text);

    /// <summary>With the time that something still takes; the tip closes when it is over.</summary>
    public static void ShowTextTip(string text, string remian_time_des, int remain_time) => // sic
        Open("lbl", text, ("remian_time_des", remian_time_des), ("remain_time", remain_time));

    public static void ShowTextTip(bool show, string str)
    {
        if (show)
            ShowTextTip(str);
        else
            Close();
    }

    public static void ShowSimpleShowDesc(string name, string desc, string iconName) =>
        Open("simpleShowDesc", null, ("name", name), ("desc", desc), ("iconName", iconName));

    public static void ShowEffectTip(string txt, JsonTree effect) => Open("effect", JsonTree.Create("txt", txt, "effect", effect));

    /// <param name="hallow_pt">Until when the hallow is protected, in seconds since 1970.</param>
    public static void ShowHallowTip(string hallow_id, int hallow_pt) =>
        Open("hallow", JsonTree.Create("id", hallow_id, "hallow_pt", hallow_pt));

    public static void ShowZemItemTip(JsonTree item, bool showCanOnEquipHeroList = false) =>
        Open(KindOf(item), item, ("showCanOnEquipHeroList", showCanOnEquipHeroList));

    public static void ShowZemItemTip(bool show, JsonTree item, bool showCanOnEquipHeroList = false)
    {
        if (show)
            ShowZemItemTip(item);
        else
            Close();
    }

    public static void ShowZemItemTip(string id, bool showCanOnEquipHeroList = false) =>
        ShowZemItemTip(ConfigManager.GetConfig("item", id) ?? JsonTree.Create("id", id), showCanOnEquipHeroList);

    public static void ShowLordEquipTip(LordEquipData equip_data, bool showCanOnEquipHeroList = false) => Open(KindOf(equip_data.ItemCfg),
        equip_data.ItemCfg, ("showCanOnEquipHeroList", showCanOnEquipHeroList), ("equip_data", equip_data));

    public static void ShowZemLordSkillTip(JsonTree item) => Open("zemLordSkill", item);

    public static void ShowZemHeroSkillTip(JsonTree item) => Open("zemHeroSkill", item);

    public static void ShowZemSuitPartTip(JsonTree item) => Open("zemSuitPart", item);

    public static void Close() => UIMgr.instance.CloseUI(Screen);

    /// <summary>Closes a tip that came because the mouse rested: a key means what lies behind it.</summary>
    internal static void CloseHint()
    {
        if (s_isHint && UIMgr.instance.IsUIActive(Screen))
            Close();
    }

    static string KindOf(JsonTree item) => item.GetInt("type") == (int)enItemType.SOULSTONE ? "zemStoneItem" : "zemItem";

    static void Open(string type, object? subject, params ReadOnlySpan<(string Key, object? Value)> more)
    {
        if ((Touches.Current.Pressed ?? Touches.Current.Rested) is not { } target)
            return;
        s_isHint = Touches.Current.Rested is not null;
        var ps = JsonTree.Create("pos_object", target, "object", subject, "type", type);
        foreach (var (key, value) in more)
            ps[key] = value;
        UIMgr.instance.ShowUI(Screen, ps);
    }
}
