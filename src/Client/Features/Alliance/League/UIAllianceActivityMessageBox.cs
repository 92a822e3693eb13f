/*
 * Shows one task and hands its buttons on to the static actions of UIAllianceActivityMain. The
 * league tree and the task's slot travel as view data. On opening, m_task is built from both; on
 * Refresh it is built anew from the player's present tree with the same slot. The buttons read
 * m_task when pressed, so they act on the last one drawn.
 */
using static Crownmere.AllianceTask;

namespace Crownmere;

/// <summary>A task for the alliance with all that can be done with it now.</summary>
public sealed class UIAllianceActivityMessageBox : XUI
{
    AllianceTask m_task = new(JsonTree.Empty);

    public UIAllianceActivityMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// The slot is null for the player's own task, and m_task is then built without one.
    /// </summary>
    internal static void Show(AllianceTask task) => UIMgr.instance.ShowUI("AllianceActivityMessageBoxUI",
        JsonTree.Create("data", task.League, "task", task.Slot));

    public override void OnStart()
    {
        // The branches match the captions in ShowButtons: Take also hands in a finished task.
        xButton("bottom_btn").SetListener(_ => Then(() =>
        {
            if (m_task.GetState() == State.ACCEPTED)
                UIAllianceActivityMain.GiveUp(m_task);
            else
                UIAllianceActivityMain.Take(m_task);
        }));
        xButton("updateTask_btn").SetListener(_ => Then(() => UIAllianceActivityMain.Exchange(m_task)));
        xButton("btnUpdateNow").SetListener(_ => Then(() => UIAllianceActivityMain.Hurry(m_task)));
        RefreshOn("groupActivity");
    }

    public override void OnShow(XEvent e) => Show(e.ps.GetTree("data"));

    /// <summary>It may be finished while the player reads.</summary>
    protected override void Refresh() => Show(Player.GetTree("groupActivity"));

    void Show(JsonTree league)
    {
        m_task = new(league, viewData!.GetSubJsonTree("task"));
        m_task.ShowPicture(gameObject);
        xLabel("Message").SetText(m_task.Text);
        xLabel("label_title").SetTextKey(m_task.IsExclusive ? "word_LEAGUE_zhuanshu" : "word_LEAGUE_gonggong");
        xLabel("scorelbl").SetText($"+{m_task.Score}");
        ShowTime();
        ShowButtons();
    }

    /// <summary>What is left for it, or how much there will be.</summary>
    void ShowTime()
    {
        var (clock, left) = (xWidget<XCountdown>("label_countdown"), m_task.Left);
        // Stopped first, so that an earlier clock cannot write over the plain duration set below.
        clock.StopCountDown();
        // With less than 1 left, a task with a slot shows its full duration, while the player's
        // own hides the field.
        xSubObject("sp_countdown").SetActive(left >= 1 || m_task.Slot is not null);
        if (left >= 1)
            clock.StartCountdown(left, Refresh);
        else
            xLabel("label_countdown").SetText(XCountdown.GetTimeString(m_task.Duration));
    }

    void ShowButtons()
    {
        var state = m_task.GetState();
        xSubObject("bottom_btn").SetActive(state is State.ACCEPTED or State.FINISHED or State.ACCEPTABLE);
        xButton("bottom_btn").SetTextKey(state switch
        {
            State.ACCEPTED => "word_abandon",
            State.FINISHED => "task_fn_4",
            _ => "clan_function_33",
        });
        xButton("bottom_btn").SetButtonSpriteName(state == State.ACCEPTED ? "button_crimson" : "button_teal");
        // The same condition as in Exchange, so the button is hidden where pressing it would do
        // nothing.
        xSubObject("updateTask_btn").SetActive(state == State.ACCEPTABLE && (m_task.Place != "" || Alliance.IsR4R5));
        xSubObject("btnUpdateNow").SetActive(state == State.UPDATE_CD);
        xWidget<PriceTag>("btnUpdateNow").Show("D", ConfigManager.rules.GetInt("union_actvt_exc_refresh_d"));
        xSubObject("select_tip").SetActive(state == State.UNACCEPT);
        xSubObject("btns").LayRow(gap: 12);
    }

    /// <summary>
    /// Closes first, so a question or message from the act comes up after this window has gone.
    /// </summary>
    void Then(Action act)
    {
        CloseUI();
        act();
    }
}
