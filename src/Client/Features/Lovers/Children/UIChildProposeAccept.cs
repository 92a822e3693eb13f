/*
 * Picks one of the player's unmarried children and pays for a proposal to another lord or for a
 * match with a child already offered. Both Show overloads open the same screen with a type number,
 * which OnShow turns into tarChildInfo: null means a proposal to the lord in uid. Choosing a row
 * runs UpdateSelected, which stores childId and prices that child, so a row must have been chosen
 * before Send reads childId and Price.
 */
namespace Crownmere;

/// <summary>Chooses a knight of the player's, who proposes to another lord or marries a certain child of his.</summary>
public sealed class UIChildProposeAccept : XUI
{
    const int ToLord = 1, ToChild = 2;

    List<JsonTree> childsList = [];
    string uid = "", childId = "";
    JsonTree? tarChildInfo;

    PriceChoice Price => xWidget<PriceChoice>("itemToggle");

    UIToggleEx Knights => xWidget<UIToggleEx>("list");

    /// <summary>Proposes to another lord.</summary>
    public static void Show(string uid) => UIMgr.instance.ShowUI("ChildProposeAcceptUI", JsonTree.Create("type", ToLord, "uid", uid));

    /// <summary>Takes an offer.</summary>
    public static void Show(JsonTree childInfo) =>
        UIMgr.instance.ShowUI("ChildProposeAcceptUI", JsonTree.Create("type", ToChild, "childInfo", childInfo));

    /// <summary>Proposes to a lord if the player has somebody to marry, and tells him else.</summary>
    /// <returns>Whether it has opened.</returns>
    public static bool Propose(string uid)
    {
        if (Lovers.GetNoMarriageChilds().Count == 0)
        {
            UIMgr.instance.ShowMessage("marriage_38");
            return false;
        }
        Show(uid);
        return true;
    }

    public override void OnStart()
    {
        Knights.SetListener(UpdateSelected);
        xButton("proposeBtn").SetListener(_ => Send());
    }

    public override void OnShow(XEvent e)
    {
        uid = e.ps.GetString("uid");
        tarChildInfo = e.ps.GetInt("type") == ToLord ? null : e.ps.GetSubJsonTree("childInfo");
        // An offer narrows the list to the children that Lovers matches to the offered one; a
        // proposal lists the unmarried ones.
        childsList = tarChildInfo is null ? Lovers.GetNoMarriageChilds() : Lovers.GetNoMarriageChildsByQual(tarChildInfo);
        xWidget<XList>("list").Fill(childsList, static (slot, child) =>
        {
            ChildSlot.Show(slot, child);
            slot.GetWidget<Label>("Label").SetText(Markup.Escape(child.GetString("OffspringName")));
        });
        xLabel("proposeBtn/Label").SetTextKey(tarChildInfo is null ? "marriage_propose" : "marriage_16");
        xSubObject("proposeBtn").SetPossible(childsList.Count > 0);
        // The first row is chosen here, since childId and the price are set nowhere but in
        // UpdateSelected. With an empty list this is skipped, and Send refuses.
        if (childsList.Count > 0)
            Knights.SetTab("0", true);
    }

    void UpdateSelected()
    {
        // Rows are named by their place in childsList, so "2" means the third child; with no
        // current tab the first is taken.
        var chosen = int.Parse(Knights.currentTab?.gameObject.Name ?? "0");
        if (childsList.ElementAtOrDefault(chosen) is not { } child)
            return;
        childId = child.GetString("OffspringId");
        xLabel("descLab").SetText(string.Join('\n', new[] { "word_name", "marriage_11", "marriage_13" }
            .Select(static key => Localization.Get(key) + ":")));
        xLabel("descValLab").SetText(string.Join('\n', Markup.Escape(child.GetString("OffspringName")),
            Localization.Get(child.GetString("OffspringType")), LoverController.GetChildBuffString(child)));
        Price.Show(child);
    }

    void Send()
    {
        if (childsList.Count == 0 || !Price.IsEnough())
            return;
        if (tarChildInfo is { } target)
        {
            Lovers.RequestMarriage(childId, target.GetString("OffspringId"), Price.Item);
            // Taking an offer closes the list of offers too, while a proposal closes just this
            // screen.
            UIMgr.instance.CloseUI("LoverChildMarriageListUI");
        }
        else
            Lovers.RequestPropose(childId, uid, Price.Item);
        CloseUI();
    }
}
