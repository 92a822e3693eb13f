namespace Crownmere;

/// <summary>
/// Asks before a step that can't be taken back: leaving or dissolving the alliance, handing it over, or using many items of a kind.
/// The player must tick that he knows what it means.
/// </summary>
public sealed class UIStrongestUnionDissolve : XUI
{
    const string Name = "StrongestUnionDissolveUI";

    string type = "", uid = "";

    /// <summary>The alliance that he would leave.</summary>
    string m_gid = "";

    UIEventCallback? cb;

    public UIStrongestUnionDissolve() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    Toggle Known => xWidget<Toggle>("konw"); // sic

    /// <param name="type">"exit", "dissolve", "transfer" or "useWater".</param>
    /// <param name="uid">The new leader's key, for "transfer".</param>
    /// <param name="cb">Goes on, for "useWater".</param>
    public static void Show(string type, string uid, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("type", type, "uid", uid, "cb", cb));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ => Confirm());
        Known.OnChange.Add(known => xButton("btn").IsEnabled = known.Value);
    }

    public override void OnShow(XEvent e)
    {
        (type, uid, cb) = (e.ps.GetString("type"), e.ps.GetString("uid"), e.ps["cb"] as UIEventCallback);
        m_gid = Alliance.gid;
        Known.Value = false;
        xButton("btn").IsEnabled = false;
        xLabel("Tip").SetText(type switch
        {
            "transfer" => Localization.Get("guild_downgradeYes"),
            "dissolve" => Localization.Get("guild_dissolutionT"),
            "exit" => Localization.Get("guild_tips2"),
            "useWater" => Localization.Get("word_WATER_xianzhi", ConfigManager.GetConfig("tolvar_rule")?.GetInt("water_use_alarm")),
            _ => xLabel("Tip").Text,
        });
    }

    void Confirm()
    {
        switch (type)
        {
            case "transfer":
                Alliance.DoTransfer("yes", uid, WhileOpen(_ =>
                {
                    UIMgr.instance.OnEvent(UIStrongestUnion.Name, "UpdataMessageInfo", new JsonTree());
                    Leave();
                }));
                break;
            case "dissolve":
                Alliance.DissolveUnion(m_gid, WhileOpen(_ => LeaveAlliance()));
                break;
            case "exit" when !AllianceCard.IsAway("msg_unable_exit_clan"):
                Alliance.QuitUnion(WhileOpen(_ =>
                {
                    LeaveAlliance();
                    UIMgr.instance.ShowMessage("guild_tips16");
                }), 0, m_gid);
                break;
            case "useWater":
                cb?.Invoke(new());
                CloseUI();
                break;
        }
    }

    void LeaveAlliance()
    {
        UIMgr.instance.CloseUI(UIStrongestUnion.Name);
        Leave();
    }

    void Leave()
    {
        UIMgr.instance.CloseUI("StrongestUnionFunctionUI");
        CloseUI();
    }
}
