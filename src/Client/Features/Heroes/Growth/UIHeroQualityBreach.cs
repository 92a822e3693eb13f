using System.Collections;

namespace Crownmere;

/// <summary>
/// The way of a hero with all stars to his next quality. Each step brings him nearer, and any of them may be the last: the further he
/// is, the sooner.
/// </summary>
public sealed class UIHeroQualityBreach : UIOverHero
{
    const int SlowFrames = 20, QuickFrames = 60;

    /// <summary>How long a step waits for the hero to show it; there may be none on the screen.</summary>
    const float LongestWait = 1;

    const string StepSound = "sound/click_B16_useexp";

    string heroId = "";
    int lastPower;
    Routine? m_steps;

    /// <summary>He has reached his next quality, and that is still to be celebrated.</summary>
    bool m_isThere;

    public UIHeroQualityBreach() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL, true);

    public static void Show(string heroId) => ShowOver(heroId, "HeroQualityBreachUI", JsonTree.Create("heroId", heroId));

    /// <summary>Opens the page over the small hero screen.</summary>
    public static void ShowMiniUI(string heroId) =>
        UIMgr.instance.ShowUI("HeroQualityBreachMiniUI", JsonTree.Create("heroId", heroId, "isMiniUI", 1));

    public override void OnStart()
    {
        xButton("OnceBreachBtn").SetListener(_ => Breach(HeroGrowth.OneStep));
        xButton("AutoBreachBtn").SetListener(_ => Breach(HeroGrowth.AllSteps));
        xButton("BreachBtn").SetListener(_ => Breach(HeroGrowth.AllSteps));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        heroId = e.ps.GetString("heroId");
        var hero = Heroes.GetHeroByID(heroId)!;
        var quality = hero.GetInt("quality", 1);
        (lastPower, m_isThere) = (hero.GetInt("sword"), false);
        xLabel("LastQuality").SetText(HeroController.QualityToName(quality, true));
        xLabel("CurQuality").SetText(HeroController.QualityToName(quality + 1, true));
        HeroChanges.Show(xWidget<XList>("MidInfo"), hero, (quality, hero.GetInt("star")), (quality + 1, 1), showAll: true);
        EnableButtons(true);
        ShowProgress(quality, hero.GetInt("brech"));
    }

    /// <summary>Whoever has seen enough of the steps still sees where they have led.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_steps?.Stop();
        HeroPage.TellPages(nameof(HeroPage.UpdateUI));
        if (!IsLeft || !m_isThere)
            return;
        if (viewData!.GetInt("isMiniUI") == 1)
            UIHeroQualityUpgrade.ShowMiniUI(heroId, lastPower);
        else
            UIHeroQualityUpgrade.Show(heroId, lastPower);
    }

    /// <summary>Medals may come while this shows. Steps that are still being shown go on.</summary>
    protected override void Refresh()
    {
        if (!m_isThere && m_steps is not { Done: false } && Heroes.GetHeroByID(heroId) is { } hero)
            ShowProgress(hero.GetInt("quality"), hero.GetInt("brech"));
    }

    void ShowProgress(int quality, int points)
    {
        var (step, area) = BreachRules.At(Tables, quality, points);
        if (step?.GetInt("train_limit") is not (> 0 and var goal))
            return;
        var bar = xWidget<Slider>("Progress");
        bar.Value = points / (float)goal;
        bar.gameObject.GetWidget<Label>("Label").SetText(XUtil.OutOf(points, goal));
        xLabel("BreachChanceTip").SetText(Localization.Get("H_Breach_tips2", Localization.Get($"H_Breach_probability_{area}")));

        var (item, count) = Price(step);
        xSubObject("BreachBtn").SetActive(count == 0);
        foreach (var paid in (ReadOnlySpan<string>)["labelContainer", "OnceBreachBtn", "AutoBreachBtn"])
            xSubObject(paid).SetActive(count > 0);
        if (count == 0)
            return;
        xWidget<Sprite>("labelContainer/ItemIcon").SetSpriteName(item);
        xLabel("labelContainer/label_curNum").SetText(XUtil.ToFormatString(Bag.GetItemCount(item), 1));
        var name = ZemItemController.GetItemName(item);
        xLabel("OnceBreachBtn/ItemCount").SetText($"{count} × {name}");
        xSubObject("AutoBreachBtn").SetPossible(Bag.GetItemCount(item) >= count);
    }

    static (string Item, int Count) Price(JsonTree? step) =>
        step?.GetSubJsonTree("train_consume") is { } price && price.GetKeysArray() is [.., var item] ? (item, price.GetInt(item)) : ("", 0);

    void Breach(int type)
    {
        var hero = Heroes.GetHeroByID(heroId)!;
        var (quality, points) = (hero.GetInt("quality"), hero.GetInt("brech"));
        var (item, count) = Price(HeroController.GetBreckCfg(quality, points));
        if (Bag.GetItemCount(item) < count)
        {
            if (type == HeroGrowth.OneStep && MilitaryItem.IsMade(item))
                UIMilitaryItemCompound.Show(heroId, item, 0);
            else if (type == HeroGrowth.OneStep)
                UIGetItem.Show("Item", item, null, count);
            else
                UIMgr.instance.ShowMessage("msg_code_8");
            return;
        }
        Heroes.BreachHero(type, heroId, lastPower, reply =>
        {
            EnableButtons(false);
            m_isThere = reply.GetBool("break_flag");
            m_steps = StartRoutine(ShowSteps(quality, points, reply.GetInt("add_times")));
        });
    }

    /// <summary>Shows step by step what the server has done at once.</summary>
    IEnumerator ShowSteps(int quality, int points, int steps)
    {
        // One notice for all: they rise one after another, and the last would come long after the steps.
        UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("H_Breach_tips5", steps));
        for (var i = 0; i < steps; i++)
        {
            var isShown = steps == 1;
            points += HeroController.GetBreckCfg(quality, points)?.GetInt("train_add") ?? 0;
            GlobalManager.main_actor.FireEvent(CommonEventName.Show_Breach_Anim, JsonTree.Create("times", 1,
                "framesPerSecond", steps == 1 ? SlowFrames : QuickFrames, "cb", (StdCallbackFunc)(() => isShown = true)));
            UIMgr.instance.PlaySound(StepSound, OtherManager.Voice_Sound);
            ShowProgress(quality, points);
            for (var end = Time.Now + LongestWait; !isShown && Time.Now < end;)
                yield return null;
        }
        if (m_isThere)
            CloseUI();
        else
            EnableButtons(true);
    }

    void EnableButtons(bool isEnabled)
    {
        foreach (var button in (ReadOnlySpan<string>)["OnceBreachBtn", "AutoBreachBtn", "BreachBtn"])
            xButton(button).IsEnabled = isEnabled;
    }
}
