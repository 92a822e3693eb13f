/*
 * Shows a list of gifts and, once the player accepts, hands them to the reward window. Show and
 * ShowQueue go through Prepare, which packs texts and gifts into the view data, for a cart only
 * after the server has told its contents. OnShow, Gifts and MustBeFetched read that data back, so
 * the keys must agree. Take then fetches a cart's gifts or merely displays the others, and Finish
 * closes the window.
 */
namespace Crownmere;

/// <summary>Gifts for the player: those that a cart brings wait to be fetched here, those for a higher castle are his already.</summary>
public sealed class UICompensation : XUI
{
    const string Name = "CompensationUI";

    public enum CompensationType { carriage, castleUpgrade }

    public UICompensation() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    JsonTree Gifts => viewData!.GetTree("item_list");

    bool MustBeFetched => viewData!.GetInt("type") == (int)CompensationType.carriage;

    /// <param name="title">A text key, like the next two.</param>
    /// <param name="item_list">Items and their numbers; the server tells what the cart brings.</param>
    public static void Show(CompensationType type, string title, string tips, string btn_name, JsonTree? item_list) =>
        Prepare(type, title, tips, btn_name, item_list, static ps => UIMgr.instance.ShowUI(Name, ps));

    /// <summary>Shows gifts when nothing else is shown any more.</summary>
    public static void ShowQueue(CompensationType type, string title, string tips, string btn_name, JsonTree? item_list) =>
        Prepare(type, title, tips, btn_name, item_list, static ps => UIShowQueueMgr.instance!.ShowEach(Name, ps));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ => Take());
        // Closing leaves a cart's gifts to be fetched later. Those for a castle are owned already,
        // so closing displays them just as the button does.
        xButton("Close").SetListener(_ =>
        {
            if (MustBeFetched)
                CloseUI();
            else
                Take();
        });
    }

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        xLabel("tips").SetTextKey(e.ps.GetString("tips"));
        xLabel("Lbl").SetTextKey(e.ps.GetString("btn_name"));
        RewardItems.Show(this, "list", JsonTree.ToID_CountArray(Gifts));
    }

    /// <summary>
    /// For a cart the caller's item_list is overwritten with the server's, and show waits for the
    /// reply. A cart therefore joins the queue only then, and a castle gift queued after it can
    /// come first.
    /// </summary>
    static void Prepare(CompensationType type, string title, string tips, string btn_name, JsonTree? item_list, Action<JsonTree> show)
    {
        var ps = JsonTree.Create("type", (int)type, "title", title, "tips", tips, "btn_name", btn_name, "item_list", item_list);
        if (type != CompensationType.carriage)
            show(ps);
        else
            Compensation.RequestCompensationView(info =>
            {
                ps["item_list"] = info.GetSubJsonTree("item_list");
                show(ps);
            });
    }

    /// <summary>
    /// What a cart brought is read from the reply's syncItem, not from Gifts. Other gifts go as
    /// resources only if each key is in PurseRules.Goods: a single key outside it sends the whole
    /// list as items, while an empty list counts as resources.
    /// </summary>
    void Take()
    {
        if (MustBeFetched)
            // Another cart may have come meanwhile.
            Compensation.RequestCompensationTake(WhileOpen(info =>
                Finish(ZemItemController.GainsOf(info.GetSubJsonTreeList("syncItem")), null)));
        else if (Gifts.GetKeys().TrueForAll(PurseRules.Goods.Contains))
            Finish(null, Gifts);
        else
            Finish(Gifts, null);
    }

    void Finish(JsonTree? items, JsonTree? resources)
    {
        UITaskReward.Show(items, resources);
        UIMgr.instance.PlaySound("sound/click_finish", OtherManager.Voice_Sound);
        CloseUI();
    }
}

/// <summary>Both kinds of gifts.</summary>
sealed class CompensationSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CompensationUI"] = static () =>
            UICompensation.Show(UICompensation.CompensationType.castleUpgrade, "bonus_castle_up", "castle_up_tips", "s_ok",
            JsonTree.Create("SPDB3", 5, "SPDA3", 5, "RW3", 10, "RR3", 10, "RS3", 10)),
    };
}
