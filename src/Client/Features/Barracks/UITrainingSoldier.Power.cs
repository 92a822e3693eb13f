namespace Crownmere;

/// <remarks>Shows for a moment in place of the title what soldiers add to the lord's power who come at once.</remarks>
public sealed partial class UITrainingSoldier
{
    const string PowerTimer = "showCombatPower";
    const int PowerSeconds = 2;
    const float FlightSeconds = 0.3f, SecondsPerPoint = 0.01f, LongestCount = 1, FlowHeight = 36;

    readonly List<GameObject> m_flowObjectList = [];

    /// <summary>Soldiers have been paid for at once; the next rise of the power is theirs.</summary>
    bool isUseDiamond;

    /// <summary>The power that the player has seen here last.</summary>
    static long ShownPower
    {
        get => long.Parse(PlayerPrefs.GetString(PowerKey, "-1"));
        set => PlayerPrefs.SetString(PowerKey, value.ToString());
    }

    static string PowerKey => Lord.uidk + ".lord_sword_soldier";

    /// <summary>Lets a number rise beside a soldier: so many of him have come.</summary>
    public void AddSoldierFlowTip(string id, int showNum)
    {
        var tip = XStyleMgr.AddWidget(xSubObject("UI"), "flow_soldier_add")!;
        (tip.Name, tip.Position) = (id, xSubObject("SoldierNum").Position);
        tip.GetWidget<Label>("tip").SetText($"+{XUtil.ToFormatString(showNum, 1)}");
        m_flowObjectList.Add(tip);
        ShowFlowItem();
        StartFlow(tip);
    }

    /// <summary>The number stands, rises and fades, one after the other.</summary>
    void StartFlow(GameObject tip)
    {
        var place = tip.LocalPosition;
        Move("position", 1, place, () => Move("position", 1, place + new Vector3(0, FlowHeight, 0), () => Move("alpha", 0.5f, 0, () =>
        {
            m_flowObjectList.Remove(tip);
            XStyleMgr.DestroyWidget(tip);
        })));

        void Move(string type, float seconds, object end, Action then) =>
            new UITweenMonitor().Start(tip, JsonTree.Create("type", type, "duration", seconds, type, end), then);
    }

    /// <summary>Each soldier shows his own numbers only.</summary>
    void ShowFlowItem()
    {
        foreach (var tip in m_flowObjectList)
            tip.SetActive(tip.Name == m_selectSoldier);
    }

    void UpdateBtnEff() => UIMgr.instance.PlayFX(gameObject.GetWidget<Widget>("now"), "ui/baobing_01", 1);

    /// <summary>Lets a spark fly from the buttons to the title.</summary>
    void AddPowerEff(XEvent e)
    {
        if (!isUseDiamond || !IsActive())
            return;
        isUseDiamond = false;
        if (ShownPower < 0 || ShownPower >= Lord.sword)
        {
            ShowPower(false);
            return;
        }
        var spark = UIMgr.instance.PlayFX(gameObject.GetWidget<Widget>("now"), "ui/baobing_02")!;
        TweenPosition.Begin(spark, FlightSeconds, gameObject.GetElement("TitleBG").Position, inWorld: true).SetOnFinished(() =>
        {
            spark.Destroy();
            UpdateCombatPower();
        });
    }

    void UpdateCombatPower()
    {
        var (before, after) = (ShownPower, Lord.sword);
        ShowPower(true);
        var shown = gameObject.GetElement("combatPower");
        UIMgr.instance.PlayFX(shown.GetComponent<Widget>()!, "ui/zhanli", 1);
        shown.GetWidget<XCounter>("power").StartCount(before, after, Math.Min(SecondsPerPoint * (after - before), LongestCount));
        ShownPower = after;
        TimerMgr.instance.SetDelayTimer(this, PowerTimer, PowerSeconds, () => ShowPower(m_isHeld));
    }

    void ShowPower(bool shown)
    {
        gameObject.GetElement("combatPower").SetActive(shown);
        gameObject.GetElement("title").SetActive(!shown);
    }
}
