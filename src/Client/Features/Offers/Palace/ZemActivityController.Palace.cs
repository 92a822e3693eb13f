namespace Crownmere;

/// <remarks>The palace of heroes: a store with a coin of its own. The present palace is "1", the one before it "2".</remarks>
public sealed partial class ZemActivityController
{
    const string Palace = "hero_palace";

    string _HeroPalaceCurExchangeId = "", _HeroPalaceLastExchangeId = "";

    public JsonTree? HeroPalaceData => Player.GetSubJsonTree(Palace);

    public int HeroPlaceShopId => Player.GetInt(Palace + ".shop_id"); // sic

    /// <summary>How many coins the player has bought in this round.</summary>
    public int CurItemCoinBuyNums => Player.GetInt(Palace + ".buy_coin");

    /// <summary>The coin of the present palace.</summary>
    public string HeroPalaceCurExchangeId => _HeroPalaceCurExchangeId = CoinOf(_HeroPalaceCurExchangeId, HeroPalaceCurCfg());

    public string HeroPalaceLastExchangeId => _HeroPalaceLastExchangeId = CoinOf(_HeroPalaceLastExchangeId, HeroPalaceLastCfg());

    public JsonTree? HeroPalaceCurCfg() => ConfigManager.GetConfig(Palace, $"{HeroPlaceShopId}");

    public static JsonTree? HeroPalaceLastCfg() => ConfigManager.GetConfig(Palace, "2");

    public JsonTree? GetHeroPalaceItemCfg(string type, string id)
    {
        var goods = (type switch { "1" => HeroPalaceCurCfg(), "2" => HeroPalaceLastCfg(), _ => null })?.GetSubJsonTree(id);
        if (goods is null)
            GlobalManager.LogError($"GetHeroPalaceItemCfg type:{type}  id:{id}");
        return goods;
    }

    public int HeroPalaceExchangeNums(string type, string id) => type is "1" or "2" ? Player.GetInt($"{Palace}.buy_list{type}.{id}") : 0;

    public int HeroPalacePackageBuyNums(string id) => Player.GetInt($"{Palace}.pay.{id}");

    public void HeroPalaceView(UIEventCallback? cb) => ActivityController.AskFor(Palace, "FeedAction.getHeroPalaceView", null, cb);

    /// <param name="type">The palace; none to buy coins.</param>
    /// <param name="index">What is traded there; "0" for coins.</param>
    public void HeroPalaceExchangeItem(string type, string index, int num, UIEventCallback? cb) =>
        Ask("ActivityAction.heroPalaceBuy", JsonTree.Create("type", type, "index", index, "num", num), info =>
        {
            Player.UpdatePropertySet(new() { [Palace] = info.GetSubJsonTree(Palace) });
            UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
            cb?.Invoke(info);
        });

    static string CoinOf(string known, JsonTree? palace) =>
        known != "" ? known : palace?.GetSubJsonTree("1.need")?.GetKeys().FirstOrDefault() ?? "";

    /// <summary>Whether the player can trade for something in a palace.</summary>
    bool CanExchange(string type)
    {
        var (goods, coin) = type == "1" ? (HeroPalaceCurCfg(), HeroPalaceCurExchangeId) : (HeroPalaceLastCfg(), HeroPalaceLastExchangeId);
        return coin != "" && goods!.GetKeys().Exists(id => goods.GetInt(id + ".limit") > HeroPalaceExchangeNums(type, id)
            && Bag.GetItemCount(coin) >= goods.GetInt64($"{id}.need.{coin}"));
    }

    sealed class PalaceDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            Dot("hero_palace.have_free_coin", HasFreeCoin), Dot("hero_palace.type_1", static () => Activities.CanExchange("1")),
            Dot("hero_palace.type_2", static () => Activities.CanExchange("2")),
            Dot(ActivityController.Node + "HERO_PALACE",
                static () => HasFreeCoin() || Activities.CanExchange("1") || Activities.CanExchange("2")),
        ];

        static bool HasFreeCoin() => Activities.CurItemCoinBuyNums < ConfigManager.rules.GetInt("hero_palace_buy_free");

        static EventDot Dot(string node, Func<bool> isLit) =>
            new(node, "HERO_PALACE", Palace + " bagView.item_list", () => Features.IsHeroPalaceOpen() && isLit());
    }
}
