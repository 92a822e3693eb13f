/*
 * Lists the reports gathered under one row of the mailbox and keeps that list current while the
 * page is open. OnStart sets the list's callback and the listener for changed mails, OnShow takes
 * the type and the reports from the event, and Refresh resizes the list. Subclasses give the row's
 * id and height, and fill in ShowRow what is particular to them before Show adds the time and the
 * listeners.
 */
namespace Crownmere;

/// <summary>The base of pages for reports that share a row of the mailbox. They follow whatever happens to these reports.</summary>
public abstract class CombinedReports : XUI
{
    protected CombinedReports() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected int mail_type { get; private set; }

    protected List<JsonTree> mail_list { get; private set; } = [];

    /// <summary>The id of the shared row.</summary>
    protected abstract string Row { get; }

    protected abstract int RowHeight { get; }

    public override void OnStart()
    {
        // The callback reads mail_list when it runs, so OnChanged can put another list in its
        // place without setting the callback again.
        xWidget<XScrollList>("List").SetUpdateItemCallback((index, row, _) => Show(row, mail_list[index]));
        PlayerEvents.SetEventListener(ZemEmailController.Changed, this, OnChanged);
    }

    public override void OnShow(XEvent e)
    {
        mail_type = e.ps.GetInt("mail_type");
        mail_list = e.ps.GetSubJsonTreeList("mail.mail_list");
        topFrame!.FitTo(xWidget<ScrollView>("List"), mail_list.Count * RowHeight);
        Refresh();
    }

    protected override void Refresh() => xWidget<XScrollList>("List").Resize(mail_list.Count);

    protected abstract void ShowRow(GameObject row, JsonTree mail);

    protected static string Time(JsonTree mail) =>
        LanguageCulture.Write(XDateEx.UnixTimeStampToDateTime(mail.GetInt("time")), "yyyy-MM-dd HH:mm:ss");

    void Show(GameObject row, JsonTree mail)
    {
        ShowRow(row, mail);
        row.GetWidget<Label>("Time").SetText(Time(mail));
        row.GetElement("BtnMore").SetListener(_ => UIReadBattleEmail.Show(mail.GetString("mid"), mail_type));
        // If "pos" holds no readable place, the listener is set to null and not left as an earlier
        // fill of the same row made it.
        row.GetElement("Pos").SetListener(MapPlace.In(mail.GetString("pos"), farAway: true) is { } place ? _ => Go(place) : null);
    }

    void Go(MapPlace place)
    {
        CloseUI();
        foreach (var page in (string[])["ReadBattleEmailUI", "EmailUI", "EmailMainUI"])
            UIMgr.instance.CloseUI(page);
        UIWorldMap.ShowAndMove(place.X, place.Y, k: place.Kingdom);
    }

    /// <summary>
    /// A missing row counts as an empty list and closes the page. Marking the row as read fires
    /// Changed again, which leads back here; the round ends once "fn" is no longer 0.
    /// </summary>
    void OnChanged(XEvent e)
    {
        if (!IsActive())
            return;
        var row = Mails.GetHaveMail(mail_type, Row);
        mail_list = row?.GetSubJsonTreeList("mail_list") ?? [];
        if (mail_list.Count == 0)
        {
            CloseUI();
            return;
        }
        Refresh();
        // What comes in while the player looks on is no news any more.
        if (row?.GetInt("fn") == 0)
            Mails.AllMailRead(JsonTree.Create($"{mail_type}", new List<string> { Row }),
                static _ => PlayerEvents.FireEvent(ZemEmailController.Changed));
    }
}
