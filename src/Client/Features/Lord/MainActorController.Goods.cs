namespace Crownmere;

/// <remarks>What the lord owns: resources, currencies and his standing as a customer.</remarks>
public sealed partial class MainActorController
{
    public JsonTree? resources => Player.GetSubJsonTree("user_info.score");

    public long diamond => GetRes("D");

    public long recharge_diamond => diamond;

    public long gold => GetRes("G");

    public long money => gold;

    public long rice => GetRes("R");

    public long wood => GetRes("W");

    public long iron => GetRes("I");

    public long stone => GetRes("S");

    public long D_R => Score("D_R");

    public long M => Score("M");

    public long Hep => Score("HEP");

    public long H_dust => Score("H_DUST");

    public long hcoin => Score("HCOIN");

    /// <summary>The money in which prices of the store are shown.</summary>
    public string currency => Player.GetString("currency", "USD");

    /// <summary>What a dollar is worth in it.</summary>
    public float usd_exchange_inverse => Player.GetFloat("usd_exchange_inverse", 1);

    public int vip_level => Player.GetInt("user_info.vip_lv");

    public int vip_pointLevel => vip_level;

    public int svip_level => vip_level;

    public int real_vip_level => vip_level;

    public int vip_time => Player.GetInt("user_info.vip_time");

    /// <summary>So many seconds at the end of a build or a research are free.</summary>
    public int vip_free_time => VipRules.FreeSeconds(Tables, vip_level);

    /// <summary>The amount of a resource by its letter: W, S, I, R, G or D.</summary>
    public long GetRes(string id) => id == "D" || PurseRules.Goods.Contains(id) ? Score(id) : 0;

    /// <param name="bol">Tells the player what he lacks.</param>
    public bool checkMoney(string type, long num, bool bol)
    {
        var isEnough = GetRes(type) >= num;
        if (!isEnough && bol)
            UIMgr.instance.ShowMessage("res_missing_" + type);
        return isEnough;
    }

    long Score(string id) => Player.GetInt64("user_info.score." + id);
}
