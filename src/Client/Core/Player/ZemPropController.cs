namespace Crownmere;

/// <summary>
/// Keeps the player's data in step with the server: takes over what replies bring, and answers where the player is and how
/// rich.
/// </summary>
public sealed partial class ZemPropController : XActorBehaviour
{

    /// <summary>The last player who logged in.</summary>
    public static string uidk { get; private set; } = "";

    /// <summary>The player's alliance.</summary>
    public string gid => Player.GetString("group.gid");

    /// <summary>The kingdom that the player is in. Setting it changes the world map too.</summary>
    public int k
    {
        get => Player.GetInt("k");
        set
        {
            Player.SetInt("k", value, true, false);
            GlobalManager.MAP_ID = ServerListController.GetKingdomMapId(value);
            WorldMap?.UpdateAncientState();
        }
    }

    public int preKid => Player.GetInt("preKid");

    /// <summary>The kingdom that the player comes from.</summary>
    public int k_lord => Player.GetInt("lord.k");

    public bool isCrossServer => k_lord != k;

    /// <summary>Where the castle stands on the world map.</summary>
    public int x => Player.GetInt("x");

    public int y => Player.GetInt("y");

    public int level => Player.GetInt("lord.lv");

    public override void OnStart() => uidk = Player.GetString("uidk");

    public void UpdateBuffInfo(JsonTree? buff_info) => TakeCityBuff("buff_info", buff_info);

    public void UpdateLordBuff(JsonTree? lord_buff) => TakeCityBuff("lord_buff", lord_buff);

    /// <summary>Whether the player has so many diamonds. If not, type 1 says so and type 2 offers to buy some.</summary>
    public bool CheckDiamond(long v, int type)
    {
        if (Player.GetInt64("user_info.score.D") >= v)
            return true;
        if (type == 1)
            UIMgr.instance.ShowMessage("msg_code_2");
        else if (type == 2)
            Shop.OfferDiamonds();
        return false;
    }

    void TakeCityBuff(string name, JsonTree? buff)
    {
        if (buff is not null)
            Player.UpdatePropertySet(new() { ["mainCityBuff." + name] = buff });
    }
}

public static partial class GameObjectComponentEx
{
    public static ZemPropController GetZemPropController(this GameObject go) => go.GetComponent<ZemPropController>()!;
}
