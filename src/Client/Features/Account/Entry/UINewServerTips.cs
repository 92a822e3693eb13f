namespace Crownmere;

/// <summary>Tells a player who comes back of a realm that has just opened, and of the gifts that wait for him.</summary>
public sealed class UINewServerTips : XUI
{
    public UINewServerTips() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string World => viewData!.GetString("kid");

    public static void Show() => UIMgr.instance.ShowUI("NewServerTipsUI");

    /// <summary>Whether the player lives in the realm that opened last.</summary>
    public static bool IsNewestKingdom()
    {
        var all = Player.GetSubJsonTreeList("serverInfo.server");
        var newest = all.Where(static server => server.GetInt("ancient_kid") == 0 && server.GetString("event") == "")
            // A realm that has become part of another one counts as that.
            .Select(server => server.GetInt("combine") == 1 && server.GetInt("combine_k") != server.GetInt("kid")
                ? all.Find(other => other.GetInt("kid") == server.GetInt("combine_k")) : server)
            .OfType<JsonTree>().MaxBy(static server => server.GetInt("start_time"));
        return newest is not null && newest.GetInt("kid") == WorldMap.GetHomeKid();
    }

    public override void OnStart()
    {
        xButton("okBtn").SetListener(_ => UISelectServer.SwitchServer(World));
        xButton("giftBtn").SetListener(_ =>
        {
            UIComeBackActivity.Show("Login");
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        var isKnown = World != "";
        xLabel("serverLab").SetText(isKnown ? $"{Localization.Get("recommand_s")}: K{World}" : "");
        xLabel("timeLab").SetText(isKnown
            ? $"{Localization.Get("date_new_s")}: "
                + LanguageCulture.Write(TimeMgr.instance.GetServerLocalTime(e.ps.GetInt("t")), "yyyy-MM-dd")
            : "");
        xSubObject("okBtn").SetActive(isKnown && !IsNewestKingdom());
        xWidget<UIGridEx>("Grid").Reposition();
    }
}
