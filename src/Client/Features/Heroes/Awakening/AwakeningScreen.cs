/*
 * Carries the course of an awakening for the screens that inherit it. OnShow finds the hero and
 * his awakening, UpdateUI fixes the level to show, and ShowPrice, for subclasses to call, dresses
 * a button with price, tip and click. A click goes through a check, the subclass's Question and
 * SetHeroAwakeUp to OnAwake, which redraws.
 */
namespace Crownmere;

/// <summary>What both screens of a hero's awakening share: whom they are about, the price, and the waking.</summary>
public abstract class AwakeningScreen : XUI
{
    protected string m_heroId = "", m_awakeId = "";
    protected int m_awake_lv;
    protected bool m_maxLvPreview;

    protected AwakeningScreen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Asks before the price is paid.</summary>
    protected abstract string Question { get; }

    protected int Highest => AwakeningTable.GetAwakeMaxLevel(m_awakeId);

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show(0, Localization.Get("word_Exclusive_awakening_desc"), "word_ruleDescription"));
        xButton("previewBtn").SetListener(_ => UpdateUI(!m_maxLvPreview));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_heroId = e.ps.GetString("heroId");
        m_awakeId = ConfigManager.GetRow("hero", m_heroId).GetString("ur_gift1");
        UpdateUI(false);
    }

    /// <param name="maxLvPreview">Shows how it will all end.</param>
    public virtual void UpdateUI(bool maxLvPreview)
    {
        m_maxLvPreview = maxLvPreview;
        // In the preview this is the highest level and not the hero's own; a hero without server
        // data counts as 0.
        m_awake_lv = maxLvPreview ? Highest : Heroes.GetHeroServerDataByID(m_heroId)?.GetInt("awake_lv") ?? 0;
        xLabel("Label2").SetText(HeroController.NameOf(m_heroId));
    }

    /// <summary>
    /// Keeps the preview as it is, while OnShow always begins without it.
    /// </summary>
    protected override void Refresh() => UpdateUI(m_maxLvPreview);

    /// <summary>A button that wakes the hero at once, with what the next level costs.</summary>
    protected void ShowPrice(GameObject button)
    {
        // Needs the m_awake_lv that UpdateUI has set: at level 2 the price is read from level 3.
        var next = AwakeningTable.Level(m_awakeId, m_awake_lv + 1);
        var (item, cost) = (next.GetString("cost_item"), next.GetInt("cost_num"));
        var owned = Bag.GetItemCount(item);
        button.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(item));
        button.GetWidget<Label>("Num").SetText($"{Tints.Plain}{XUtil.OutOf(owned, cost, Tints.Worse)}[-]");
        ShowTip(button);
        button.SetListener(_ =>
        {
            // Checked anew at the click, since the bag may have changed after the button was
            // drawn. Nothing is asked of Heroes before the player agrees.
            if (Heroes.CheckHeroAwakeUp(m_heroId, true, true))
                UIMgr.instance.ShowOKCancelMessageBox(Question, () => Heroes.SetHeroAwakeUp(m_heroId, OnAwake));
        });
    }

    protected void ShowTip(GameObject button)
    {
        var canAwake = Heroes.CheckHeroAwakeUp(m_heroId, false, false);
        button.GetElement("tip").SetActive(canAwake);
        button.SetPossible(canAwake);
    }

    void OnAwake(JsonTree reply)
    {
        UIMgr.instance.ShowMessage("dragonSignSu");
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        // The reply may come after the screen has closed; message and rewards still appear, but
        // there is nothing to redraw.
        if (gameObject.Active)
            Refresh();
    }
}
