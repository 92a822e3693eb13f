namespace Crownmere;

/// <summary>The player's bonuses, such as faster marches or richer fields. Most are fractions: 0.25 is a quarter more.</summary>
public sealed partial class ZemBuffController : XActorBehaviour
{
    PropController Player => gameObject.GetPropController();

    /// <summary>A permanent bonus.</summary>
    public float GetBuffValue(string buffKey) => Player.GetFloat($"update_buff.{buffKey}");

    /// <summary>The sum of a bonus's parts that run for a time.</summary>
    public float GetTimeBuffValue(string buffKey) => Player.GetSubJsonTreeList($"time_buff.{buffKey}")
        .Where(buff => buff.GetInt64("endTime") > TimeMgr.instance.GetTimeStamp()).Sum(buff => buff.GetFloat("add"));

    /// <summary>A whole bonus as it works now.</summary>
    public float GetTotalBuffValue(string buffKey) => GetTimeBuffValue(buffKey) + GetBuffValue(buffKey);
}

public static partial class GameObjectComponentEx
{
    public static ZemBuffController GetZemBuffController(this GameObject go) => go.GetComponent<ZemBuffController>()!;
}
