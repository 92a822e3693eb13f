/*
 * Fills its window from the lord's present level: the level in digit sprites, and a button for
 * each feature that Unlocked returns. Show opens nothing while the guide is running. OnShow
 * reports the view to the guide, and OnClose reports each unlocked feature before it fires the
 * event for the level arrow.
 */
namespace Crownmere;

/// <summary>Celebrates the lord's new level and shows what it brings. A tap anywhere closes it.</summary>
public sealed class UILordLevelUp : XUI
{
    const int Depth = 5000;

    public static void Show()
    {
        if (!GuideManager.IsGuiding)
            UIMgr.instance.ShowUI("LordLevelUpUI");
    }

    public override void OnStart()
    {
        base.OnStart();
        UIMgr.SetDepth(gameObject, Depth);
        xSubObject("ui").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<Sprite>("head").SetSpriteName(Lord.lordAvatar, "portrait_aldric");
        ShowLevel(Lord.level);
        ShowFeatures();
        UIMgr.instance.PlayFX(xWidget<Widget>("Fireworks"), "ui/jianzhushengji", 3, xSubObject("Fireworks"));
        UIMgr.instance.PlaySound("sound/Lord_levelup", OtherManager.Voice_Sound);
        ArrowManager.RemoveArrow();
        GuideActionManager.ForceAddClickRect("btn_lordlv_return", xSubObject("ui"));
        GuideManager.Tell("EnterView", "view_lord_lvup");
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        foreach (var id in Unlocked.GetKeysArray())
            GuideManager.Tell("FunUnlock", id);
        PlayerEvents.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
    }

    /// <summary>
    /// Worked out anew at each use, so OnShow and OnClose each go by the level the lord has at that
    /// moment.
    /// </summary>
    static JsonTree Unlocked => Features.GetUnlockFunctionByLordLv(Lord.level, true);

    void ShowLevel(int level)
    {
        xWidget<Sprite>("Lv/Sprite").SetLangSprite("image_dengji_LV");
        var digits = $"{level}";
        // Level 27 puts 2 in lv1 and 7 in lv2 and switches lv3 off. With three places, a level
        // must stay below 1000 to be shown whole.
        for (var place = 0; place < 3; place++)
        {
            var digit = xSubObject($"Lv/lv{place + 1}");
            digit.SetActive(place < digits.Length);
            if (digit.ActiveSelf)
                digit.GetComponent<Sprite>().SetSpriteNameAndAdjust("lord_lv" + digits[place]);
        }
        // Must follow the loop, which settles the digits that are active and their sprites.
        xWidget<UIGridEx>("Lv").Reposition();
    }

    void ShowFeatures()
    {
        var ids = Unlocked;
        xSubObject("bg3").SetActive(ids.Count > 0);
        Elements.Find<XList>(gameObject, "FunctionList").Fill(ids.GetKeysArray(), static (button, id) => button.GetComponent<UIFunctionButton>()!.SetButton(id));
    }
}
