namespace Crownmere;

/// <summary>The next gift for players who stay a while, or how long it is awaited; it hides when there is none. Its layout is the part "online_gift".</summary>
public sealed class OnlineGift : XUIBehaviour
{
    const int Online = 1, Ready = 1;

    Action? m_taken;

    /// <param name="taken">Runs when the player has taken the gift.</param>
    public void Show(Action taken)
    {
        m_taken = taken;
        Refresh();
        Activities.ViewAccumulateReward(null);
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("TakeBtn").SetListener(_ => Activities.TakeRewards(Online, _ =>
        {
            UIMgr.instance.PlaySound("sound/click_finish", OtherManager.Voice_Sound);
            Refresh();
            m_taken?.Invoke();
        }));
        RefreshOn("ViewAccumulateReward");
    }

    protected override void Refresh()
    {
        var gift = Player.GetSubJsonTree("ViewAccumulateReward.online_reward") ?? JsonTree.Empty;
        var id = gift.GetString("id");
        var festive = Now < Player.GetInt("themeActivity.reward_time") ? Player.GetSubJsonTree($"themeActivity.reward_online.task.{id}.reward") : null;
        var reward = festive ?? ConfigManager.GetConfig("d_reward_online", id)?.GetSubJsonTree("reward");
        gameObject.SetActive(reward is not null);
        if (reward is null)
            return;
        xWidget<XList>("rewards").Fill(reward.GetKeys(), (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item, reward.GetInt(item)));
        var isReady = gift.GetInt($"list.{id}.get") == Ready;
        xSubObject("TakeBtn").SetActive(isReady);
        xSubObject("label_countdown").SetActive(!isReady);
        if (!isReady)
            xWidget<XCountdown>("label_countdown").StartCountdown(gift.GetInt("last_time"), XCountdown.MODE.M_S, null);
    }
}
