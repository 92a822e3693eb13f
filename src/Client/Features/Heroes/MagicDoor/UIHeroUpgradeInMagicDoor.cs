namespace Crownmere;

/// <summary>What level a hero gets when he enters the magic door, or when he leaves it.</summary>
public sealed class UIHeroUpgradeInMagicDoor : XUI
{
    public const int PutIn = 1, TakeOut = 2;

    public UIHeroUpgradeInMagicDoor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string heroId => viewData?.GetString("heroId") ?? "";

    int type => viewData?.GetInt("type") ?? 0;

    string lanId => viewData?.GetString(MagicDoorController.LAN_ID) ?? "";

    /// <param name="tree">The hero ("heroId"), his place ("LAN_ID"), and in "type" whether he goes in or out.</param>
    public static void Show(JsonTree tree) => UIMgr.instance.ShowUI("HeroUpgradeInMagicDoorUI", tree);

    public override void OnStart() => xButton("btn_ok").SetListener(_ => Move());

    public override void OnShow(XEvent e)
    {
        if (Heroes.GetHeroByID(heroId) is not { } hero)
        {
            GlobalManager.LogError("error UIHeroUpgradeInMagicDoor heroId is null");
            CloseUI();
            return;
        }
        var isIn = type == PutIn;
        xLabel("label_title").SetTextKey(isIn ? "word_prompt" : "magicGate_tips_3");
        xLabel("label_des").SetTextKey(isIn ? "msg_magicGate_tips_2" : "magicGate_tips_4");
        xButton("btn_ok").gameObject.GetWidget<Label>("Label").SetTextKey(isIn ? "magicGate_enter" : "magicGate_leave");

        var after = hero.Clone();
        after.prototype = hero.prototype;
        after["lv"] = isIn ? Lent(hero) : hero.GetInt("old_lv");
        xWidget<XHeroHead>("heroHead1").SetHead(hero, true, false, "", false, true, true);
        xWidget<XHeroHead>("heroHead2").SetHead(after, true, false, "", false, true, true);
    }

    /// <summary>The level of the last of the best heroes, as far as this one can reach it.</summary>
    static int Lent(JsonTree hero)
    {
        var best = Heroes.SortUnLockHeroIDByLv(MagicDoor.GetStrongeHero() ?? JsonTree.Empty);
        return best.Count == 0 ? hero.GetInt("lv") : Math.Min(HeroController.GetHeroMaxGradeQualityStarLevel(hero), best[^1].GetInt("lv"));
    }

    void Move()
    {
        if (type == PutIn)
            MagicDoor.HeroUpToLan(lanId, heroId);
        else
            MagicDoor.HeroDownFromLan(lanId, heroId);
    }
}
