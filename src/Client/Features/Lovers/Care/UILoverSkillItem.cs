/*
 * Draws one skill and turns presses on its button into requests. SetInfo takes the state from the
 * lover's record, and ShowCosts works out what the next step costs. A press runs through OnPress,
 * then OnStep for each step while it is held, and at the end Train; a short press reaches Train
 * through OnTap instead. OnStep changes only what is seen, and the row shows true values again
 * when the parent calls SetInfo.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>One of a lover's skills. A tap trains one step; holding the button trains on and asks for all steps at once.</summary>
public sealed class UILoverSkillItem : XUIBehaviour
{
    const float HoldDelay = 0.5f, HoldEvery = 0.3f, TapSeconds = 5;
    const int TapsForHint = 3;
    const string StepSound = "sound/building_UP_public";

    UILoverSkill? xui;
    string LoverId = "", skillId = "";
    /// <summary>
    /// curV is the training done within the level and maxV what the level asks for. itemNum is the
    /// price of one step, or of the raise once trained; hasD4 is the stock of hearts when the
    /// button went down.
    /// </summary>
    int curV, maxV, itemNum, hasD4, _clickCount;
    double _lastClickTime;
    /// <summary>
    /// Set by the first held step. It tells the release that there is something to train, and the
    /// tap that it belongs to a hold.
    /// </summary>
    bool m_wasHeld;

    XHoldOnEx Hold => GetComponent<XHoldOnEx>()!;

    /// <summary>
    /// Switches the button's meaning: from here on it raises the level and costs the item under
    /// "need_talent" instead of hearts.
    /// </summary>
    bool IsTrained => curV >= maxV;

    public override void OnStart()
    {
        var button = xSubObject("btn");
        Listener.Get(button).Press = (_, pressed) => OnPress(pressed);
        button.SetListener(_ => OnTap());
        xButton("resetBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("reset_skill_02",
            () => Lovers.RequestResetSkill(LoverId, skillId), tip: "reset_skill_01"));
    }

    public void SetInfo(string loverId, JsonTree skill, UILoverSkill uILoverSkill)
    {
        (xui, LoverId) = (uILoverSkill, loverId);
        (skillId, var needed) = LoverController.LastOf(skill);
        var isOpen = (Lovers.GetGirlInfo(loverId)?.GetInt("D2") ?? 0) >= needed;
        var info = Lovers.GetGirlSkillInfo(loverId, skillId);
        (var level, curV) = isOpen ? (info.GetInt("lv"), info.GetInt("culture")) : (1, 0);
        // At level 4 these are the rows for 4, 5 and 6. A missing next row means the highest
        // level; a missing row after it leaves Range with a single value.
        var now = LoverController.GetSkillCfg(skillId, level, curV);
        var next = LoverController.GetSkillCfg(skillId, level + 1, 0);
        var after = LoverController.GetSkillCfg(skillId, level + 2, 0);
        var canRise = isOpen && next is not null;
        xWidget<Sprite>("picture").SetSpriteName("lover_" + skillId);
        xLabel("skillName").SetText($"{Localization.Get(now?.GetString("skill_name") ?? "")} {BuildingStars.Level(level)}");
        xLabel("curValue").SetText($"{LoverController.GetBuffName(now)} {Tints.Better}{LoverController.GetBuffValue(now, true)}[-]");
        xSubObject("nextValue").SetActive(next is not null);
        if (next is not null)
            xLabel("nextValue").SetText($"{Localization.Get("lover_40")} {Tints.Better}{Range(next, after)}[-]");
        // Offered once there is something to lose, from level 2 or with any training, and as long
        // as this skill has not been reset.
        xSubObject("resetBtn").SetActive(isOpen && (level > 1 || curV > 0) && Lovers.GetSkillResetTimes(loverId, skillId) == 0);
        foreach (var part in (ReadOnlySpan<string>)["btn", "progress"])
            xSubObject(part).SetActive(canRise);
        xSubObject("state").SetActive(!canRise);
        xLabel("state").SetText(isOpen ? Localization.Get("word_maxLevel") : Localization.Get("change_clothe_4", needed));
        if (canRise)
            ShowCosts(LoverController.GetSkillCosts(now));
    }

    /// <summary>
    /// curV is a float so that 3 of 10 gives 0.3 and not 0. Without a maximum the bar is full,
    /// which also avoids a division by zero.
    /// </summary>
    public void SetProgress(float curV, int maxV)
    {
        xLabel("proValue").SetText($"{curV.ToString(CultureInfo.CurrentCulture)}/{maxV}");
        xWidget<Slider>("progress").Value = maxV > 0 ? curV / maxV : 1;
    }

    /// <summary>The next level begins at one value and ends where the one after it begins.</summary>
    static string Range(JsonTree next, JsonTree? after)
    {
        if (after is null)
            return LoverController.GetBuffValue(next, true);
        var sign = next.GetInt("judge") == 1 ? "+" : "-";
        return $"{sign}{LoverController.GetBuffValue(next, false)} – {LoverController.GetBuffValue(after, false)}";
    }

    void ShowCosts(JsonTree costs)
    {
        // Must be set before IsTrained is asked below, since that compares curV with it.
        maxV = costs.GetInt("train");
        SetProgress(curV, maxV);
        (var item, itemNum) = LoverController.LastOf(costs.GetSubJsonTree(IsTrained ? "need_talent" : "train_consume"));
        var owned = IsTrained ? Bag.GetItemCount(item) : xui?.GetD4() ?? 0;
        xWidget<PriceTag>("btn").Show(ZemItemController.GetItemIcon(item), itemNum, owned >= itemNum);
        xLabel("does").SetTextKey(IsTrained ? "lover_raise" : "lover_train");
    }

    void OnPress(bool pressed)
    {
        // The stock is fixed here, because OnStep subtracts all steps since the press from it each
        // time.
        if (pressed)
            (hasD4, m_wasHeld) = (xui?.GetD4() ?? 0, false);
        // Whoever lets go has trained what he saw. Before the first step that is nothing yet.
        Hold.SetHoldOnListener(pressed, HoldDelay, HoldEvery, new(this, OnStep), new(this, ps =>
        {
            if (m_wasHeld)
                Train(ps.GetInt("times") - 1);
        }));
    }

    /// <summary>Shows one step more, as long as the hearts last.</summary>
    void OnStep(JsonTree ps)
    {
        var steps = ps.GetInt("times");
        m_wasHeld = true;
        if (IsTrained)
        {
            Hold.SetEnd();
            return;
        }
        UIMgr.instance.PlaySound(StepSound, OtherManager.Voice_Building_Task);
        // times counts from the press, not from the last step. With 100 hearts at 30 each, step 3
        // leaves 10.
        var left = hasD4 - steps * itemNum;
        if (left >= 0)
        {
            xui?.SetD4Label(left);
            SetProgress(curV + steps, maxV);
        }
        // Ends the hold as soon as one more step could not be paid, as with 10 left at 30 each, or
        // the level is full: from 8 of 10, that is step 2.
        if (left < itemNum || curV + steps >= maxV)
            Hold.SetEnd();
    }

    /// <summary>
    /// A raise goes one level at a time, so steps counts only while there is training left.
    /// </summary>
    void Train(int steps)
    {
        if (IsTrained)
            Lovers.RequestSkillLvUp(LoverId, skillId);
        else
            Lovers.RequestSkillAdd(LoverId, skillId, steps);
    }

    /// <summary>One step. Whoever taps again and again learns that he can hold the button.</summary>
    void OnTap()
    {
        // The click that follows a hold is swallowed, or it would train one step on top of those
        // already asked for.
        if (m_wasHeld)
        {
            m_wasHeld = false;
            return;
        }
        Train(1);
        // The request has gone out by now; just the sound and the hint are left out for a raise or
        // when the hearts do not suffice.
        if (IsTrained || hasD4 < itemNum)
            return;
        UIMgr.instance.PlaySound(StepSound, OtherManager.Voice_Building_Task);
        // The time is that of the first tap in a row and does not move with later ones. Taps at
        // 10, 12 and 14 s bring the hint; at 10, 12 and 16 s the third starts a new row.
        if (_lastClickTime > 0 && Time.Now <= _lastClickTime + TapSeconds)
            _clickCount++;
        else
            (_clickCount, _lastClickTime) = (1, Time.Now);
        if (_clickCount < TapsForHint)
            return;
        UIMgr.instance.ShowMessage("practice_longPress");
        (_clickCount, _lastClickTime) = (0, 0);
    }
}
