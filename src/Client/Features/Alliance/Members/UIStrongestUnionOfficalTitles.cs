/*
 * Gives the member in fuidk a title, or takes a title from whoever holds it. ShowButtons wires one
 * row to Appoint and Remove, which ask first where a lock or a title already held calls for it.
 * Both requests end in Finish, which has the member window update and then closes this one.
 */
namespace Crownmere;

/// <summary>Gives a deputy one of the alliance's titles, or takes one back.</summary>
public sealed class UIStrongestUnionOfficalTitles : UnionTitles // sic
{
    string fuidk = "";

    public static void Show(string fuidk, string playerName) =>
        UIMgr.instance.ShowUI("StrongestUnionOfficalTitlesUI", JsonTree.Create("fuidk", fuidk, "playerName", playerName));

    public override void OnShow(XEvent e)
    {
        fuidk = e.ps.GetString("fuidk");
        xLabel("playerName").SetText($"{Localization.Get("word_chosen")}: {Markup.Escape(e.ps.GetString("playerName"))}");
        base.OnShow(e);
    }

    protected override void ShowButtons(GameObject row, string id, JsonTree? title)
    {
        // A missing title and an empty uidk both count as free. The remove button therefore shows
        // only when title is not null, which the title! below relies on.
        var isHeld = title?.GetString("uidk") is { Length: > 0 };
        var (appoint, remove) = (row.GetWidget<Button>("btn_appoint"), row.GetWidget<Button>("btn_remove"));
        appoint.gameObject.SetActive(!isHeld);
        remove.gameObject.SetActive(isHeld);
        row.GetWidget<Widget>("btn_appoint").SetGrey(IsLocked(title));
        appoint.SetListener(_ => Appoint(id, title));
        remove.SetListener(_ => Remove(id, title!));
    }

    void Appoint(string id, JsonTree? title)
    {
        // A locked title ends in a message and sends nothing. A member who already has a title
        // needs a confirmation that names the old and the new one; otherwise the request goes out
        // at once.
        if (IsLocked(title))
            UIMgr.instance.ShowMessageBox(Localization.Get("nominate_tips2"));
        else if (Titles.GetKeys().Find(other => Titles.GetString(other + ".uidk") == fuidk) is { } held)
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get(IsLocked(Titles.GetSubJsonTree(held)) ? "nominate_tips3"
                : "nominate_tips4",
                Alliance.GetUnionTitleName(held), Alliance.GetUnionTitleName(id)), Send);
        else
            Send();

        void Send() => Alliance.ReqSetGroupTitle(fuidk, id, WhileOpen(_ => Finish("mag_nominate_4")));
    }

    void Remove(string id, JsonTree title)
    {
        if (IsLocked(title))
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get("nominate_tips1"), Send);
        else
            Send();

        // Sends the uidk of the title's holder, not fuidk, since the holder may be another member
        // than the one this window was opened for.
        void Send() => Alliance.ReqRemoveGroupTitle(title.GetString("uidk"), id, WhileOpen(_ => Finish("mag_nominate_3")));
    }

    void Finish(string message)
    {
        UIMgr.instance.ShowMessage(message);
        UIMgr.instance.OnEvent("StrongestUnionMemberUI", "UpdateRequest", new JsonTree());
        CloseUI();
    }
}
