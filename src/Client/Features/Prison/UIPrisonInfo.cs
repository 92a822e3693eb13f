/*
 * Shows the captor of the player's lord, with ways to write to him, view him or find his city on
 * the map, and the reward for freeing the lord. Everything is read from viewData at
 * "lordData.jail", which Show supplies. A new reward goes from UIRansom to the server, and its
 * reply updates the label.
 */
namespace Crownmere;

/// <summary>Who holds the player's lord, where, and what the player offers to whoever frees him.</summary>
public sealed class UIPrisonInfo : XUI
{
    public UIPrisonInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Jail => viewData!.GetTree("lordData.jail");

    /// <param name="lordData">The lord's record.</param>
    public static void Show(JsonTree lordData) => UIMgr.instance.ShowUI("PrisonInfoUI", JsonTree.Create("lordData", lordData));

    public override void OnStart()
    {
        xButton("MailBtn").SetListener(_ => UIStrongestUnionWriteEmail.Show("private", Jail.GetString("name"), Jail.GetString("uid"), ""));
        // The label takes the amount from the reply, not the one typed, so it shows what the
        // server has accepted.
        xButton("SetRansomBtn").SetListener(_ => UIRansom.Show("reward", answer =>
            City.PrisonReward(answer.GetInt("value"), WhileOpen(info => ShowReward(info.GetInt("num"))))));
        foreach (var captor in (ReadOnlySpan<string>)["HeadIcon", "LordName"])
            xSubObject(captor).SetListener(_ =>
            {
                UIViewLordInfo.Show(Jail.GetString("uid"));
                CloseUI();
            });
        xSubObject("LordPos").SetListener(_ =>
        {
            // Both windows close before the map moves. The coordinates are read only afterwards,
            // so viewData has to outlast CloseUI.
            CloseUI();
            UIMgr.instance.CloseUI("LordInfoUI");
            UIWorldMap.ShowAndMove(Jail.GetInt("x"), Jail.GetInt("y"), k: Jail.GetInt("k"));
        });
        // The captor's city may move.
        RefreshOn("lord.jail");
    }

    protected override void Refresh()
    {
        // Without a captor there is nothing to draw, and the labels keep their last content.
        if (Jail.IsEmpty())
            return;
        xWidget<XLordHeadIcon>("HeadIcon").SetHead(Jail);
        xLabel("LordName").SetText(Captives.NameOf(Jail)
            + (Jail.GetInt("lv") is > 0 and var level ? $" {BuildingStars.Level(level)}" : ""));
        xLabel("LordPos").SetText($"[u]{Localization.Get("Maincity_147", Jail.GetInt("k"), Jail.GetInt("x"), Jail.GetInt("y"))}[-]");
        ShowReward(Jail.GetInt("reward"));
    }

    void ShowReward(int reward) =>
        xLabel("RansomNum").SetText(reward > 0 ? XUtil.ToFormatString(reward, 1) : Localization.Get("mail_function_348"));
}
