/*
 * Lets the player choose a payment and then sends either a marriage or an open proposal. Which of
 * the two it is depends only on targetInfo: OnShow sets texts, buttons and price by it, and Send
 * picks the request by it.
 */
namespace Crownmere;

/// <summary>What a proposal to all lords, or a marriage, is paid with.</summary>
public sealed class UISelectMarriageItem : XUI
{
    const int Aside = 146;

    string childId = "";
    JsonTree? targetInfo;

    PriceChoice Price => xWidget<PriceChoice>("itemToggle");

    /// <param name="targetInfo">Whom the child marries; nobody yet when it only looks for somebody.</param>
    public static void Show(string id, JsonTree? targetInfo) =>
        UIMgr.instance.ShowUI("SelectMarriageItemUI", JsonTree.Create("id", id, "targetInfo", targetInfo));

    public override void OnStart()
    {
        xButton("okBtn").SetListener(_ => Send(MarriageState.ToAllLords));
        xButton("ok2Btn").SetListener(_ => Send(MarriageState.ToAllies));
    }

    public override void OnShow(XEvent e)
    {
        (childId, targetInfo) = (e.ps.GetString("id"), e.ps.GetSubJsonTree("targetInfo"));
        var isMarriage = targetInfo is not null;
        var child = Lovers.GetChildInfo(childId) ?? JsonTree.Empty;
        xLabel("title").SetTextKey(isMarriage ? "marriage_16" : "marriage_15");
        xLabel("about").SetText(Localization.Get(isMarriage ? "marriage_about_two" : "marriage_about_all",
            Markup.Escape(child.GetString("OffspringName")), Markup.Escape(targetInfo?.GetString("OffspringName") ?? "")));
        xLabel("okBtn/Label").SetTextKey(isMarriage ? "marriage_16" : "marriage_36");
        // A marriage has one button in the middle; a proposal moves it aside to make room for the
        // second.
        xSubObject("okBtn").LocalPosition = new(isMarriage ? 0 : -Aside, 0, 0);
        xSubObject("ok2Btn").SetActive(!isMarriage);
        Price.Show(targetInfo ?? child);
    }

    void Send(int kind)
    {
        // Without enough to pay, nothing is sent and the screen stays open for another choice.
        if (!Price.IsEnough())
            return;
        // A marriage ignores kind, which only tells an open proposal whom it is addressed to.
        if (targetInfo is { } target)
            Lovers.RequestMarriage(childId, target.GetString("OffspringId"), Price.Item);
        else
            Lovers.RequestWholePropose(childId, Price.Item, kind);
        // The screens close at once, without waiting for an answer to the request.
        CloseUI();
        foreach (var screen in (ReadOnlySpan<string>)["LoverChildSelectMarriageUI", "LoverChildProposeListUI"])
            UIMgr.instance.CloseUI(screen);
    }
}
