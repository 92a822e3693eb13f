/*
 * Lists the items of one type that give energy. Using one hands the needed energy to the bag along
 * with it, and buying opens a dialog that is given the number still missing. At the highest level
 * a further row leads from Convert through a number dialog to Exchange. Replies and changes in the
 * player's data lead back to Refresh, which builds the rows anew.
 */
namespace Crownmere;

/// <summary>Brings the lord new energy: by draughts, and at the highest level from experience that he can't use any more.</summary>
public sealed class UIBuyAndUseEnItem : XUI
{
    public UIBuyAndUseEnItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int Needed => viewData!.GetInt("needEn");

    /// <param name="type">The kind of items to offer.</param>
    /// <param name="needEn">The energy that something costs.</param>
    public static void Show(int type, int needEn) =>
        UIMgr.instance.ShowUI("BuyAndUseEnItemUI", JsonTree.Create("type", type, "needEn", needEn));

    public override void OnStart()
    {
        RefreshOn("bagView.item_list", "lord.lv", "lord.today_exchange", "a_power");
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, this, RefreshSoon);
    }

    protected override void Refresh()
    {
        // The cast keeps the fraction, and the floor of 1 prevents a division by zero.
        xWidget<Slider>("bar").Value = (float)Lord.energy / Math.Max(1, Lord.maxEnergy);
        xLabel("energy").SetText($"{Lord.energy} / {Lord.maxEnergy}");
        List<Action<GameObject>> rows = [.. Bag.GetItemIDsByType((enItemType)viewData!.GetInt("type"))
            .Select(id => ItemRow.For(id, () => Bag.bagUseItem(id, Needed, _ => Refresh()), () => Buy(id)))];
        if (Lord.lordLv >= Lord.maxLv)
            rows.Add(row =>
                ItemRow.Show(row, "EN1", Localization.Get("energy_transmute"),
                    Localization.Get("exp_transmute_energy"), "alchemy_5", Convert));
        ItemRow.FillList(this, rows);
    }

    void Buy(string id)
    {
        // At least 1, since it divides below. An item without a configuration would throw here.
        var each = Math.Max(1, ZemItemController.GetItemCfg(id)!.GetInt("effect.en"));
        // Rounds up: with 50 needed, 12 held and 20 from each item, (38 + 19) / 20 gives 2.
        UIBuyItems.ShowUI(id, (Math.Max(0, Needed - Lord.energy) + each - 1) / each, _ => Refresh());
    }

    /// <summary>Turns experience into energy: as much as the lord can hold and the day allows.</summary>
    void Convert()
    {
        var rate = EnergyRules.ForExperience(Tables);
        var limit = ConfigManager.rules.GetInt("lord_exp_limit");
        var left = limit - Player.GetInt("lord.today_exchange");
        // Only the first obstacle is told: full energy, then no spare experience, then a used-up
        // day.
        if (Lord.energy >= Lord.UseItemEnergy)
            UIMgr.instance.ShowMessage("msg_unable_transmute");
        else if (Lord.Over_exp <= 0)
            UIMgr.instance.ShowMessage("msg_noextra_exp");
        else if (left <= 0)
            UIMgr.instance.ShowMessage("msg_change_failed");
        else
            UIItemsTrans.ShowUI("EXP_L", "EN1", UIItemsTrans.MostForEnergy, rate, Localization.Get("msg_change_max2", limit),
                chosen => Exchange(chosen.GetInt("useNum"), rate));
    }

    void Exchange(int number, int rate)
    {
        // Convert turns away only a lord who is already at the ceiling, so a chosen number can
        // still pass it. With 90 energy, a ceiling of 100 and a rate of 10, one is sent at once,
        // while two ask first.
        if (Lord.energy + number * rate > Lord.UseItemEnergy)
            UIMgr.instance.ShowOKCancelMessageBox("EN_max_tips", Send);
        else
            Send();

        void Send() => Bag.EnergyAddByOverExp(number, _ =>
        {
            UIMgr.instance.ShowMessage("msg_transmute_success");
            Refresh();
        });
    }
}
