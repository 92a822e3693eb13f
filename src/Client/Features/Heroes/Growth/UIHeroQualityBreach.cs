using System.Collections;

namespace Crownmere;

/// <summary>
/// The way of a hero with all stars to his next quality. Each step brings him nearer, and any of them may be the last: the further he
/// is, the sooner.
/// </summary>
public sealed class UIHeroQualityBreach : XUI
{
    const int Once = 1, AsFarAsPossible = 2;
    const int SlowFrames = 20, QuickFrames = 60;
    const float StepSeconds = 0.2f;

    string heroId = "";
    int lastPower;

    public UIHeroQualityBreach() => m_modal = MODAL_TYPE.MODAL;

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroQualityBreachUI", JsonTree.Create("heroId", heroId));

    public override void OnStart()
    {
        base.OnStart();
        xButton("OnceBreachBtn").SetListener(_ => Breach(Once));
        xButton("AutoBreachBtn").SetListener(_ => Breach(AsFarAsPossible));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.main_actor.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", false, "type", 1));
        heroId = e.ps.GetString("heroId");
        var hero = Heroes.GetHeroByID(heroId)!;
        var quality = hero.GetInt("quality", 1);
        lastPower = hero.GetInt("sword");
        xLabel("LastQuality").SetText(HeroController.QualityToName(quality, true));
        xLabel("CurQuality").SetText(HeroController.QualityToName(quality + 1, true));
        HeroChanges.Show(xWidget<XList>("MidInfo/list"), hero, (quality, hero.GetInt("star")), (quality + 1, 1));
        EnableButtons(true);
        ShowProgress(quality, hero.GetInt("brech"));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", true));
        RefreshHero();
    }

    static void RefreshHero()
    {
        UIMgr.instance.OnEvent("HeroUI", "UpdateUI");
        UIMgr.instance.OnEvent("HeroMiniUI", "UpdateUI");
    }

    void ShowProgress(int quality, int points)
    {
        if (HeroController.GetBreckCfg(quality, points) is not { } step || step.GetInt("train_limit") is not (> 0 and var goal))
            return;
        var bar = xWidget<Slider>("Progress");
        bar.Value = points / (float)goal;
        bar.gameObject.GetWidget<Label>("Label").SetText($"{points}/{goal}");
        xLabel("BreachChanceTip").SetText(Localization.Get("H_Breach_tips2", Localization.Get($"H_Breach_probability_{1 + (points * 4 / goal)}")));

        var (item, count) = Price(step);
        xWidget<Sprite>("labelContainer/ItemIcon").SetSpriteName(item);
        xLabel("labelContainer/label_curNum").SetText(XUtil.ToFormatString(Bag.GetItemCount(item), 1));
        xLabel("OnceBreachBtn/ItemCount").SetText($"{count} × {ZemItemController.GetItemName(ZemItemController.GetItemCfg(item) ?? JsonTree.Empty)}");
    }

    static (string Item, int Count) Price(JsonTree step) =>
        step.GetSubJsonTree("train_consume") is { } price && price.GetKeysArray() is [.., var item] ? (item, price.GetInt(item)) : ("", 0);

    void Breach(int type)
    {
        var hero = Heroes.GetHeroByID(heroId)!;
        var (quality, points) = (hero.GetInt("quality"), hero.GetInt("brech"));
        var (item, count) = Price(HeroController.GetBreckCfg(quality, points) ?? JsonTree.Empty);
        if (Bag.GetItemCount(item) < count)
        {
            UIGetItem.Show("Item", item, null, count);
            return;
        }
        EnableButtons(false);
        Heroes.BreachHero(type, heroId, lastPower, reply => StartRoutine(ShowSteps(quality, points, reply)));
    }

    /// <summary>Shows step by step what the server has done at once.</summary>
    IEnumerator ShowSteps(int quality, int points, JsonTree reply)
    {
        var steps = reply.GetInt("add_times");
        for (var i = 0; i < steps; i++)
        {
            points += HeroController.GetBreckCfg(quality, points)?.GetInt("train_add") ?? 0;
            GlobalManager.main_actor.FireEvent(CommonEventName.Show_Breach_Anim, JsonTree.Create("times", 1, "framesPerSecond", steps == 1 ? SlowFrames : QuickFrames));
            UIMgr.instance.PlaySound("sound/click_B16_useexp", OtherManager.Voice_Sound);
            UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("H_Breach_tips5", 1));
            ShowProgress(quality, points);
            yield return new WaitSeconds(StepSeconds);
        }
        EnableButtons(true);
        if (reply.GetBool("break_flag"))
        {
            CloseUI();
            UIHeroQualityUpgrade.Show(heroId, lastPower);
        }
    }

    void EnableButtons(bool isEnabled)
    {
        foreach (var button in (ReadOnlySpan<string>)["OnceBreachBtn", "AutoBreachBtn"])
            xButton(button).IsEnabled = isEnabled;
    }
}
