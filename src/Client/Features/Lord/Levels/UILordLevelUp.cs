/*
 * Presents a rise in level: the new number, the features opened, the talent points gained,
 * fireworks and sounds. All of it is worked out from the levels after Lord.lastLordLv up to
 * Lord.level. OnShow fills the view and keeps the features with icons of their own; OnClose
 * reports every unlocked feature to the guide and hands the kept ones to UIFlowNewFunction.
 */
namespace Crownmere;

/// <summary>Celebrates the lord's new level and shows what it brings. A tap anywhere closes it.</summary>
public sealed class UILordLevelUp : XUI
{
    internal const string Name = "LordLevelUpUI";

    const int Depth = 5000;

    /// <summary>The features that have an icon of their own, which flies to its place at the end.</summary>
    List<string> m_unlock_ids = [];

    public static void Show()
    {
        // While a guide is running the view is not opened, so nothing that OnClose would tell is
        // told either.
        if (!GuideManager.IsGuiding)
            UIMgr.instance.ShowUI(Name);
    }

    public override void OnStart()
    {
        UIMgr.SetDepth(gameObject, Depth);
        xSubObject("ui").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("head").SetSpriteName(Lord.lordAvatar, "portrait_aldric");
        ShowLevel(Lord.level);
        ShowFeatures();
        ShowTalentPoints();
        // Play moves and schedules the bursts but does not hide them, so any still showing from an
        // earlier rise are put away first.
        xWidget<XFireworks>("Fireworks").HideAllAnimation();
        xWidget<XFireworks>("Fireworks").Play();
        UIMgr.instance.PlaySound("sound/hurrah", OtherManager.Voice_Sound);
        UIMgr.instance.PlaySound("sound/Lord_levelup", OtherManager.Voice_Sound);
        ArrowManager.RemoveArrow();
        GuideActionManager.ForceAddClickRect("btn_lordlv_return", xSubObject("ui"));
        GuideManager.Tell("EnterView", "view_lord_lvup");
    }

    public override void OnClose(XEvent e)
    {
        // Unlocked is worked out anew here, so Lord.lastLordLv and Lord.level must still span the
        // same rise as when the view opened.
        foreach (var id in Unlocked)
            GuideManager.Tell("FunUnlock", id);
        PlayerEvents.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
        UIFlowNewFunction.Show(m_unlock_ids);
    }

    /// <summary>The levels of this rise; experience can bring several at once.</summary>
    static IEnumerable<int> Levels => Enumerable.Range(Lord.lastLordLv + 1, Math.Max(0, Lord.level - Lord.lastLordLv));

    /// <summary>
    /// A rise from 4 to 6 gathers what levels 5 and 6 open, in that order; without a rise the list
    /// is empty.
    /// </summary>
    static List<string> Unlocked => [.. Levels.SelectMany(static level => Features.GetUnlockFunctionByLordLv(level, true).GetKeys())];

    void ShowLevel(int level)
    {
        xWidget<Sprite>("Lv/Sprite").SetLangSprite("image_dengji_LV");
        var digits = $"{level}";
        // Level 27 shows "lord_lv2" and "lord_lv7" and hides the third place. There are three
        // places, so further digits would not appear.
        for (var place = 0; place < 3; place++)
        {
            var digit = xSubObject($"Lv/lv{place + 1}");
            digit.SetActive(place < digits.Length);
            if (digit.ActiveSelf)
                digit.GetComponent<Sprite>().SetSpriteNameAndAdjust("lord_lv" + digits[place]);
        }
        xWidget<UIGridEx>("Lv").Reposition();
    }

    /// <summary>What all levels of this rise have brought, for the tree of talents.</summary>
    void ShowTalentPoints()
    {
        var rows = ConfigManager.GetTable("tolvar_genius_point");
        var points = Levels.Sum(level => Steps.RowAt(rows, level, "lv_low", "lv_up")?.GetInt("genius") ?? 0);
        xSubObject("talents").SetActive(points > 0);
        xLabel("talentPoint").SetText($"+{points}");
    }

    void ShowFeatures()
    {
        // The list also takes features that have only the icon of the way to them; those are shown
        // here but do not fly afterwards.
        var ids = Unlocked.FindAll(static id => HasIcon(id) || XStyleMgr.GetAtlas(Features.GetFatherEnterIcon(id)) is not null);
        m_unlock_ids = ids.FindAll(HasIcon);
        xSubObject("bg3").SetActive(m_unlock_ids.Count > 0);
        xWidget<XList>("FunctionList").Fill(ids, static (button, id) => button.GetComponent<UIFunctionButton>()!.SetButton(id));
    }

    static bool HasIcon(string id) => XStyleMgr.CheckSpriteName(Features.GetFeatureCfg(id)!.GetString("icon"));
}
