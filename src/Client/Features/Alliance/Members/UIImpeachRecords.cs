/*
 * Lists the past votes from "impeachView.log" in the player's data. It asks the server for
 * nothing, so the list is as fresh as that data; the bars are drawn by UIImpeach.ShowVotes, here
 * with bare numbers.
 */
namespace Crownmere;

/// <summary>How earlier votes on leaders have ended.</summary>
public sealed class UIImpeachRecords : XUI
{
    public UIImpeachRecords() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("ImpeachRecordsUI");

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("Records").Fill(Player.GetSubJsonTreeList("impeachView.log"), static (row, vote) =>
        {
            // A tie is a failure: 6 to 5 wins, 5 to 5 doesn't.
            var isWon = vote.GetInt("agreeNum") > vote.GetInt("disagreeNum");
            row.GetWidget<Label>("Result")
                .SetText($"{(isWon ? Tints.Better : Tints.Worse)}{Localization.Get(isWon ? "word_victory" : "word_failure")}[-]");
            row.GetWidget<Label>("LeaderName").SetText(Markup.Escape(vote.GetString("name")));
            row.GetWidget<Label>("Time").SetText(
                LanguageCulture.Write(XDateEx.UnixTimeStampToDateTime(vote.GetInt("voteEndTime")), "yyyy-MM-dd"));
            UIImpeach.ShowVotes(row, vote, static (_, count) => count.ToString());
        });
    }
}
