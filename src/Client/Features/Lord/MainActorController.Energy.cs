namespace Crownmere;

/// <remarks>The energy that marches and hunts cost. It comes back with time, up to a limit; draughts go beyond it.</remarks>
public sealed partial class MainActorController
{
    const int ShortestWait = 60;

    /// <summary>A point of energy is on its way, and will be told of.</summary>
    bool isExcuteEnergyDelay; // sic

    /// <summary>The most energy that draughts may bring.</summary>
    public int UseItemEnergy => ConfigManager.rules.GetInt("use_item_energy");

    public int maxEnergy => EnergyRules.Full(Tables, Buffs.GetTotalBuffValue("10_limit_energy"));

    public int energy => EnergyRules.At(Tables, Player.GetInt("last_energy"), Player.GetInt("last_energy_time"), Now,
        Buffs.GetTotalBuffValue("10_limit_energy"), EnergyHaste);

    /// <summary>Experience beyond the last level.</summary>
    public int Over_exp => Levels.GetKeysArray() is [.., var last] ? Math.Max(0, exp - Levels.GetInt(last)) : 0;

    /// <summary>The experience that he lacks for it.</summary>
    public long ExpToTop => Math.Max(0, Levels.GetInt64($"{maxLv}") - exp);

    /// <summary>The highest level that a lord can reach.</summary>
    public int maxLv => Levels.GetKeysArray() is [.., var last] ? int.Parse(last) : 0;

    static float EnergyHaste => Buffs.GetTotalBuffValue("10_recover_energy");

    public void SetEnergy(int value, int time) =>
        Player.UpdatePropertySet(new() { ["a_power"] = value, ["last_energy"] = value, ["last_energy_time"] = time });

    /// <summary>Tells all who show the energy as soon as the next point has come back, and again until it is full.</summary>
    public void UpdateEnergyEvent()
    {
        if (isExcuteEnergyDelay || energy >= maxEnergy)
            return;
        // What was spent just now comes back too.
        var passed = Math.Max(0, Now - Player.GetInt("last_energy_time"));
        var period = (int)Math.Min(int.MaxValue / 2, MathF.Round(EnergyRules.Period(Tables, EnergyHaste)));
        isExcuteEnergyDelay = true;
        CallInTime(Math.Max(ShortestWait, period == 0 ? 0 : period - passed % period) + 1, () =>
        {
            isExcuteEnergyDelay = false;
            UIMgr.instance.eventService.FireEvent(CommonEventName.Cal_Energy_Event);
            NextFrame(_ => UpdateEnergyEvent());
        });
    }

    void OnEnergyChanged(XEvent e) => UpdateEnergyEvent();
}
