namespace Crownmere.Server;

/// <summary>Keeps what follows from everything a player has: his permanent bonuses and his combat power.</summary>
public sealed class Standing(GameServer server)
{
    const int Digits = 6;

    /// <summary>Less than this is no change.</summary>
    const float Rounding = 2e-6f;

    /// <summary>Adds up anew and tells the client what has changed.</summary>
    public void Renew(Player player)
    {
        var buffs = new JsonTree();
        var power = 0L;
        var isWhole = server.Setbacks.ForAll(player, nameof(ActionGroup.AddBuffs), group =>
        {
            group.AddBuffs(player, buffs);
            power += group.Power(player);
        });
        MarchRules.Spread(buffs);
        // While a part of it can't be reckoned, he keeps what he had.
        if (!isWhole && player.State.GetSubJsonTree("update_buff") is { } before)
            (buffs, power) = (before, player.State.GetInt64("lord.sword"));

        foreach (var key in buffs.GetKeys())
            if (buffs[key] is float share)
                buffs[key] = MathF.Round(share, Digits);
        if (!IsSame(buffs, player.State.GetSubJsonTree("update_buff")))
        {
            player.State["update_buff"] = buffs;
            player.Push(ZemMsgNo.ACK_EFFECT, JsonTree.Create("update_buff", buffs.ToString()));
        }
        if (power != player.State.GetInt64("lord.sword"))
        {
            player.State.SetInt64("lord.sword", power);
            player.Push(ZemMsgNo.ACK_SYNC_SWORD, JsonTree.Create("sword", power));
        }
        server.Setbacks.ForAll(player, nameof(ActionGroup.Adjust), group => group.Adjust(player));
    }

    /// <summary>Saved fractions come back a little changed, which is no news.</summary>
    static bool IsSame(JsonTree buffs, JsonTree? known) =>
        known?.Count == buffs.Count && buffs.Keys.All(key =>
            MathF.Abs(known.GetFloat(key, float.NaN) - buffs.GetFloat(key)) < Rounding);
}
