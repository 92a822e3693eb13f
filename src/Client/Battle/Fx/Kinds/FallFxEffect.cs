using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>Lets something fall to the ground: looks for the place below and sends a <see cref="FlyFxEffect"/> there.</summary>
public sealed class FallFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        gameObject.Position = Point("src_pos");
        var origin = gameObject.Position + Vector3.UnitY * ps.GetFloat("height");
        var (callback, userdata) = (ps.GetEventCallback("on_hit"), ps.GetObject("userdata"));

        // The flight reads the same column as the angle of its arc, so here a degree counts as a small part of one.
        var (sin, cos) = MathF.SinCos(ps.GetFloat("angle") * MathF.Pow(MathF.PI / 180, 2));
        if (GlobalManager.RaycastTerrain(new SceneRay(origin, new(0, -cos, -sin)), out var hit) is not null)
        {
            var flight = JsonTree.Create("fx_id", ps.GetString("fx_id"), "sender", m_sender, "src_pos", origin,
                "tgt_pos", hit + Vector3.UnitY * 0.1f, "type", "fly", "speed", ps.GetFloat("speed", 8));
            if (callback is not null)
            {
                flight.SetEventCallback("on_hit", callback);
                flight.SetObject("userdata", userdata);
            }
            ObjectBuilder.CreateFxEffect(flight);
        }
        else
        {
            var scene = GlobalManager.currentScene?.GetString("scene_name") ?? "unknown";
            GlobalManager.LogError($"fall fx can not RaycastTerrain:scene name {scene} unit_pos:{origin}");
            callback?.Invoke(XEvent.Create("on_hit", "userdata", userdata));
        }
        OnPlayOver();
    }
}
