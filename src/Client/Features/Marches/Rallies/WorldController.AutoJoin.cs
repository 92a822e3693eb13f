namespace Crownmere;

/// <remarks>Soldiers who join the rallies of the player's allies by themselves, as he has told the server.</remarks>
public sealed partial class WorldController
{
    const string Setting = "group.autoMassJoinSetting", Rewards = "getJoinMassAwardInfo.award_num";

    /// <summary>
    /// "state" is 1 while it is on; "soldier", "type", "e_t" and "cur_queue_pos" say who joins what, until when, and after whom.
    /// </summary>
    public JsonTree GetAutoMassJoinSetting() => Player.GetSubJsonTree(Setting) ?? new();

    public bool IsOpenMassAutoJoin() => GetAutoMassJoinSetting().GetInt("state") == 1;

    public int AutoJoinMassEndTime() => GetAutoMassJoinSetting().GetInt("e_t");

    public int AutoJoinMassEqueueIndex() => GetAutoMassJoinSetting().GetInt("cur_queue_pos"); // sic

    /// <summary>How many rallies they have joined today.</summary>
    public int AutoJoinRewardTimes() => Player.GetInt(Rewards);

    public static int MaxAutoJoinRewardTimes() => ConfigManager.rules.GetInt("rally_lair_reward");

    public void GetAutoJoinMassSetting(UIEventCallback? cb = null) => Ask("GroupAction.GetAutoJoinMassSetting", null, reply =>
    {
        Learn(reply);
        cb?.Invoke(reply);
    });

    /// <param name="msg">"state", "type" and "soldier".</param>
    /// <param name="cb">Called when it is so.</param>
    public void SetAutoJoinMassSetting(JsonTree msg, UIEventCallback? cb = null) => Ask("GroupAction.AutoJoinMassSetting", msg, reply =>
    {
        UIMgr.instance.ShowMessage(msg.GetInt("state") == 1 ? "autoJoinTrue" : "closeAutoFalse");
        Learn(reply);
        UIMgr.instance.eventService.FireEvent("Update_Auto_Mass_State");
        cb?.Invoke(reply);
    });

    public void GetAutoJoinMassRewardData(UIEventCallback? cb = null) => Ask("GroupAction.getJoinMassAwardInfo", null, reply =>
    {
        Player.SetInt(Rewards, reply.GetInt("award_num"), true);
        cb?.Invoke(reply);
    });

    void Learn(JsonTree reply)
    {
        if (reply.GetSubJsonTree("autoMassJoinSetting") is { } setting)
            Player.UpdatePropertySet(new() { [Setting] = setting });
    }
}
