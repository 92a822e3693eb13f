/*
 * Lists the rounds of the war and signs the player up for the one he selects. The list is drawn
 * from m_data, in local or server time as m_isLocal says, and m_select_id holds the choice until
 * OkBtn sends it. UpdateUI redraws the rows and puts the selection back to the round already
 * signed for, so whoever wants to keep another choice must select it again afterwards. A
 * successful sign-up is written into m_data, passed on by an event, and closes the screen.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>The rounds of the mine war, of which the player chooses one.</summary>
public sealed class UIMiningAreaSignUpTime : XUI
{
    /// <summary>
    /// A sign_times_no of None counts like an empty one: the player has no round. The other two are
    /// the text colours of rounds that can still be chosen and those that can't.
    /// </summary>
    const string None = "0", Open = "FFE5C4", Closed = "838382";

    JsonTree m_data = JsonTree.Empty;

    /// <summary>The times are the player's own, not the server's.</summary>
    bool m_isLocal;

    /// <summary>
    /// Empty while nothing is chosen; OkBtn is then not possible.
    /// </summary>
    string m_select_id = "";

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("MiningAreaSignUpTimeUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        xButton("cutTimeBtn").SetListener(_ =>
        {
            // UpdateUI overwrites the selection, so the choice is remembered before it and set
            // again after it. Otherwise a mere change of clock would lose it.
            var chosen = m_select_id;
            m_isLocal = !m_isLocal;
            UpdateUI();
            Select(chosen);
        });
        xButton("OkBtn").SetListener(_ => SignUp());
        // On a new day its rounds are open.
        RenewOn(() => Game.Calendar.MineWarActionGetInfo(WhileOpen(today =>
        {
            m_data = today;
            UpdateUI();
            ShowNext();
        })), NewDay);
    }

    public override void OnShow(XEvent e)
    {
        (m_data, m_isLocal) = (e.ps.GetTree("data"), true);
        UpdateUI();
        ShowNext();
    }

    /// <summary>Begins with the first round that is still open, as far as the list goes.</summary>
    void ShowNext()
    {
        var (view, list) = (xWidget<ScrollView>("list"), xWidget<XList>("list"));
        // Gives -1 when no round is open any more. Neither that nor 0 needs scrolling, since the
        // list then stays at its top.
        var next = m_data.GetSubJsonTreeList("times_list").FindIndex(static round => Now < round.GetInt("sign_end_time"));
        // Counts on rows of equal height: with next = 3, a height of 100 and a padding of 10, the
        // view moves by 330.
        if (next > 0)
            view.ResetPosition(new(0, next * (list[next].Height + list.y_padding)));
    }

    /// <summary>The round for which the player is signed up, unless it is over.</summary>
    string CheckNowSelectId()
    {
        var signed = m_data.GetString("sign_times_no");
        // What counts is the end of the round, not of its sign-up, so a round in progress is still
        // the player's own.
        return signed is "" or None || m_data.GetInt($"times_list.{signed}.times_end_time") <= Now ? "" : signed;
    }

    void UpdateUI()
    {
        xLabel("countdown").SetTextKey(m_isLocal ? "voteLocalTime" : "server_time");
        var rounds = m_data.GetTree("times_list");
        xWidget<XList>("list").Fill(rounds.GetKeys(), (row, id) => ShowRound(row, id, rounds.GetSubJsonTree(id)!));
        Select(CheckNowSelectId());
    }

    void ShowRound(GameObject row, string id, JsonTree round)
    {
        var isOpen = Now < round.GetInt("sign_end_time");
        var start = round.GetInt("times_start_time");
        // Both branches show the same moment, once on the player's clock and once on the server's.
        var date = m_isLocal ? TimeMgr.instance.UnixTimeStampToDateTime(start) : TimeMgr.instance.GetServerLocalTime(start);
        // Select finds the chosen row by this name, so it must be the bare id of the round.
        row.Name = id;
        // The invariant culture keeps the colon in the time, which HH:mm would otherwise take from
        // the culture in use.
        foreach (var (label, text) in new[]
        {
            ("number", id), ("label_2", date.ToString("HH:mm", CultureInfo.InvariantCulture)),
            ("label_3", Localization.Get(m_isLocal ? "voteLocalTime" : "server_time")),
            ("label_4", LanguageCulture.Write(date, "yyyy/MM/dd")),
        })
        {
            row.GetWidget<Label>(label).SetText(text);
            row.GetWidget<Label>(label).Color = Color.Parse(isOpen ? Open : Closed);
        }
        row.GetWidget<Sprite>("bg (1)").SetGrey(!isOpen);
        row.GetWidget<Button>("Btn01").IsEnabled = isOpen;
        row.GetElement("Btn01").SetListener(_ => Select(id));
    }

    void Select(string id)
    {
        m_select_id = id;
        foreach (var row in xWidget<XList>("list"))
            row.gameObject.GetElement("Btn01/gongji").SetActive(row.gameObject.Name == id);
        xSubObject("OkBtn").SetPossible(id != "");
    }

    void SignUp()
    {
        // The order matters: first no choice, then the round he already has, and only then the
        // question to a player who is away and whose Lord.k differs from matching_kid. That one
        // sends after he agrees; others send at once.
        if (m_select_id == "")
            UIMgr.instance.ShowMessage("word_noChoice");
        else if (m_select_id == CheckNowSelectId())
            UIMgr.instance.ShowMessage("dailyDealChoosen"); // sic
        else if (WorldMap.IsAway && Lord.k != m_data.GetInt("matching_kid"))
            UIMgr.instance.ShowOKCancelMessageBox("mine_sign_away", Send);
        else
            Send();
    }

    void Send() => Game.Calendar.MineWarActionSign(m_select_id, WhileOpen(reply =>
    {
        // The event hands on this same tree, so the new number must be in it before the event is
        // fired.
        m_data.SetInt("sign_times_no", reply.GetInt("times_no"));
        UIMgr.instance.eventService.FireEvent(UIMiningArea.EVENT_MINE_WAR_UPDATE_UI, m_data);
        CloseUI();
    }));
}
