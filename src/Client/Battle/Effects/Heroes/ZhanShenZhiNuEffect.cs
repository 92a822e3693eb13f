namespace Crownmere;

/// <summary>Lets a number that the battle keeps for its unit grow and grow.</summary>
public sealed class ZhanShenZhiNuEffect(JsonTree prop) : PulseEffect(prop, prop.GetFloat("interval"))
{
    protected override void Pulse()
    {
        var type = prop.GetString("numeric_type");
        master.GetCombatController().skillTempProps.AddFloat(type, LevelValue);
        master.GetAvatarController().FlowBuffText(type, true, "", LevelValue);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsTimeOver)
            Stop();
    }
}
