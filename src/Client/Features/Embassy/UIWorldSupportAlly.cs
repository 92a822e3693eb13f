namespace Crownmere;

/// <summary>Soldiers for an ally's city: first the server says how many there is room for.</summary>
public sealed class UIWorldSupportAlly : XUI
{
    int m_now, m_max;

    public UIWorldSupportAlly() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    (int K, int X, int Y) Place => (viewData!.GetInt("data.k"), viewData!.GetInt("data.x"), viewData!.GetInt("data.y"));

    /// <param name="data">What the server says of the ally's cell.</param>
    public static void Show(JsonTree data)
    {
        if (WorldController.CheckIsSameKingdom(data.GetInt("k"), true))
            UIMgr.instance.ShowUI("WorldSupportAllyUI", JsonTree.Create("data", data));
    }

    public override void OnStart() => xButton("SupportBtn").SetListener(_ => ChooseArmy());

    public override void OnShow(XEvent e)
    {
        xLabel("pos").SetText(Localization.Get("Maincity_147", Place.K, Place.X, Place.Y));
        UpdateUI(new());
        WorldMap.ReqFriendsHelp(Place.K, Place.X, Place.Y);
    }

    /// <param name="room">How many soldiers there are "now", and "max".</param>
    public void UpdateUI(JsonTree room)
    {
        (m_now, m_max) = (room.GetInt("now"), room.GetInt("max"));
        xWidget<Slider>("supportPro").Value = m_max == 0 ? 0 : (float)m_now / m_max;
        xLabel("supportPro").SetText(XUtil.OutOf(m_now, m_max));
    }

    void ChooseArmy()
    {
        if (m_max == 0)
            UIMgr.instance.ShowMessage("Maincity_204");
        else if (m_max <= m_now)
            UIMgr.instance.ShowMessage("rally_function_48");
        else
        {
            CloseUI();
            UISelectArmyToMarch.ShowSupport(viewData!.GetSubJsonTree("data")!, m_max - m_now);
        }
    }
}
