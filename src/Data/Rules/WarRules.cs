namespace Crownmere;

/// <summary>What a war changes at home.</summary>
public static class WarRules
{
    /// <summary>What is left of the price of healing while kingdoms fight each other or for the empire.</summary>
    /// <param name="state">The player's data.</param>
    /// <param name="isInEmpire">His city stands in the empire.</param>
    /// <param name="end">When that ends; 0 without a war.</param>
    public static float CureRate(ITables tables, JsonTree state, long now, bool isInEmpire, out long end)
    {
        end = state.GetInt64("crossWarView.end_time");
        if (state.GetInt64("crossWarView.open_time") is >= 1 and var start && start <= now && now < end)
            return tables["tolvar_rule"].GetFloat("cross_war_cure", 1);
        end = state.GetInt64("empireView.end_time");
        if (now < end && IsGoddessHere(tables, state, now, isInEmpire))
            return tables["tolvar_rule"].GetFloat("empire_cure_discount", 1);
        end = 0;
        return 1;
    }

    /// <summary>Some time after a war for the empire the goddess is there for all who took part, later only in the empire itself.</summary>
    public static bool IsGoddessHere(ITables tables, JsonTree state, long now, bool isInEmpire) =>
        state.GetBool("empireView.isInEmpire") && (isInEmpire || state.GetInt64("empireView.pk_end_time") is >= 1 and var end
            && end + tables["tolvar_rule"].GetInt64("empire_recovery_time") >= now);
}
