namespace Crownmere;

/// <summary>Tells the types of effects apart and creates the common ones.</summary>
public static class FxHelper
{
    public static bool IsFlyFx(string fxType) => fxType is "fly" or "fly_surround" or "spline_fly" or "fly_chain";

    public static bool IsChainFx(string fxType) => fxType is "chain_many" or "chain";

    public static bool IsFallFx(string fxType) => fxType == "fall";

    public static bool IsFlyColliderFx(string type) => type == "fly_collider";

    public static bool IsFlyColliderFx(JsonTree? fxCfg) => throw new NotImplementedException();

    /// <summary>Sends an effect from a unit or point to another; none when effects of this type don't fly.</summary>
    public static GameObject? CreateFlyFx(string fxID, GameObject? src_object, Vector3 src_pos, GameObject? target, Vector3 tgt_pos) =>
        throw new NotImplementedException();

    /// <summary>Shows an effect at a point of the scene.</summary>
    public static GameObject? CreateSceneFx(string fxID, Vector3 pos, GameObject? m_sender) => throw new NotImplementedException();
}
