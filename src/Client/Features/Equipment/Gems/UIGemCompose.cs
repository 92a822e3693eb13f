/*
 * Lets the player pick a gem and a higher one to make of it. The two ids hold that choice: the
 * strip of gems and the list of targets change them, and UpdateUI derives the amount, the effects
 * and the targets from them. Compose then sends one of two requests, depending on
 * GlobalManager.IS_NEW_MAP: one makes gems of the next level and closes the screen, the other
 * makes the chosen level and plays an animation. While that runs, m_gemAft is set and holds
 * Refresh back.
 */
namespace Crownmere;

/// <summary>Four gems of a level become one of the next; where the kingdom allows it, several levels at once.</summary>
public sealed class UIGemCompose : XUI
{
    const float Offset = 3;

    string m_gem_id = "", m_gem_nextLv_id = "";

    /// <summary>What was made while it still flies together.</summary>
    JsonTree? m_gemAft;

    public UIGemCompose() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XInputNumLrCtrl Amount => xWidget<XInputNumLrCtrl>("NumCrtl"); // sic

    XSynthesisView View => xWidget<XSynthesisView>("GemView");

    /// <summary>
    /// How many of the chosen gem go into a single target, by the levels between them. It changes
    /// with either id.
    /// </summary>
    int Cost => GemRules.Price(GemController.GetLvById(m_gem_nextLv_id) - GemController.GetLvById(m_gem_id));

