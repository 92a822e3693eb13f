namespace Crownmere;

/// <remarks>Gifts for being here, and the wheel for lords who buy.</remarks>
public sealed partial class ZemActivityController
{
    internal const string NoobView = "noobView", GemLottery = "gemLotteryView";

    const string LoginDays = "login_days", LoginGifts = "login_days_fn", NoobDays = NoobView + "." + LoginDays;

    /// <summary>Takes the gift of one of the first days.</summary>
    public void GetNoobReward(int index, UIEventCallback? cb) => Gain("FeedAction.getNoobReward", JsonTree.Create("index", index), info =>
    {
        ShowNoobReward(index);
        cb?.Invoke(info);
    });

    /// <summary>Marks such a gift as taken.</summary>
    public void ShowNoobReward(int index)
    {
        var view = Player.GetSubJsonTree(NoobView) ?? new();
        view.SetInt($"state.{index}", RewardState.Taken);
        Player.UpdatePropertySet(new() { [NoobView] = view });
    }

    /// <summary>Counts the days on while the player is here at midnight.</summary>
    public void UpdateNoobViewLoginDay() => TimerMgr.instance.SetDelayTimer(this, nameof(UpdateNoobViewLoginDay),
        TimeMgr.instance.GetNextDayStartTimeStamp() - Now, () =>
        {
            Player.SetInt(NoobDays, Player.GetInt(NoobDays) + 1, true);
            UpdateLoginDay();
            UpdateNoobViewLoginDay();
        });

    /// <summary>Counts one more day, which may bring one of the greater gifts.</summary>
    public void UpdateLoginDay()
    {
        var days = Player.GetInt(LoginDays) + 1;
        Player.SetInt(LoginDays, days, true);
        if (Player.GetTree(LoginGifts).GetKeys().Find(id => Player.GetInt($"{LoginGifts}.{id}") == 0
            && ConfigManager.GetConfig("payment_login", id) is { } row && row.GetInt("condition_day") <= days) is { } next)
            Player.SetInt($"{LoginGifts}.{next}", RewardState.Ready, true);
    }

    /// <summary>Whether one of the greater gifts is left.</summary>
    public bool CheckLoginInsIsOpen() => Features.CheckFeatureIsUnlock("TOTALLOGIN") && HasLoginGifts;

    public void GetGemLotteryView(UIEventCallback? cb) => ActivityController.AskFor(GemLottery, "FeedAction.gemLotteryView", null, cb);

    /// <summary>Turns the wheel. What it brings is shown by whoever asks, when the wheel stands still.</summary>
    public void GemLotteryDraw(UIEventCallback? cb) => Ask("FeedAction.gemLotteryDraw", null, cb);

    /// <summary>Whether the wheel is there and can still turn.</summary>
    public bool GemLotteryIsOpen() =>
        !CrossWar.IsJoinCrossWar() && Player.GetSubJsonTree(GemLottery) is { } view && view.GetInt("is_see") == 1
            && view.GetInt("start_time") <= Now && Now <= view.GetInt("end_time") && view.GetInt("draw_num") < view.GetInt("max_draw_num");

    /// <summary>Special guests may link their phone, and have a present for it once.</summary>
    public bool BindPhoneIsOpen() =>
        Features.CheckFeatureIsUnlock("VIP_BINDING") && Player.GetInt("binding_data.phonebind") != RewardState.Taken;

    static bool HasLoginGifts => Player.GetSubJsonTree(LoginGifts) is { } gifts
        && gifts.GetKeys().Exists(day => gifts.GetInt(day) != RewardState.Taken);

    static bool IsNoobGiftReady() => ConfigManager.GetTable("payment_login_novice").Any(static gift =>
        gift.Value is JsonTree row && Player.GetInt($"{NoobView}.state.{gift.Key}") != RewardState.Taken
            && row.GetInt("condition") <= Player.GetInt(NoobDays));

    static bool IsLoginGiftReady() => Activities.CheckLoginInsIsOpen()
        && Player.GetSubJsonTree(LoginGifts)!.GetKeys().Exists(static id =>
            Player.GetInt($"{LoginGifts}.{id}") switch
            {
                RewardState.Ready => true,
                0 => ConfigManager.GetConfig("payment_login", id) is { } row && row.GetInt("condition_vip") <= Lord.vip_level,
                _ => false,
            });

    static bool CanTurnWheel() => Activities.GemLotteryIsOpen()
        && Player.GetInt(GemLottery + ".divine_num") >= Player.GetInt(GemLottery + ".divine_num_add");

    sealed class WelcomeDots : IEventDots
    {
        const int SpecialGuest = 16;

        public IEnumerable<EventDot> Dots =>
        [
            new("celebration.novice", "CELEBRATION", NoobView, IsNoobGiftReady),
            new("celebration.loginIns", "TOTALLOGIN", $"{LoginGifts} user_info.vip_lv", IsLoginGiftReady),
            new("celebration.gemLottery", "CELEBRATION", GemLottery, CanTurnWheel),
            new("celebration.VIP_BINDING", "VIP_BINDING", "binding_data.phonebind svip_lv", static () =>
                Player.GetInt("svip_lv") > SpecialGuest && Player.GetInt("binding_data.phonebind") != RewardState.Taken),
        ];
    }
}
