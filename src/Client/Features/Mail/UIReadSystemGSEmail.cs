/*
 * Lists the amounts that a mail reports as credited. Show asks for the mail and opens the screen
 * with the reply; OnShow then hands it to UpdateReadEmail, which merges the fixed goods and the
 * items into rows of one shape and fills the list with them.
 */
namespace Crownmere;

/// <summary>A mail of the service staff: what they have credited to the player already.</summary>
public sealed class UIReadSystemGSEmail : MailReader
{
    /// <summary>What can be credited beside items: its picture and what is said of it.</summary>
    static readonly (string Name, string Picture, string? Note)[] s_goods =
    [
        ("diamond", "D", null), ("extra_add_diamond", "D", "DF_tips1"), ("return_D_R", "D_R", "wold_Amber_Mark3"),
        ("vip_score", "icon_vipjifen", "word_VIPPoints"),
    ];

    public static void Show(string mailId, int mailType) => Mails.ReadMail(mailType, mailId, mail =>
        UIMgr.instance.ShowUI("ReadSystemGSEmailUI", Arguments(mailId, mailType, mail)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateReadEmail(e.ps.GetSubJsonTree("data")!);
    }

    void UpdateReadEmail(JsonTree mail)
    {
        xLabel("preview1").SetText(MailText.Heading(mail));
        xLabel("preview2").SetText(MailText.Line(mail.GetSubJsonTree("preview2")));
        xLabel("TimeLbl").SetText(MailText.Date(mail));

        // A mail without either part gives an empty tree, and so fewer rows or none.
        var goods = mail.GetSubJsonTree("content_arr") ?? new();
        var items = goods.GetSubJsonTree("item_list") ?? new();
        // Fixed goods come first, in the order of their table and only above zero, with the amount
        // as name: 500 diamonds give "500" and no note. Items have it the other way round: the
        // item's name, then "3" as note.
        List<(string Picture, long Count, string Name, string Note)> rows =
        [
            .. s_goods.Where(good => goods.GetInt64(good.Name) > 0).Select(good =>
                (good.Picture, goods.GetInt64(good.Name), $"{goods.GetInt64(good.Name)}",
                    good.Note is { } note ? Localization.Get(note) : "")),
            .. items.GetKeys().Select(id => (id, items.GetInt64(id), ZemItemController.GetItemName(id), $"{items.GetInt64(id)}")),
        ];
        xWidget<XList>("list").Fill(rows, static (row, good) =>
        {
            var box = row.GetWidget<XZemViewBox>("vb");
            box.Clear();
            // The prefix tells a plain icon from an item picture. An icon gets no count, so its
            // amount stands only in the name.
            if (good.Picture.StartsWith("icon_", StringComparison.Ordinal))
                box.SetIcon(good.Picture);
            else
                box.SetItem(good.Picture, good.Count);
            row.GetWidget<Label>("name").SetText(good.Name);
            row.GetWidget<Label>("desc").SetText(good.Note);
        });
        this.FitToList();
    }
}
