namespace Crownmere;

/// <summary>The lords of the ancient realm vote on when they fight for each of its holy sites.</summary>
public sealed class UIWonderWarVoting : WarVoting
{
    const string First = "HolyCastle";

    /// <summary>The sites by their tabs: the wonder for which lords vote, and its name.</summary>
    static readonly Dictionary<string, (string Wonder, string Name)> s_sites = new()
    {
        [First] = ("1031", "holy_Castle"), ["Sanctuary"] = ("1035", "sanctuary_ancient"),
        ["HolyZone"] = ("1043", "sacred_zone_ancient"), ["Temple"] = ("1084", "word_temple_1"),
    };

    string m_select = "";

    protected override bool IsFinal => true;

    UIToggleEx Sites => xWidget<UIToggleEx>("Toggle");

    public static void Show() => UIMgr.instance.ShowUI("WonderWarVotingUI");

    public override void OnStart()
    {
        Sites.SetListener(OnToggle);
        Player.SetPropertyChangeEventListener("wonderVote", this, _ => UpdateRedPoint());
    }

    /// <summary>It begins with a site for which his vote is still wanted.</summary>
    public override void OnShow(XEvent e)
    {
        m_select = "";
        Sites.SetTab(s_sites.Keys.FirstOrDefault(IsWanted, First), true);
    }

    /// <summary>The last answer was about one site. The main screen must know again whether there is a vote on any.</summary>
    public override void OnClose(XEvent e) => WorldMap.ReqKingdomWonderInfo();

    protected override void Send(int time) => WorldMap.WonderVote(time, WhileOpen(_ =>
    {
        UIMgr.instance.ShowMessage("voteOK");
        UpdateUI();
    }), s_sites[m_select].Wonder);

    void OnToggle()
    {
        if (Sites.currentTab?.gameObject.Name is not { } site || site == m_select)
            return;
        m_select = site;
        xWidget<XList>("list").Fill<int>([], static (_, _) => { });
        WorldMap.WonderVote(0, WhileOpen(_ => UpdateUI()), s_sites[site].Wonder);
    }

    /// <summary>Shows how the vote stands.</summary>
    public void UpdateUI()
    {
        if (IsOver)
            UIMgr.instance.ShowMessage("voteOver");
        UpdateTopInfo(("voteBattleTime", "voteNextBattle", "voteNextBattleDesc"), Localization.Get(s_sites[m_select].Name));
        UpdateList();
        UpdateRedPoint();
    }

    void UpdateRedPoint()
    {
        foreach (var site in s_sites.Keys)
            xSubObject($"Toggle/{site}/Point").SetActive(IsWanted(site));
    }

    static bool IsWanted(string site) =>
        Vote.GetTree("vote_list") is var votes && votes.ContainsKey(s_sites[site].Wonder) && votes.GetInt(s_sites[site].Wonder) < 1;
}
