using System.Collections;

namespace Crownmere;

/// <remarks>
/// Donations. A tap gives once. While the button for goods is held, one donation after the other shows, in batches whose luck
/// the server has told beforehand; what was shown is sent at the end of a batch, or when the player lets go.
/// </remarks>
public sealed partial class UIStrongestUnionTechOperation
{
    const float PER_TIMES = 0.5f, JumpSeconds = 0.2f;

    int donate_num, cur_point;

    /// <summary>Donations that were shown and not sent yet.</summary>
    int m_pre_donate_index;

    double press_time;

    /// <summary>The button for goods is held, and something has changed meanwhile that isn't shown yet.</summary>
    bool m_isHeld, m_isBehind;

    Routine? m_running;

    string Good => Row.GetSubJsonTree("need_res")?.GetKeys().FirstOrDefault() ?? "";

    /// <summary>Each donation of the day costs more than the last.</summary>
    int Price => DonationRules.Diamonds(Tables, serverInfo.GetInt("d_donate_num"));

    void WireDonations()
    {
        xButton("btn_give1").SetListener(_ =>
            Shop.UseDiamond(Price, () => Donate(DonationRules.WithDiamonds),
                ZemShopController.EUseDiamondTipFlag.UNION_TECH_DONATE, "union_donate_ask"));
        xSubObject("btn_give2").SetPressListener((_, isDown) =>
        {
            if (!isDown || m_isHeld)
            {
                StopDonateResource();
                return;
            }
            (press_time, m_isHeld) = (Time.Now, true);
            m_running = StartRoutine(HoldOnDonate());
        });
        xButton("btn_give2").SetListener(_ =>
        {
            if (Time.Now - press_time < PER_TIMES)
                OnDonateResource();
        });
        xButton("btn_spare").SetListener(_ => OnDonateResource());
    }

    void ShowDonating()
    {
        var (row, most) = (Row, DonationRules.Most(Tables));
        var isHighest = GetState() == States.Max;
        xWidget<Slider>("exp_progress").Value = isHighest ? 1 : Needed > 0 ? (float)cur_point / Needed : 0;
        xLabel("exp_progress/Label").SetText(isHighest ? Localization.Get("union_study_highest") : XUtil.OutOf(cur_point, Needed));
        xWidget<Sprite>("POINT_T").SetSpriteName(IsSkill ? "POINT_E" : "POINT_T");
        xLabel("get1").SetText($"+{row.GetInt(IsSkill ? "add_POINT_E" : "add_POINT_T"):N0}");
        xLabel("get2").SetText($"+{row.GetInt("add_POINT_P"):N0}");
        xWidget<PriceTag>("btn_give1").Show("D", Price);
        ShowPrice("btn_give2");
        xSubObject("res_buy_wait").SetActive(donate_num < 1);
        xLabel("res_buy_times").SetText(donate_num < 1 ? "" : Localization.Get("union_donations_left", donate_num, most));
        xWidget<XCountdown>("res_buy_wait").stringFormatStr = Localization.Get("clanTech_tips1");
        var next = Math.Max(1, serverInfo.GetInt("donate_last_time"));
        if (donate_num < 1)
            xWidget<XCountdown>("res_buy_wait").StartCountdown(next, AskAgain);
        else if (donate_num < most)
            TimerMgr.instance.SetEndTimeTimer(this, nameof(donate_num), Now + next, ComeBack);
    }

    /// <summary>What a donation costs, on the button for it.</summary>
    void ShowPrice(string button)
    {
        xWidget<PriceTag>(button).Show(Good, Row.GetInt64("need_res." + Good));
        xButton(button).IsEnabled = donate_num > 0;
    }

    /// <summary>One more donation is possible, or an ally has given some. What the player gives just now is counted first.</summary>
    void ComeBack()
    {
        m_isBehind = m_isHeld;
        if (IsActive() && !m_isHeld)
            AskAgain();
    }

    IEnumerator HoldOnDonate()
    {
        yield return new WaitSeconds(PER_TIMES);
        StartDonateResource();
    }

    void StartDonateResource()
    {
        if (!m_isHeld || GetState() is not (States.Donating or States.Max))
            return;
        if (donate_num <= 1 || !CheckDonate())
        {
            StopDonateResource();
            OnDonateResource();
            return;
        }
        Alliance.ReqPreDonate(Math.Min(donate_num, DonationRules.AtOnce), WhileOpen(reply =>
        {
            if (m_isHeld)
                m_running = StartRoutine(PlayDonateAnimation(reply.GetIntList("hit_list")));
        }));
    }

    IEnumerator PlayDonateAnimation(List<int> luck)
    {
        foreach (var times in luck)
        {
            if (!CheckDonate() || cur_point >= Needed && GetState() != States.Max)
                break;
            m_pre_donate_index++;
            donate_num--;
            cur_point += times * Row.GetInt(IsSkill ? "add_POINT_E" : "add_POINT_T");
            ShowLuck(times);
            ShowDonating();
            yield return new WaitSeconds(PER_TIMES);
        }
        SendShown(StartDonateResource);
    }

    void StopDonateResource()
    {
        m_isHeld = false;
        m_running?.Stop();
        SendShown(null);
        // An ally may have filled it, and then nothing of that was taken.
        if (m_isBehind)
            ComeBack();
    }

    void SendShown(Action? then)
    {
        var count = m_pre_donate_index;
        m_pre_donate_index = 0;
        if (count > 0)
            Alliance.ReqTechDoDonate(DonationRules.WithGoods, techid, type, count, _ => then?.Invoke());
    }

    void OnDonateResource()
    {
        if (CheckDonate())
            Donate(DonationRules.WithGoods);
        else if (donate_num > 0)
            UIMgr.instance.ShowMessage("msg_code_1412");
    }

    void Donate(int kind) => Alliance.ReqTechDoDonate(kind, techid, type, 1, WhileOpen(reply =>
    {
        // What is full has no bar any more.
        if (GetState() == States.Upgradeable)
            UIFlowTip.FlowTip(Vector3.Zero, $"{ZemItemController.GetItemName("GROUP_GOLD")} +{Row.GetInt("add_POINT_P"):N0}");
        else
            ShowLuck(reply.GetInt("multiple"));
    }));

    /// <summary>Whether the player may donate and has what it takes, with what was shown and not paid yet.</summary>
    bool CheckDonate() => donate_num > 0 && Row.GetSubJsonTree("need_res") is { Count: > 0 } cost
        && cost.GetKeys().TrueForAll(good => Lord.GetRes(good) >= cost.GetInt64(good) * (m_pre_donate_index + 1));

    /// <summary>Lets the number of times that a donation counts jump out of the bar.</summary>
    void ShowLuck(int times)
    {
        UIMgr.instance.PlaySound("sound/union_tech_donate");
        var mark = xSubObject("luck");
        xLabel("luck").SetText($"×{times}");
        mark.SetActive(true);
        mark.LocalScale = Vector3.One;
        TweenScale.Begin(mark, JumpSeconds, new(2)).SetOnFinished(() =>
            TweenScale.Begin(mark, JumpSeconds, Vector3.One).SetOnFinished(() => mark.SetActive(false)));
    }
}
