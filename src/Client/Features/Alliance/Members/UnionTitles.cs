/*
 * Lists the keys of the union_title table, one row each, whether or not somebody holds the title.
 * OnShow takes the holders from the event's "known" or asks the server, and ShowTitles stores them
 * in Titles before it fills the rows, since each row reads its holder from there. ShowButtons is
 * the hook for subclasses; as it stands here it hides both buttons.
 */
namespace Crownmere;

/// <summary>The base of both lists of the titles that an alliance gives: who holds each, and what it brings.</summary>
public abstract class UnionTitles : XUI
{
    const int MostBuffs = 2;

    protected UnionTitles() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected JsonTree Titles { get; private set; } = new();

    public override void OnShow(XEvent e)
    {
        if (e.ps.GetSubJsonTree("known") is { } known)
            ShowTitles(known);
        else
            Alliance.ReqGroupTitleView(WhileOpen(ShowTitles));
    }

    /// <summary>The title can't change hands without a question, or at all.</summary>
    protected static bool IsLocked(JsonTree? title) => title?.GetInt("e_t") > Now;

    protected virtual void ShowButtons(GameObject row, string id, JsonTree? title)
    {
        row.GetElement("btn_appoint").SetActive(false);
        row.GetElement("btn_remove").SetActive(false);
    }

    void ShowTitles(JsonTree view)
    {
        Titles = view.GetSubJsonTree("title_list") ?? new();
        xWidget<XList>("xlist").Fill(ConfigManager.GetTable("union_title").GetKeys(), ShowTitle);
    }

    void ShowTitle(GameObject row, string id)
    {
        // Null when the view has nothing about this title; the owner then stays blank and IsLocked
        // gives false, as null is never greater than Now.
        var title = Titles.GetSubJsonTree(id);
        row.Name = id;
        row.GetWidget<Sprite>("icon").SetSpriteName("union_title_" + id);
        row.GetWidget<Label>("name").SetText(Alliance.GetUnionTitleName(id));
        row.GetWidget<Label>("owner").SetText(title?.GetString("name") is { Length: > 0 } holder
            ? Localization.Get("Maincity_92", Markup.Escape(holder)) : "");
        row.GetWidget<Label>("buff").SetText(string.Join('\n',
            Alliance.GetUnionTitleBuff(id).Take(MostBuffs)));
        row.GetElement("timeSp").SetActive(IsLocked(title));
        // When the countdown ends, the row is filled again from the Titles at hand, without asking
        // the server; e_t no longer lies ahead, so the lock goes and the buttons are set anew.
        if (IsLocked(title))
            row.GetWidget<XCountdown>("timeSp/Label")
                .StartCountdown(title!.GetInt("e_t") - Now, () => ShowTitle(row, id));
        ShowButtons(row, id, title);
    }
}

/// <summary>The titles of the alliance, for everybody to see.</summary>
public sealed class UICheckUnionTitles : UnionTitles
{
    public static void Show() => UIMgr.instance.ShowUI("CheckUnionTitlesUI");
}
