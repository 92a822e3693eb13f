/*
 * Draws the state of the kingdom's boss from a single tree. The public Show fetches that tree
 * first and opens the screen with the answer, so OnShow can draw at once. Refresh does all the
 * drawing, whether on opening, after an event, when the countdown ends or after a click on the way
 * to the boss. Later answers are wrapped in WhileOpen, because the player may have closed the
 * screen before they arrive.
 */
namespace Crownmere;

/// <summary>The boss who comes over the kingdom: how he is, where he is, and the ways to rankings and prizes.</summary>
public sealed class UIMonsterInvade : XUI
{
    /// <summary>Seconds between two clicks on the way to him.</summary>
    const int ClickPause = 3;

    static readonly Color s_asleep = new(0.5f, 0.46f, 0.66f, 1);

    /// <summary>
    /// Holds the last second in which a click is still refused, not the time of the click: one at
    /// 100 stores 103, and the next passes from 104 on.
    /// </summary>
    int m_click_time;

    public UIMonsterInvade() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => WorldBoss.ViewWorldBoss(static state => Show(state));

    internal static void Show(JsonTree state) => UIMgr.instance.ShowUI("MonsterInvadeUI", JsonTree.Create("data", state));

    public override void OnStart()
    {
        xButton("rewardBtn").SetListener(static _ => UIMonsterInvadeReward.Show());
        xButton("rankBtn").SetListener(static _ => UIMonsterInvadeRank.Show());
        xButton("KillBtn").SetListener(_ => GoToBoss());
        RenewOn(() => WorldBoss.ViewWorldBoss(WhileOpen(Refresh)), FarDeeds, OthersDeeds);
    }

    public override void OnShow(XEvent e) => Refresh(e.ps.GetTree("data"));

    void Refresh(JsonTree state)
    {
        // The clock starts before the state is checked, so even an answer with an unknown state
        // leads to a new request when its time runs out.
        xWidget<XCountdown>("TimeCd").StartCountdown(state.GetInt("last_time"), XCountdown.MODE.D_H_M_S,
            () => WorldBoss.ViewWorldBoss(WhileOpen(Refresh)));
        var fn = state.GetInt("fn");
        // An unknown state leaves the rest of the screen as it was. After this check the last arm
        // of each switch below can only mean Escaped.
        if (fn is < BossState.Awake or > BossState.Escaped)
            return;
        xLabel("TimeTip").SetTextKey(fn switch
        {
            BossState.Awake => "word_Waken",
            BossState.Waiting => "word_Awake_Time",
            BossState.Killed => "word_Killed",
            _ => "word_Escaped",
        });
        // An empty sign means no badge. A waiting boss is still drawn, only tinted; a killed or
        // escaped one is hidden.
        var (sign, isThere) = fn switch
        {
            BossState.Awake => ("", true),
            BossState.Waiting => ("icon_Sleep@Cream", true),
            BossState.Killed => ("icon_Skull@Paper", false),
            _ => ("icon_Paw@Cream", false),
        };
        xSubObject("Sign").SetActive(sign != "");
        if (sign != "")
            xWidget<Sprite>("Sign").SetSpriteName(sign);
        xSubObject("Boss").SetActive(isThere);
        xWidget<Sprite>("Boss").Color = fn == BossState.Waiting ? s_asleep : Color.White;
        // In spite of its name this label shows health. "boss_hp" is a percentage, so 63.27 is
        // passed on as 0.6327.
        xLabel("TimeLeft").SetText(XUtil.ToPercent(state.GetDouble("boss_hp") / 100));
        xWidget<Slider>("ProgressBar").Value = state.GetFloat("boss_hp") / 100;
        foreach (var part in (string[])["TimeLeft", "ProgressBar", "KillBtn"])
            xSubObject(part).SetActive(fn == BossState.Awake);
        xSubObject("Gone").SetActive(fn != BossState.Awake);
        xLabel("Gone").SetTextKey(fn == BossState.Waiting ? "boss_sleeps" : "boss_gone");
        xWidget<UIGridEx>("Buttons").Reposition();
    }

    void GoToBoss()
    {
        if (Now <= m_click_time)
        {
            UIMgr.instance.ShowMessage("refresh_cooldown");
            return;
        }
        m_click_time = Now + ClickPause;
        // He may have fallen while the player read about him.
        WorldBoss.ViewWorldBoss(WhileOpen(state =>
        {
            Refresh(state);
            // Coordinates decide whether the map moves. Without them the player is told so only if
            // the boss is awake, since for other states the redrawn screen already explains his
            // absence.
            if (state.ContainsKey("x") && state.ContainsKey("y"))
                UIWorldMap.ShowAndMove(state.GetInt("x"), state.GetInt("y"), k: state.GetInt("k"));
            else if (state.GetInt("fn") == BossState.Awake)
                UIMgr.instance.ShowMessage("msg_not_refresh");
        }));
    }
}
