namespace Crownmere;

/// <summary>Tells the player that a hero has become soul stones, since he is here already.</summary>
public sealed class UILotteryHeroToStone : XUI
{
    const string Name = "LotteryHeroToStoneUI";

    public UILotteryHeroToStone() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="heroCfg">An item: "id" and "num".</param>
    public static void Show(JsonTree heroCfg) => UIMgr.instance.ShowUI(Name, JsonTree.Create("heroCfg", heroCfg));

    /// <param name="heroCfg">Names the hero as "hero_idu"; the first count of "reward_list" is that of his stones.</param>
    public static void ShowUseStone(JsonTree heroCfg) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("heroCfg", heroCfg, "isUseStone", true));

    public static void Show(string heroID, int heroStoneNum) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("heroID", heroID, "num", heroStoneNum));

    public override void OnStart() => xButton("SureBtn").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        var cfg = e.ps.GetTree("heroCfg");
        var (hero, count) = e.ps.GetBool("isUseStone") ? (cfg.GetString("hero_idu"), First(cfg.GetSubJsonTree("reward_list")))
            : (e.ps.GetString("heroID"), e.ps.GetInt("num"));
        xLabel("TipLbl").SetText(Localization.Get("castle_conversion"));
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = true;
        if (hero == "")
            box.SetItem(cfg.GetString("id"), cfg.GetInt("num"));
        else
            box.SetItem(hero + "S", count);

        static int First(JsonTree? counts) => counts is { Count: > 0 } ? counts.GetInt(counts.Keys.First()) : 0;
    }
}
