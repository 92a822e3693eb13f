namespace Crownmere;

/// <summary>Chooses the hero for a free place of the magic door.</summary>
public sealed class UIHeroSelect : XUI
{
    JsonTree m_data = JsonTree.Empty;

    public UIHeroSelect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The chosen hero; empty while there is none.</summary>
    public string selectedHeroId { get; private set; } = "";

    /// <param name="data">The place, with its number in "LAN_ID".</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("HeroSelectUI", JsonTree.Create("data", data));

    /// <summary>Those whom the magic door would help.</summary>
    public static List<JsonTree> Candidates() => Heroes.SortUnLockHero().FindAll(static hero => hero.GetString("id") is var id
        && MagicDoor.CheckHeroIsInLan(id) == 0 && !MagicDoor.CheckHeroIsStronge(id)
        && hero.GetInt("lv") != HeroController.GetHeroMaxGradeQualityStarLevel(hero));

    public override void OnStart()
    {
        base.OnStart();
        PlayerEvents.SetEventListener(CommonEventName.Select_Hero, this, e => selectedHeroId = e.ps.GetString("heroId"));
        xButton("btnOK").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps.GetSubJsonTree("data") ?? JsonTree.Empty;
        selectedHeroId = "";
        var list = xWidget<XList>("heroList");
        list.Fill(Candidates(), static (icon, hero) => icon.GetComponent<XHeroSelectIcon>()!.heroId = hero.GetString("id"));
        xWidget<ScrollView>("heroList").ResetPosition();
        if (list.count > 0)
            NextFrame(_ => list[0].gameObject.GetComponent<XHeroSelectIcon>()?.SelectHero());
    }

    void Confirm()
    {
        if (selectedHeroId == "")
            UIMgr.instance.ShowMessage("msg_choose_hero", true);
        else
            UIHeroUpgradeInMagicDoor.Show(JsonTree.Create("heroId", selectedHeroId, "type", UIHeroUpgradeInMagicDoor.PutIn,
                MagicDoorController.LAN_ID, m_data.GetString(MagicDoorController.LAN_ID)));
    }
}
