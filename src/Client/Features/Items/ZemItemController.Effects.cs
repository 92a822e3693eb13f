/*
 * Carries the server's answer to a used item into the player's data and shows the gains.
 * AddActionEnergyData is the way in: it passes "extra" to helpers that write only when their own
 * values are there, so one method serves many kinds of items. EnergyAddByOverExp stands apart,
 * with a request and an answer of its own.
 */
namespace Crownmere;

/// <remarks>What a used item changes beside the bag.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>Takes over what a use brought and shows it.</summary>
    /// <param name="showItemFrame">The gains lie in a frame until the player takes them; else they fly off at once.</param>
    public void AddActionEnergyData(JsonTree? data, bool showItemFrame)
    {
        if (data is not { Count: > 0 })
            return;
        var extra = data.GetTree("extra");
        if (data.ContainsKey("syncItem"))
        {
            var changes = data.GetSubJsonTreeList("syncItem");
            // The first entry alone decides the kind. An empty list gives none, so no strength is
            // taken, but ShowGains still runs.
            TakeStrength(changes.Count > 0 ? TypeOf(changes[0].GetString("itemId")) : enItemType.none, extra);
            ShowGains(GainsOf(changes), showItemFrame);
        }
        TakeStones(extra);
        if (extra.ContainsKey("water"))
            Player.UpdatePropertySet(new()
            {
                ["churchView.water"] = extra.GetInt64("water"), ["churchView.water_btn"] = extra.GetInt64("water"),
            });
        else if (extra.GetString("avatar_box_id") is { Length: > 0 } frame)
            WearFrame(frame, extra.GetInt("avatar_end_time"));
    }

    /// <summary>Turns experience beyond the last level into energy.</summary>
    public void EnergyAddByOverExp(int exp, XCallbackFunc? cb) =>
        Ask("ItemAction.addPowerByOverExp", JsonTree.Create("exp", exp), info =>
        {
            Player.SetInt("lord.today_exchange", info.GetInt("today_exchange"), false);
            Player.SetInt("lord.exp", info.GetInt("lord_exp"), false);
            Lord.SetEnergy(info.GetInt("a_power"), info.GetInt("a_power_t"));
            // Comes last, so the callback finds experience and energy already updated.
            cb?.Invoke(info);
        });

    /// <summary>What was used may have mended the wall.</summary>
    void TakeStones(JsonTree? extra)
    {
        // The key's presence counts, not its value, so a wall at 0 is taken over too.
        if (extra?.ContainsKey("wall_hp") == true)
            Player.UpdatePropertySet(new()
            {
                ["wall_data.wall_info.hp"] = extra.GetInt("wall_hp"), ["wall_data.wall_info.fire_time"] = Now,
            });
    }

    void TakeStrength(enItemType used, JsonTree extra)
    {
        // An amount of 0 leaves the energy as it is; without a time of its own, the new amount
        // counts from now.
        if (used == enItemType.ENERGY_ADD && extra.GetInt("a_power") is not 0 and var energy)
            Lord.SetEnergy(energy, extra.GetInt("a_power_t", Now));
        // The level follows from the experience.
        if (used == enItemType.LORD_EXP && extra.GetInt("lordExp") is not 0 and var exp)
            Player.UpdatePropertySet(new() { ["lord.exp"] = exp });
    }

    static void ShowGains(JsonTree gains, bool showItemFrame)
    {
        if (gains.IsEmpty())
            UIMgr.instance.ShowMessage("event_item_success");
        else if (showItemFrame)
            UIShowItemFrame.ShowUI(gains);
        else
            UITaskReward.ShowGetRewardsFlowToTopLeft(gains);
    }

    void WearFrame(string frame, int end)
    {
        var changes = new JsonTree { ["lord.headBox"] = frame };
        var frames = Player.GetTree("avatarView.avatar_box_list");
        foreach (var old in frames.GetKeysArray().Where(old => frames.GetInt(old) == LookRules.InUse))
            changes[$"avatarView.avatar_box_list.{old}"] = LookRules.Owned;
        // Must follow the loop. If "a" is in use and is granted again, the loop marks it as owned
        // and this line puts it back in use.
        changes[$"avatarView.avatar_box_list.{frame}"] = LookRules.InUse;
        changes[$"avatarView.avatar_box_time_list.{frame}"] = end;
        Player.UpdatePropertySet(changes);
    }
}
