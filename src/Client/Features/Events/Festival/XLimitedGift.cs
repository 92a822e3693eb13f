/*
 * Draws a cell for each pack id under the player's pack_list, where the value is how many may
 * still be bought; name, price, limit and rewards come from the payment_pc_h5 row of that id. The
 * list is rebuilt when the data or the stage changes, so a purchase shows by way of the listener
 * and not by Buy.
 */
namespace Crownmere;

/// <summary>Packs with treats and coins, each for sale a few times in a festival.</summary>
public sealed class XLimitedGift() : FestivalPanel("LimitedGift")
{
    const string Packs = FestivalActivityController.View + ".time_limit_gift.pack_list";

    public override void OnStart() => Player.SetPropertyChangeEventListener(Packs, this, _ => UpdateList());

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        UpdateList();
    }

    protected override void ShowStage() => UpdateList();

    void UpdateList()
    {
        var packs = Player.GetTree(Packs);
        xWidget<XList>("List").Fill(packs.GetKeys(), (cell, id) =>
        {
            var (row, left) = (ConfigManager.GetRow("payment_pc_h5", id), packs.GetInt(id));
            cell.GetWidget<Label>("lab_name").SetTextKey(row.GetString("name"));
            cell.GetWidget<Sprite>("TextureBg").SetSpriteName(PackPage.LoadTextureName(row.GetString("background_key")));
            XListEx.UpdateReward(cell.GetWidget<XList>("rewardList"), ZemShopController.GetRewardItems(row, null, true, false));
            cell.GetWidget<Label>("lab_limit").SetText($"{Localization.Get("purchase_today")}: {left}/{row.GetInt("limit")}");
            cell.GetWidget<Label>("btnBuy/Label").SetText(left > 0 ? PayController.GetPrice(PaymentPriceType.price, row)
                : Localization.Get("word_alreadyBuy"));
            cell.GetElement("btnBuy").SetPossible(left > 0 && FestivalActivityController.IsPlayed);
            cell.GetWidget<Button>("btnBuy").SetListener(_ => Buy(id, left));
        });
    }

    /// <summary>
    /// The number left is the one from when the cell was drawn. The stage is tested again, as play
    /// may end while the list is open; the list is then redrawn to bring the buttons up to date.
    /// </summary>
    void Buy(string id, int left)
    {
        if (!FestivalActivityController.IsPlayed)
        {
            UIMgr.instance.ShowMessage("msg_event_end");
            UpdateList();
        }
        else if (left < 1)
            UIMgr.instance.ShowMessage("boss_tips11");
        else
            Shop.BuyItem(id);
    }
}
