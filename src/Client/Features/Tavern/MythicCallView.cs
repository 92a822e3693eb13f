namespace Crownmere;

/// <summary>Reads what the tavern's state says of the mythic call: whether the stars call now, for whom, and what they bring.</summary>
/// <param name="lottery">The state, with the call under "mythic_call"; none while there is no call.</param>
public readonly struct MythicCallView(JsonTree? lottery)
{
    readonly JsonTree m_call = lottery?.GetSubJsonTree("mythic_call") ?? JsonTree.Empty;

    public string Index => m_call.GetString("cfg_index");

    /// <summary>The soul stone of the hero whom the player has chosen; "" for none.</summary>
    public string UserHero => m_call.GetString("user_hero");

    /// <summary>Until when nobody else can be chosen.</summary>
    public int ChoiceEnd => m_call.GetInt("user_hero_time");

    public int Start => m_call.GetInt("st");

    public int End => m_call.GetInt("et");

    public bool HasFreeDraw => m_call.Count > 0 && m_call.GetInt("free_num") == 0;

    /// <summary>All draws of this call, and the boxes that were opened for them.</summary>
    public int Draws => m_call.GetInt("num");

    public JsonTree Opened => m_call.GetTree("box");

    public int DrawsLeftToday => Math.Max(0, ConfigManager.GetTable("tolvar_rule").GetInt("luck_turn_limit") - m_call.GetInt("day_num"));

    public JsonTree Pool => ConfigManager.GetRow("hero_mythic_call", Index).GetTree("1");

    public JsonTree Prizes => MythicCall.Prizes(Pool, UserHero);

    /// <summary>The boxes by the draws that they take, with what they hold for this player.</summary>
    public BoxItem[] Boxes
    {
        get
        {
            var (main, chosen) = (GetMainHero(), UserHero);
            return
            [
                .. Targets.Select(target => new BoxItem
                {
                    id = target.Key, score = int.Parse(target.Key),
                    reward = MythicCall.Reward((target.Value as JsonTree)?.GetSubJsonTree("reward"), main, chosen),
                }),
            ];
        }
    }

    JsonTree Targets => ConfigManager.GetRow("hero_mythic_call_target", Index);

    /// <param name="unlockTip">Says why there is no call now.</param>
    public bool CheckMythicHeroState(out string unlockTip)
    {
        unlockTip = m_call.Count == 0 || Now >= End ? "msg_event_end" : Now < Start ? "activity_notStart" : "";
        return unlockTip == "";
    }

    public bool CheckMythicRecruitNum(int num) => DrawsLeftToday >= num;

    /// <summary>The soul stone of the hero who comes most often unless the player chooses another.</summary>
    public string? GetMainHero() => MythicCall.MainHero(Pool);

    public string? GetHeroStoneId() => UserHero != "" ? UserHero : GetMainHero();

    /// <summary>The draws that the next box takes, or the last one when all are reached.</summary>
    public int GetBoxLimit(out bool can_received)
    {
        (can_received, var limit) = (false, 0);
        foreach (var target in Targets.GetKeys())
        {
            limit = int.Parse(target);
            if (limit > Draws)
                break;
            can_received |= Opened.GetInt(target) == 0;
        }
        return limit;
    }
}
