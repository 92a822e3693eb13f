namespace Crownmere;

/// <summary>The player's VIP level and its daily present.</summary>
public sealed partial class VIPController : XActorBehaviour
{
    public int lv() => Player.GetInt("user_info.vip_lv");

    /// <summary>Today's present still waits.</summary>
    public bool CheckReceiveVipReward() => lv() > 0 && Player.GetInt("vipView.reward_dayOff") == 0;
}
