/*
 * Lists the offers made to this lord, with a button to accept or refuse each one. Look asks the
 * server for them, both on showing and when LoverController.Offers changes, and UpdateList draws
 * the answer.
 */
namespace Crownmere;

/// <summary>The children whom other lords offer to this one.</summary>
public sealed class UILoverChildMarriageList : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("LoverChildMarriageListUI", new JsonTree());

    public override void OnStart() => RefreshOn(LoverController.Offers);

    public override void OnShow(XEvent e) => Look();

    /// <summary>The grown children's page counts the offers.</summary>
    public override void OnClose(XEvent e)
    {
        if (!GlobalManager.m_isQuiting)
            UIMgr.instance.OnEvent("LoverChildMarriageUI", "ShowPoints");
    }

    protected override void Refresh() => ZemBridge.Quietly(Look);

    void Look() => Lovers.RequestMarriageListView(WhileOpen(UpdateList));

    /// <summary>
    /// Also takes the answer to a refusal, so that one too must carry a MarriageList; the rows are
    /// then filled anew from it.
    /// </summary>
    void UpdateList(JsonTree data)
    {
        var offers = data.GetSubJsonTreeList("MarriageList");
        xWidget<EmptyState>("noProposeLab").Show(offers.Count == 0);
        xWidget<XList>("list").Fill(offers, (row, offer) =>
        {
            Suitor.Show(row, offer);
            row.GetWidget<Button>("OkBtn").SetListener(_ => Suitor.Accept(offer));
            row.GetWidget<Button>("CancelBtn").SetListener(_ =>
                LoverController.RequestCancelMarriage(offer.GetString("OffspringId"), WhileOpen(UpdateList)));
        });
    }
}
