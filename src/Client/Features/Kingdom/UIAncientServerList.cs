/*
 * Lists the ancient realms with their state, clock and kingdoms, followed by rows for realms still
 * to come. Refresh takes both from ServerListController and sends each row to ShowRealm or
 * ShowComing, which share Show for the common parts. When a clock runs out it calls Refresh, and
 * so a realm moves on to its next state.
 */
namespace Crownmere;

/// <summary>The ancient realms: when each is open, and whose lords go there.</summary>
public sealed class UIAncientServerList : XUI
{
    /// <summary>So many kingdoms share a realm.</summary>
    const int Shared = 6;

    /// <summary>A gate that isn't open yet is grey.</summary>
    const string Gate = "building_portalgate", Ruins = "ancient_scene";

    public UIAncientServerList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("AncientServerListUI");

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        var realms = Servers.GetAncientWarList();
        // Rounds up to whole realms: 6 announced kingdoms give 1 row, 7 give 2, and none gives 0.
        var groups = (Servers.GetAncientNoticeList().Count + Shared - 1) / Shared;
        // An empty string stands for a realm to come, as it has no id yet.
        xWidget<XList>("list").Fill([.. realms.GetKeys(), .. Enumerable.Repeat("", groups)], (row, realm) =>
        {
            // A clock from an earlier fill must not run on in a row that starts none, such as a
            // realm that is over.
            row.GetWidget<XCountdown>("time").StopCountDown();
            if (realm == "")
                ShowComing(row);
            else if (Servers.GetAncientWarInfo(int.Parse(realm)) is { } info)
                ShowRealm(row, realm, info, realms.GetSubJsonTree(realm)!.GetKeys());
            else
                GlobalManager.LogError("error AncientServerList " + realm);
        });
    }

    void ShowRealm(GameObject row, string realm, JsonTree info, List<string> members)
    {
        var start = info.GetInt("start_time");
        var end = info.GetInt("end_time");
        var clock = row.GetWidget<XCountdown>("time");
        // The end itself counts as over, so the countdown below starts above zero.
        var isOver = end <= Now;
        // The time text stays empty while a clock is going to run. A realm that is over lists no
        // kingdoms.
        Show(row, "-#" + realm, isOver ? Ruins : Gate, Now < start
            ? Localization.Get("word_StartSoon")
            : isOver ? Localization.Get("word_history") + ":" : Localization.Get("personal_activity_3"),
            isOver ? Localization.Get("word_nOpen") : "", isOver ? [] : members);
        row.GetWidget<Sprite>("gate").SetGrey(Now < start);
        // Counts to the next change: with start 1000 and end 5000, 600 seconds are left at 400,
        // and 4000 at 1000. It starts after Show, which writes to the same label and sets the text
        // before the time.
        if (!isOver)
            clock.StartCountdown((Now < start ? start : end) - Now, XCountdown.MODE.D_H_M_S, Refresh);
    }

    static void ShowComing(GameObject row)
    {
        Show(row, "", Gate, Localization.Get("word_history") + ":", Localization.Get("in_preparation"), []);
        row.GetWidget<Sprite>("gate").SetGrey(true);
        // Must follow Show, which writes "word_none" for an empty list of members.
        row.GetWidget<Label>("members").SetText(Joined("to_be_determined"));
    }

    static string Joined(string who) => $"{Localization.Get("kingdom_joined")}: {Localization.Get(who)}";

    /// <param name="realm">What stands behind the name.</param>
    /// <param name="members">The kingdoms that fight there.</param>
    static void Show(GameObject row, string realm, string gate, string state, string time, List<string> members)
    {
        row.GetWidget<Label>("title").SetText(Localization.Get("ancient_battleground") + realm);
        row.GetWidget<Sprite>("gate").SetSpriteName(gate);
        // The state is written twice: here for the clock to put before its time, and below for
        // rows where no clock runs.
        row.GetWidget<XCountdown>("time").before_string = state + " ";
        row.GetWidget<Label>("time").SetText($"{state} {time}");
        row.GetWidget<Label>("members").SetText(members.Count > 0 ? "" : Joined("word_none"));
        row.GetElement("crests").SetActive(members.Count > 0);
        // Filled even when there are no members, so that the list doesn't keep crests from before.
        row.GetWidget<XList>("crests").Fill(members, static (cell, kingdom) =>
        {
            cell.GetWidget<Sprite>("crest").SetSpriteName("crest_" + kingdom);
            cell.GetWidget<Label>("Label").SetText("K" + kingdom);
        });
    }
}
