namespace Crownmere;

/// <summary>Passes effects on to the friends around its unit when that dies.</summary>
public sealed class CurseSpreadEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart() => Listen(master, "die", Spread);

    void Spread(XEvent e)
    {
        foreach (var friend in FindAround(master.Position, TARGET_CAMP.MY_TREAM, prop.GetInt("num")))
            foreach (var id in prop.GetStringList("attach_effect_id"))
                Send("start_fx_id", sender, master.Position, friend, _ => AddObjectEffectTo(friend, id));
        Stop();
    }
}
