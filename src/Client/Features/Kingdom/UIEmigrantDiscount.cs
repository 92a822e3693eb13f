namespace Crownmere;

/// <summary>For some days lords of the empire's kingdoms move elsewhere for less.</summary>
public sealed class UIEmigrantDiscount : XUI
{
    const int TestKingdom = 1;

    public UIEmigrantDiscount() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EmigrantDiscountUI");

    public override void OnStart() =>
        xButton("GoBtn").SetListener(_ => Servers.GetServerListView(_ => UIKingdomList.Show(kid => EnterKingdom(kid))));

    public override void OnShow(XEvent e)
    {
        var left = Player.GetInt("Immigrant_time.end_time") - Now;
        var clock = xWidget<XCountdown>("EndTime");
        if (left > 0)
            clock.StartCountdown(left, End);
        else
            End();

        void End()
        {
            clock.StopCountDown();
            xLabel("EndTime").SetTextKey("msg_event_end");
        }
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>Shows where the throne of a kingdom stands, so that the player can choose a place there.</summary>
    /// <returns>Whether he is on his way.</returns>
    public bool EnterKingdom(int kid)
    {
        var refusal = kid == TestKingdom && !Player.GetBool("admin")
            ? "msg_ban_testServ"
            : !Servers.ContrastServer(kid) ? "msg_impossible_check" : null;
        if (refusal is not null)
        {
            UIMgr.instance.ShowMessage(refusal);
            return false;
        }
        var kingdom = ServerListController.GetServerInfo(kid)!;
        if (Servers.IsEmperor())
        {
            UIEarthEntry.Show(kingdom);
            return false;
        }
        UIEarthWorld.Travel(kingdom, () =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("KingdomListUI");
        });
        return true;
    }
}
