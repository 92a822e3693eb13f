namespace Crownmere;

/// <summary>
/// An army on its way, own or foreign. The map follows it while the player looks who that is, and he may change his own one's orders.
/// </summary>
public sealed class UIArmyMarchDetail : XUI
{
    public UIArmyMarchDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The pictures that armies can carry, by their ids.</summary>
    public static JsonTree S_ARMY_EMOJI => ConfigManager.GetTable("expression");

    string marchId => viewData!.GetString("id");

    MARCH_TP marchTp => viewData!.GetEnum<MARCH_TP>("tp");

    MarchTo marchTo => viewData!.GetEnum<MarchTo>("to");

    /// <param name="march">A record of the map's marches.</param>
    public static void Show(JsonTree march) => UIMgr.instance.ShowUI("ArmyMarchDetailUI", march);

    /// <summary>Shows one of the player's own marches.</summary>
    public static void Show(string marchId)
    {
        var march = WorldMap.GetMyMarchData(marchId)?.Clone() ?? new();
        march.Merge(JsonTree.Create("id", marchId, "to", march.GetInt("marchTo"), "tp", march.GetInt("marchTp"),
            "startTime", march.GetInt("sTime"), "endTime", march.GetInt("eTime"),
            "name", Lord.lordName, "gName", Player.GetString("group.g_s_name")));
        Show(march);
    }

    /// <summary>Who leads a march. Those who have joined a rally go by its name.</summary>
    static string NameOf(JsonTree march) => march.GetString("massId") != "" ? Localization.Get("march_state_8_1") : LordOf(march);

    public static string LordOf(JsonTree march) => XPlayerName.WithTag(march.GetString("gName"), march.GetString("name"));

    /// <summary>Gives an army its first emoji for nothing; another one has its price.</summary>
    /// <param name="marchId">The army.</param>
    /// <param name="present">What it carries now.</param>
    /// <param name="id">What it shall carry.</param>
    /// <param name="then">Called when that is ordered, or done already.</param>
    public static void SetEmoji(string marchId, string present, string id, Action then)
    {
        // Word of another one that he has just chosen may still be on its way.
        if (present == "")
            Agreement.To([("D", 0)], Set);
        else if (present != id)
            Shop.UseDiamond(ConfigManager.rules.GetInt("change_expression"), Set, message: "change_emj");
        else
            then();

        void Set()
        {
            WorldMap.RequestSetMarchEmoji(marchId, id);
            then();
        }
    }

    /// <summary>Shows all emojis to choose from.</summary>
    /// <param name="list">Its elements are "march_emoji".</param>
    /// <param name="chosen">The one that is marked.</param>
    /// <param name="choose">Called with the one that is tapped.</param>
    public static void FillEmojis(XList list, string chosen, Action<string> choose) => list.Fill(S_ARMY_EMOJI.GetKeys(), (cell, id) =>
    {
        cell.GetWidget<Sprite>("emoji").SetSpriteName(S_ARMY_EMOJI.GetString(id));
        cell.GetElement("select").SetActive(id == chosen);
        cell.SetListener(_ => choose(id));
    });

    public override void OnStart()
    {
        xButton("ReturnArmyBtn").SetListener(_ => OwnMarch.Recall(marchId, marchTp, viewData!.GetString("massId")));
        xButton("SpeedMarchBtn").SetListener(_ => UISpeedMarch.Show(marchId));
    }

    public override void OnShow(XEvent e)
    {
        // The event itself is gone when the player taps something.
        var march = e.ps;
        var isOwn = march.GetString("uid") == Lord.uidk;
        xLabel("PlayerName").SetText(NameOf(march));
        var target = xLabel("TargetPos");
        target.SetText(Localization.Get(marchTo == MarchTo.MARCH_TO_BACK ? "march_function_3" : "march_function_2",
            $"X:{march.GetInt("endPosX")} Y:{march.GetInt("endPosY")}"));
        target.SetListener(marchTo == MarchTo.MARCH_TO_BACK ? null : _ =>
        {
            CloseUI();
            UIWorldMap.ShowAndMove(march.GetInt("endPosX"), march.GetInt("endPosY"), k: march.GetInt("kid"));
        });
        var (start, end) = (march.GetInt("startTime"), march.GetInt("endTime"));
        xSubObject("ProgressBar").SetActive(end > Now);
        if (end > Now)
        {
            xWidget<XProgressSlideBar>("ProgressBar").StartProgress(end - Now, end - start, false);
            xWidget<XCountdown>("time").StartCountdown(end - Now, CloseUI);
        }

        xSubObject("BtnInfo").SetActive(isOwn);
        var isLed = WorldMap.IsLed(marchTp, march.GetString("massId"));
        xSubObject("ReturnArmyBtn").SetActive(marchTo == MarchTo.MARCH_TO_OUT && marchTp != MARCH_TP.MARCH_TP_MASS_PUBLISH && !isLed);
        xSubObject("SpeedMarchBtn").SetActive(marchTo is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_BACK && !isLed);
        xWidget<UIGridEx>("BtnInfo").Reposition();
        xSubObject("ContainerInfo").SetActive(isOwn);
        var emoji = march.GetString("emoji");
        FillEmojis(xWidget<XList>("list"), emoji, id => SetEmoji(marchId, emoji, id, CloseUI));
        xSubObject("UI").FitTo(xWidget<Widget>("page"), isOwn ? 292 : 92);
    }

    public override void OnClose(XEvent e) => xWidget<XCountdown>("time").StopCountDown();

    public override void OnClickScreen() => CloseUI();

    /// <summary>One of the player's armies goes elsewhere now, or has come home. A window that shows another one stays.</summary>
    public void OnMarchUpdate(string id)
    {
        if (id == marchId)
            CloseUI();
    }

    /// <summary>Another lord's army turns back, is faster or has arrived while the player looks at it.</summary>
    public void OnLine(JsonTree march)
    {
        if (march.GetString("id") != marchId || march.GetString("uid") == Lord.uidk || IsLeft)
            return;
        if (march.GetEnum<MarchTo>("to") is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_BACK)
            Show(march);
        else
            CloseUI();
    }

    /// <summary>The map stays with the army until the player closes the window, or it would hold him back on his way to the target.</summary>
    public override void OnRenderFrameUpdate()
    {
        if (IsActive() && !IsLeft)
            UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.FollowMarch), marchId);
    }
}
