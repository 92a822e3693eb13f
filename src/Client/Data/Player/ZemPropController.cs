namespace Crownmere;

/// <summary>
/// Keeps the player's data in step with the server: takes over what replies bring, and answers where the player is and how
/// rich.
/// </summary>
public sealed partial class ZemPropController : XActorBehaviour
{
    PropController? m_propCtrl;

    /// <summary>The last player who logged in.</summary>
    public static string uidk { get; private set; } = "";

    /// <summary>The player's alliance.</summary>
    public string gid => Props.GetString("group.gid");

    /// <summary>The kingdom that the player is in. Setting it changes the world map too.</summary>
    public int k
    {
        get => Props.GetInt("k");
        set
        {
            Props.SetInt("k", value, true, false);
            GlobalManager.MAP_ID = KingdomMap(value);
            gameObject.GetWorldController()?.UpdateAncientState();
        }
    }

    public int preKid => Props.GetInt("preKid");

    /// <summary>The kingdom that the player comes from.</summary>
    public int k_lord => Props.GetInt("lord.k");

    public bool isCrossServer => k_lord != k;

    /// <summary>Where the castle stands on the world map.</summary>
    public int x => Props.GetInt("x");

    public int y => Props.GetInt("y");

    public int level => Props.GetInt("lord.lv");

    PropController Props => m_propCtrl ??= gameObject.GetPropController();

    public override void OnStart()
    {
        base.OnStart();
        uidk = Props.GetString("uidk");
    }

    public void SyncDiamond(long curDiamond) => Props.UpdatePropertySet(new() { ["user_info.score.D"] = (int)curDiamond });

    public void UpdateBuffInfo(JsonTree? buff_info) => TakeCityBuff("buff_info", buff_info);

    public void UpdateLordBuff(JsonTree? lord_buff) => TakeCityBuff("lord_buff", lord_buff);

    /// <summary>Whether the player has so many diamonds. If not, type 1 says so and type 2 offers to buy some.</summary>
    public bool CheckDiamond(long v, int type)
    {
        if (Props.GetInt64("user_info.score.D") >= v)
            return true;
        if (type == 1)
            UIMgr.instance.ShowMessage("msg_code_2");
        else if (type == 2)
            gameObject.GetZemShopController().OfferDiamonds();
        return false;
    }

    void TakeCityBuff(string name, JsonTree? buff)
    {
        if (buff is not null)
            Props.UpdatePropertySet(new() { ["mainCityBuff." + name] = buff });
    }

    int KingdomMap(int kingdom) =>
        Props.GetSubJsonTreeList("serverInfo.server").Find(server => kingdom > 0 && server.GetInt("kid") == kingdom)?.GetInt("map_id", 1) ?? 1;
}

public static partial class GameObjectComponentEx
{
    public static ZemPropController GetZemPropController(this GameObject go) => go.GetComponent<ZemPropController>()!;
}
