namespace Crownmere;

/// <remarks>Shows for a moment in place of the title what soldiers add to the lord's power who come at once.</remarks>
public sealed partial class UITrainingSoldier
{
    const string PowerTimer = "showCombatPower";
    const int PowerSeconds = 2;
    const float FlightSeconds = 0.3f, SecondsPerPoint = 0.01f, LongestCount = 1;

    /// <summary>Soldiers have been paid for at once; the next rise of the power is theirs.</summary>
    bool isUseDiamond;

    long m_power;

    static long Power => Lord.sword;

    public override void OnStart()
    {
        base.OnStart();
        Player.SetPropertyChangeEventListener("lord", this, AddPowerEff);
    }

    void UpdateBtnEff()
    {
        isUseDiamond = true;
        UIMgr.instance.PlayFX(gameObject.GetWidget<Widget>("now"), "ui/baobing_01", 1);
    }

    /// <summary>Lets a spark fly from the buttons to the title.</summary>
    void AddPowerEff(XEvent e)
    {
        if (!isUseDiamond || !IsActive())
            return;
        isUseDiamond = false;
        if (Power <= m_power)
            return;
        var title = gameObject.GetElement("TitleBG");
        var spark = UIMgr.instance.PlayFX(gameObject.GetWidget<Widget>("now"), "ui/baobing_02")!;
        TweenPosition.Begin(spark, FlightSeconds, title.Position, inWorld: true).SetOnFinished(() =>
        {
            spark.Destroy();
            UpdateCombatPower();
        });
    }

    void UpdateCombatPower()
    {
        ShowPower(true);
        var shown = gameObject.GetElement("combatPower");
        UIMgr.instance.PlayFX(shown.GetComponent<Widget>()!, "ui/zhanli", 1);
        shown.GetWidget<XCounter>("power").StartCount(m_power, Power, Math.Min(SecondsPerPoint * (Power - m_power), LongestCount));
        m_power = Power;
        TimerMgr.instance.SetDelayTimer(this, PowerTimer, PowerSeconds, () => ShowPower(false));
    }

    void ShowPower(bool shown)
    {
        gameObject.GetElement("combatPower").SetActive(shown);
        gameObject.GetElement("title").SetActive(!shown);
    }
}