    public static void Show(string gem_id)
    {
        // The highest level is an ordinary case with a message of its own, as nothing lies above
        // it. Only levels outside the range are logged as an exception, and then no screen opens.
        var level = GemController.GetLvById(gem_id);
        if (!Features.CheckFeatureIsUnlock("GEM"))
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("GEM"));
        else if (level == GemController.GEM_MAX_LV)
            UIMgr.instance.ShowMessage("castle_tipsB3");
        else if (level is < 1 or > GemController.GEM_MAX_LV)
            GlobalManager.LogException(new ArgumentException($"lv > {GemController.GEM_MAX_LV} || lv <= 0"));
        else
            UIMgr.instance.ShowUI("GemComposeUI", JsonTree.Create("gem_id", gem_id));
    }

    public override void OnStart()
    {
        xButton("ComposeBtn").SetListener(_ => Compose());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // A value left from an earlier showing would keep Refresh from doing anything.
        m_gemAft = null;
        m_gem_id = e.ps.GetString("gem_id");
        m_gem_nextLv_id = GemController.GetNextLvId(m_gem_id);
        xSubObject("Mask").SetActive(false);
        UpdateGemInfo();
    }

    /// <summary>
    /// An animation that ends after this finds nothing to show.
    /// </summary>
    public override void OnClose(XEvent e) => m_gemAft = null;

    /// <summary>What is made shows when it has come together.</summary>
    protected override void Refresh()
    {
        if (m_gemAft is not null)
            return;
        // Both are noted first because UpdateUI puts the amount back to the most possible. If the
        // player had set 2 of 5, the 2 returns, but only while the same gem is chosen.
        var (gem, chosen) = (m_gem_id, Amount.Number);
        UpdateGemInfo();
        if (gem == m_gem_id && chosen > 0)
            Amount.Number = chosen;
    }

    /// <summary>
    /// Fills the strip of gems that can become better. When there are too few of the chosen one, the player says with which to go on: none
    /// comes back once it is part of another.
    /// </summary>
    void UpdateGemInfo()
    {
        var gems = GemController.Held(GemController.CanCompose);
        xSubObject("none").SetActive(gems.Count == 0);
        xWidget<XList>("GemList").Fill(gems, static (cell, gem) =>
        {
            // The name carries the gem's id, by which SetTab picks a cell and GemOnClick learns of
            // it.
            cell.Name = gem;
            var box = cell.GetComponent<XZemViewBox>()!;
            box.showCount = true;
            box.SetItem(gem, Bag.GetItemCount(gem));
        });
        // With an empty strip there is no cell to choose, so UpdateUI is called directly, for the
        // gem that m_gem_id still holds.
        if (gems.Count == 0)
        {
            UpdateUI();
            return;
        }
        var strip = xWidget<UICenterXListExtend>("GemInfo/Scroll View");
        strip.Init(GemOnClick, toggleType: UICenterXListExtend.ToggleType.Imprint);
        strip.SetTab(m_gem_id, Offset);
    }

    void GemOnClick(string gem)
    {
        var next = GemController.GetNextLvId(gem);
        // A higher target stays while there is enough for it.
        if (gem != m_gem_id || Bag.GetItemCount(gem) < Cost)
            m_gem_nextLv_id = next;
        // Set only after the test above, which needs the previous gem and reads Cost from it.
        m_gem_id = gem;
        UpdateUI();
    }

    void UpdateUI()
    {
        var held = Bag.GetItemCount(m_gem_id);
        View.SetViewBox(m_gem_nextLv_id, m_gem_id, held, XSynthesisView.Gems);
        // Whole targets only: 11 held at a Cost of 4 allow 2, and 3 gems are left over.
        Amount.SetMinMax(1, held / Cost);
        Amount.Number = held / Cost;
        xSubObject("ComposeBtn").SetPossible(held >= Cost);
        UpdateAttrView();
        UpdateTargets();
    }

    void UpdateAttrView()
    {
        xLabel("title/before").SetText(ZemItemController.GetItemName(m_gem_id));
        xLabel("title/after").SetText(ZemItemController.GetItemName(m_gem_nextLv_id));
        var (before, after) = (GemController.GetGemEffect(m_gem_id), GemController.GetGemEffect(m_gem_nextLv_id));
        // The lower gem's effects make the rows, and the higher one is read by the same keys.
        xWidget<XList>("content").Fill(before.Keys, (row, key) => row.GetComponent<Change>()!.Show(
            Localization.Get("buff_name_" + key), before.GetFloat(key), after.GetFloat(key),
            value => PropertyFormatMgr.FormatPropValue(key, (float)value)));
    }

    /// <summary>The levels that can be reached at once.</summary>
    void UpdateTargets()
    {
        // Highest first: a gem of level 2 with enough for levels 3 and 4 lists 4, then 3. A single
        // target needs no choice, so the button is hidden.
        var targets = GlobalManager.IS_NEW_MAP ? GemController.GetCurGemCanCompliseHighGem(m_gem_id) : [];
        xSubObject("SelectLvBtn").SetActive(targets.Count > 1);
        if (targets.Count < 2)
            return;
        var list = xWidget<XDropList>("SelectLvBtn");
        list.defaultIndex = targets.IndexOf(m_gem_nextLv_id);
        list.SetInfo(targets,
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name")
                .SetText(ZemItemController.GetItemName(choice.GetString("data"))),
            choice =>
            {
                var target = choice.GetString("data");
                xLabel("SelectLvBtn/value").SetText(ZemItemController.GetItemName(target));
                // UpdateUI fills this list anew, so without this stop a report of the target
                // already chosen could set it off again and again.
                if (target == m_gem_nextLv_id)
                    return;
                m_gem_nextLv_id = target;
                // Waits a frame, so that the list isn't refilled from within its own callback.
                NextFrameOnce(nameof(UpdateUI), _ => UpdateUI());
            });
    }

    void Compose()
    {
        if (Amount.Number == 0)
        {
            UIMgr.instance.ShowMessage("Maincity_135");
            return;
        }
        UIMgr.instance.PlaySound("sound/Compose_1");
        if (!GlobalManager.IS_NEW_MAP)
        {
            // This request counts the gems used up, not those made, hence the factor. The target
            // is the next level here, since UpdateTargets offers no other.
            Gems.GemCompose(Amount.Number * GemRules.Ratio, m_gem_id, WhileOpen(_ => CloseUI()), true);
            return;
        }
        var (from, to) = (GemController.GetLvById(m_gem_id), GemController.GetLvById(m_gem_nextLv_id));
        Gems.GemCompose(m_gem_id, to, Amount.Number, from, info =>
        {
            // Set before Receive changes the bag, since that change calls for a Refresh, which
            // must find it.
            m_gemAft = info.GetSubJsonTree("gemAft");
            GemController.Receive(m_gemAft, false);
            // Not wrapped in WhileOpen: the gems must reach the bag even when the screen has
            // closed. Only the animation is left out then.
            if (!IsActive())
            {
                m_gemAft = null;
                return;
            }
            xSubObject("Mask").SetActive(true);
            View.FlyToCenter(() =>
            {
                xSubObject("Mask").SetActive(false);
                // A quick hand asks twice before the first gems are there.
                if (m_gemAft is not { } made)
                    return;
                // Clearing it lets Refresh work again; UpdateGemInfo makes up for what was held
                // back meanwhile.
                m_gemAft = null;
                UITaskReward.ShowGetRewardsFlowToTopLeft(made);
                UpdateGemInfo();
            });
        });
    }
}
