/*
 * Fills the page of the blessing from the event's tree and the table "star_bless", and sends the
 * claims made there. UpdateFixedStarBless draws the whole page; the parts that a claim alters have
 * methods of their own, so that the callbacks given to Gain can redraw them alone. A step's number
 * in "get_star_bless" steers its cell: 0 for nothing taken, 1 for the free reward, 2 for both.
 */
namespace Crownmere;

/// <remarks>The blessing of the fixed star: a ladder for star points, with a second half for who has the doubling pack.</remarks>
public sealed partial class UIWatchStar
{
    /// <summary>
    /// Read anew at each use, so a callback sees the state after its claim. The event's tree must
    /// have its blessing part by then.
    /// </summary>
    JsonTree Bless => m_data.GetSubJsonTree(BlessData)!;

    public void UpdateFixedStarBless(JsonTree data)
    {
        var view = Content("FixedStarBless");
        var rows = Table("star_bless");
        var each = ConfigManager.rules.GetInt("extra_score");
        ShowTime(view);
        ShowPack(view);
        ShowRule("starGaBlDesc", each);
        view.GetWidget<Label>("Num").SetText(XUtil.ToFormatString(data.GetInt("asterisk_num"), 1));
        view.GetWidget<XList>("blessings").Fill(rows.GetKeys(), (cell, id) => UpdateFixedStarBlessItem(cell, id, data));
        UpdateFixedStarBlessOneClickBtn(data);
        view.GetWidget<Label>("Label01").SetText(Localization.Get("starGaAnotherPoint", each, string.Join(", ",
            JsonTree.ToID_CountArray(ConfigManager.rules.GetTree("extra_reward"))
                .Select(static one => $"{ZemItemController.GetItemName(one.id)} x{one.count:N0}")), ""));
        ShowExtra(view);
    }

    void ShowExtra(GameObject view)
    {
        var extra = view.GetWidget<Button>("LiBaoBtn");
        extra.SetGuidePoint(ZemActivityController.ExtraBlessings(Bless) > 0);
        extra.SetListener(_ =>
        {
            // Asked again at the click, since the points may have changed after the button was
            // drawn.
            if (ZemActivityController.ExtraBlessings(Bless) > 0)
                Activities.GetStarBlessReward(StarGifts.Beyond, Gain(BlessData, () => ShowExtra(view), "get_star_bless"));
            else
                UIMgr.instance.ShowMessage("starGaPointNo");
        });
    }

    void UpdateFixedStarBlessItem(GameObject cell, string id, JsonTree data)
    {
        var rows = Table("star_bless");
        var points = data.GetInt("asterisk_num");
        var taken = data.GetInt("get_star_bless." + id);
        var (place, need) = (rows.GetKeys().IndexOf(id), rows.GetInt(id + ".need_score"));
        // Places count from 0 and ids from 1, so a step's place is the id of the step before it:
        // "3" stands at place 2. This holds only while the ids run on without a gap.
        var before = rows.GetInt($"{place}.need_score");
        cell.GetWidget<Label>("ScoreLbl").SetText($"{need}");
        cell.GetElement("ScoreProgress").SetActive(place > 0);
        // The bar covers the stretch from the step before to this one: with 100 before, 300 needed
        // and 250 points it stands at 150 / 200, or 0.75. The 1 prevents a division by zero when
        // two steps ask for the same points.
        cell.GetWidget<Slider>("ScoreProgress").Value = Math.Clamp((points - before) / (float)Math.Max(1, need - before), 0, 1);
        if (JsonTree.ToID_CountArray(rows.GetTree(id + ".free_reward")) is [var (item, count), ..])
            cell.GetWidget<XZemViewBox>("free_reward/vb").SetItem(item, count);
        cell.GetElement("free_reward/Gou").SetActive(taken > 0);
        var paid = JsonTree.ToID_CountArray(rows.GetTree(id + ".reward"));
        cell.GetWidget<XList>("RewardsList").Fill(paid, (box, one) =>
        {
            box.GetWidget<XZemViewBox>("vb").SetItem(one.id, one.count);
            box.GetElement("Gou").SetActive(taken > 1);
        });

        var button = cell.GetWidget<Button>("Btn1");
        // Either nothing is taken and the points suffice, or the free reward is taken and the
        // doubling pack opens the second. The latter needs no look at the points, which the first
        // claim has already asked for.
        var canClaim = taken == 0 && points >= need || taken == 1 && HasDouble;
        button.SetTextKey(taken > 1 ? "word_aReceive" : taken == 1 ? "continu_reclame" : "word_receive");
        button.SetButtonSpriteName(taken == 1 && !HasDouble ? "button_amber" : "button_teal");
        // With the free reward taken and no pack, the button stays on in amber and leads to
        // OfferDouble.
        button.IsEnabled = canClaim || taken == 1;
        button.SetListener(_ =>
        {
            if (canClaim)
                Activities.GetStarBlessReward(id, Gain(BlessData, () =>
                {
                    // Uses Bless, because data is the tree that the cell was drawn from and may be
                    // older than the claim.
                    UpdateFixedStarBlessItem(cell, id, Bless);
                    UpdateFixedStarBlessOneClickBtn(Bless);
                }, "get_star_bless"));
            else
                OfferDouble();
        });
    }

    /// <summary>
    /// Finds its button through Content, so a cell can call it after a claim without knowing the
    /// page.
    /// </summary>
    void UpdateFixedStarBlessOneClickBtn(JsonTree data)
    {
        var all = Content("FixedStarBless").GetWidget<Button>("OneClickBtn");
        all.IsEnabled = ZemActivityController.StarBlessings(data).Count > 0;
        all.SetListener(_ => Activities.GetStarBlessReward(RewardState.All, Gain(BlessData, null, "get_star_bless")));
    }
}
