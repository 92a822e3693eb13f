/*
 * Compares a found talent with the present one and sends the player's decision to the server. The
 * controller opens it through Show, whose values travel as event parameters to OnShow. Saving and
 * closing both go through ReplaceSlotTalent, with the new or the old talent, and the screen closes
 * on the reply.
 */
namespace Crownmere;

/// <summary>The talent that was found, below the one that is there: the player keeps one of them, or looks further.</summary>
public abstract class TalentFound : XUI
{
    string m_heroId = "", m_slot = "", m_oldTalentId = "", m_newTalentId = "";
    float m_oldValue;

    protected TalentFound() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected abstract TalentController Owner { get; }

    public override void OnStart()
    {
        xButton("btn_save").SetListener(_ => Owner.ReplaceSlotTalent(m_heroId, m_slot, m_newTalentId, WhileOpen(_ => CloseUI())));
        xButton("btn_one").SetListener(_ => LookFurther());
        xButton("Close").SetListener(_ => UIMgr.instance.ShowMessageBox("heroTaConfirmCLose", MessageBoxMode.CUSTOM_CLOSE, ["word_ok"],
            answer =>
        {
            // Closing is a decision too: sending the old talent makes the controller forget the
            // find, so OfferFound won't bring it up again.
            if (answer.GetInt("btnIndex") == 1)
                Owner.ReplaceSlotTalent(m_heroId, m_slot, m_oldTalentId, WhileOpen(_ => CloseUI()));
        }));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        (m_heroId, m_slot) = (e.ps.GetString("heroId"), e.ps.GetString("slot"));
        m_oldTalentId = e.ps.GetString("oldTalentId");
        m_newTalentId = e.ps.GetString("newTalentId");
        // Kept, unlike the new value, because LookFurther must pass it on.
        m_oldValue = e.ps.GetFloat("oldValue");
        TalentCell.ShowValue(xSubObject("talent_1"), Owner, m_oldTalentId, m_heroId, m_slot, m_oldValue);
        TalentCell.ShowValue(xSubObject("talent_2"), Owner, m_newTalentId, m_heroId, m_slot, e.ps.GetFloat("newValue"));
        Refresh();
    }

    public static void Show(TalentController owner, string heroId, string slot, string oldTalentId, string newTalentId, float oldValue,
        float newValue) =>
        UIMgr.instance.ShowUI(owner.Screens.Found, JsonTree.Create("heroId", heroId, "slot", slot, "oldTalentId", oldTalentId,
            "newTalentId", newTalentId, "oldValue", oldValue, "newValue", newValue));

    protected override void Refresh()
    {
        xWidget<PriceTag>("btn_one").Show(Owner.Reel, TalentController.ResetTalentNeedItemsNum());
        xSubObject("ContainerCurNum").GetWidget<Label>("label_num").SetText($"{Owner.GetHeroTalentBookItemNums()}");
    }

    void LookFurther()
    {
        if (Owner.GetHeroTalentRefreshTime(m_heroId, m_slot) < Owner.MaxHeroSlotRefreshTimesDaily())
            Owner.RefreshSlotTalent(m_heroId, m_slot, m_oldTalentId, m_oldValue, null);
        else
            TalentChoice.Offer(Owner, m_heroId, m_slot);
    }
}
