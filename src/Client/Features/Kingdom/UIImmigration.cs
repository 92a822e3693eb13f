namespace Crownmere;

/// <summary>Moves the player's city into another kingdom for good: what must be settled first, and what it costs.</summary>
public sealed class UIImmigration : XUI
{
    const string Novice = "TRANSFER_NOVICE", ForEmpire = "EMPIRE_IMMIGRANT";

    static readonly string[] s_goods = ["R", "S", "W", "I", "G"];

    public UIImmigration() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string itemId => viewData!.GetString("itemId");

    int Needed => itemId is Novice or ForEmpire ? 1 : Math.Max(1, Player.GetInt("ChangeKidRuleInfo.costItemNum"));

    /// <summary>There is more in the city than its storehouse hides. It comes along, but may be robbed on the way.</summary>
    static bool IsRich => Array.Exists(s_goods, static good => City.SelfRes.GetInt64(good) > City.GetResLimit(good));

    /// <param name="msg">The item that pays for it ("itemId"), and where to: "k", "x" and "y".</param>
    public static void Show(JsonTree msg) =>
        WorldMap.ReqChangeKidRuleInfo(msg.GetInt("k"), _ => UIMgr.instance.ShowUI("ImmigrationUI", msg));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn").SetListener(_ => Go());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var owned = Bag.GetItemCount(itemId);
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(itemId, owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(ZemItemController.GetItemCfg(itemId) ?? JsonTree.Empty));
        xLabel("place").SetText(Localization.Get("Maincity_147", e.ps.GetInt("k"), e.ps.GetInt("x"), e.ps.GetInt("y")));
        var tint = owned < Needed ? Tints.Worse : Tints.Better;
        xLabel("need").SetText(Localization.Get("mail_function_363", $"{tint}{Needed}[-]"));
        Check("res", IsRich, "Maincity_318", "Maincity_319");
        Check("march", WorldMap.marchQueueList.Count > 0, "Maincity_320", "Maincity_321");
        Check("union", Alliance.isJoinUnion, "impossible_immigrate_joined", "not_join_clan");
        xSubObject("btn").SetPossible(Obstacle is null);
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>What has to be settled first, if anything.</summary>
    static string? Obstacle => WorldMap.marchQueueList.Count > 0 ? "Maincity_320"
        : Alliance.isJoinUnion ? "impossible_immigrate_joined" : null;

    void Check(string row, bool isWrong, string wrong, string right)
    {
        xWidget<Sprite>(row + "/sign").SetSpriteName(isWrong ? "icon_Alert@Copper" : "icon_Check@Leaf");
        xLabel(row + "/text").SetTextKey(isWrong ? wrong : right);
    }

    void Go()
    {
        if (Obstacle is { } obstacle)
        {
            UIMgr.instance.ShowMessage(obstacle);
            return;
        }
        var (k, x, y, item, needed) = (viewData!.GetInt("k"), viewData!.GetInt("x"), viewData!.GetInt("y"), itemId, Needed);
        CloseUI();
        if (IsRich)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_323", Pay);
        else
            Pay();

        void Pay()
        {
            if (Bag.GetItemCount(item) >= needed)
                RequestImmigration(k, x, y, item);
            else
                UIResetLordGenius.Show(item, "", () => RequestImmigration(k, x, y, item), needed);
        }
    }

    static void RequestImmigration(int k, int x, int y, string itemId)
    {
        if (Buffs.IsPeaceState() && MapMgr.instance.GetTileProperty(x, y, "type") == EnumKingdom.TITLE_WONDER_PROVINCE)
        {
            UIMgr.instance.ShowMessage("msg_peace_forest");
            return;
        }
        WorldMap.ReqImmigration(k, x, y, itemId, _ =>
        {
            UIMgr.instance.ShowMessage("word_transfer_suc");
            Servers.GetServerListView(static _ => { });
            UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.UpdateCrossServerInfo));
        });
    }
}
