using static Crownmere.BuildingStars;

namespace Crownmere;

/// <summary>
/// What stands between a building and its next level, with a way to whatever is missing; and what the work takes, with the buttons
/// that begin it.
/// </summary>
public sealed partial class XBuildingPublicInfo : XUIBehaviour
{
    const string GoThere = "building_go";

    readonly List<Requirement> m_conditions = [];

    Action m_refresh = static () => { };

    /// <summary>So many of the conditions, from the first on, are about the builders.</summary>
    int m_queues;

    /// <summary>Goods that the player is short of, by their letters, and items by their ids.</summary>
    public JsonTree dRes { get; private set; } = new();

    public JsonTree dItem { get; private set; } = new();

    /// <summary>The number of the condition to point at when the player can't go on; -1 when nothing is in the way.</summary>
    public int redIndex { get; private set; } = -1;

    /// <summary>Diamonds can pay for all that is missing.</summary>
    public bool canDiamondSpeedUp { get; private set; } = true;

    /// <summary>What the level costs.</summary>
    public List<(string Id, long Amount)> Prices { get; } = [];

    /// <summary>Bonus that makes builds cheaper and, oddly, quicker for a while after a log-in.</summary>
    static float LoginFactor => Buffs.GetLoginBuff(BuffKeys.LOGIN_SPD_BUILD_RES) is not 0 and var factor ? factor : 1;

    /// <summary>Lists what a level needs: goods as boxes, all else as rows with the unmet ones first.</summary>
    /// <param name="refresh">Called when something has changed that the rows tell of.</param>
    public void ShowConditionsList(XList rows, XList goods, int nextBuild_Lv, string build_id, string idu, Action refresh)
    {
        m_refresh = refresh;
        m_conditions.Clear();
        Prices.Clear();
        (dRes, dItem, redIndex, canDiamondSpeedUp) = (new(), new(), -1, true);

        AddQueues(idu);
        m_queues = m_conditions.Count;
        if (ZemCityController.GetBuildingCfg(build_id, nextBuild_Lv) is { } row)
        {
            AddLordLevel(row.GetInt("lord_lv"));
            AddBuildings(row.GetTree("need_build"));
            AddGoods(row.GetTree("need_res"));
            AddItems(row.GetTree("need_item"));
        }
        rows.Fill(m_conditions.Where(static one => !one.IsGood).OrderBy(static one => one.IsMet || one.KeepsPlace), Show);
        goods.Fill(m_conditions.Where(static one => one.IsGood), Show);
        goods.GetComponent<Costs>()!.Arrange();
    }

    /// <summary>Lists what a level gives.</summary>
    public static void ShowEffectList(XList? list, JsonTree levelRow)
    {
        var effects = levelRow.GetTree("effect_show");
        list.Fill(effects.GetKeysArray(), (row, key) =>
            row.GetComponent<XShowIconNameNum>()!.SetInfo(key, "build_fx_" + key, effects.GetString(key)));
    }

    void AddQueues(string idu)
    {
        // The page can still be open while just this level is built.
        if (City.TryGetBuildOnUpgradeQueenData(idu) is { } own)
        {
            AddBusyQueue(own);
            return;
        }
        switch (City.GetIdleBuildingQueue())
        {
            case 0:
                foreach (var queue in City.BuildingQueueList.Values.OfType<JsonTree>())
                    if (ZemCityController.BuildOnUpgrade(queue))
                        AddBusyQueue(queue);
                if (City.CanBuyBuildQueue)
                {
                    Add(new("icon_Hammer@Gold", Localization.Get("msg_buildQueue_add"))
                    {
                        Color = Tints.Better, Button = "building_hire", Act = HireBuilders, Target = "btn_buyBuildHire",
                    });
                    // The offer is the way out, so it is what the player is pointed at.
                    redIndex = m_conditions.Count - 1;
                }
                break;
            case > ZemCityController.BASE_BUILD_QUEUE and var hired:
                Add(new("icon_Hammer@Gold", Localization.Get("buildQueue_free"))
                {
                    IsMet = true, Countdown = City.GetBuildQueueData(hired)!.GetInt("queue_time") - Now,
                });
                break;
        }
    }

    void HireBuilders() => UIUseItem.Show(ItemIds.BuildersContract, 1, choice =>
        City.BuySecondQueue(ItemIds.BuildersContract, 1, choice.GetInt("type"), _ =>
    {
        m_refresh();
        UIMgr.instance.ShowMessage("buildQueue_tips3");
    }));

    void AddBusyQueue(JsonTree queue)
    {
        var (place, left) = (queue.GetString("build_idu"), queue.GetInt("time") - Now);
        var (text, act) = Supplies.HurryBuild(this, place, Refresh);
        Add(new("icon_Hammer@Steel", Localization.Get(queue.GetInt("queue_time") < 1 ? "Rampart_50" : "msg_buildQueue_full"))
        {
            Button = text, Act = act, Countdown = left, CountdownEnd = left > Lord.vip_free_time ? Lord.vip_free_time : 0,
        });
        if (left <= Lord.vip_free_time)
            PlayerEvents.FireEvent("maincity.queue.free", JsonTree.Empty);
    }

    void AddLordLevel(int level)
    {
        if (level > 0)
            Add(new("icon_Crown@Gold", $"{Localization.Get("word_LORD_MB")} {BuildingStars.Level(level)}") { IsMet = Lord.level >= level });
    }

    void AddBuildings(JsonTree needed)
    {
        foreach (var kind in needed.GetKeysArray().Where(kind => needed.GetInt(kind) > 0))
            Add(new("Mini" + kind, BuildingStars.Goal(Localization.Get("build_name_" + kind), needed.GetInt(kind)))
            {
                IsMet = City.GetBuildNumOfLv(kind, needed.GetInt(kind)) > 0, KeepsPlace = true, Button = GoThere, Act = () => GoTo(kind),
            });
    }

    void AddGoods(JsonTree needed)
    {
        foreach (var id in Amount.Sort(needed.GetKeysArray(), static id => id))
        {
            Prices.Add((id, Price(needed.GetInt64(id))));
            dRes[id] = Math.Max(0, Price(needed.GetInt64(id)) - Lord.GetRes(id));
            Add(Requirement.Good(id, Price(needed.GetInt64(id)),
                () => Supplies.AddGoods(needed.GetKeysArray().Select(one => (one, Price(needed.GetInt64(one)))), id)));
        }
    }

    void AddItems(JsonTree needed)
    {
        foreach (var id in needed.GetKeysArray())
        {
            var (amount, owned) = (needed.GetInt(id), Bag.GetItemCount(id));
            dItem[id] = Math.Clamp(amount - owned, 0, amount);
            Add(Requirement.Good(id, amount, () => UIBuyItems.ShowUI(id, amount - owned)));
        }
    }

    void Add(Requirement condition)
    {
        condition.Number = m_conditions.Count;
        m_conditions.Add(condition);
        if (condition.IsMet)
            return;
        if (redIndex < 0)
            redIndex = condition.Number;
        canDiamondSpeedUp &= condition.Paid;
    }

    void Show(GameObject element, Requirement condition) => condition.Show(element, m_refresh);

    void Refresh(JsonTree reply) => m_refresh();

    static long Price(long amount) => LevelRules.Price(amount, Buffs.GetTotalBuffValue(BuffKeys.SPD_BUILD_RES), LoginFactor);

    /// <summary>Leads the player to the highest building of a kind, or to a place for one.</summary>
    void GoTo(string kind)
    {
        var place = City.GetBuildIduByIdSortByLv(kind) is { Length: > 0 } highest ? highest : City.FindBuild(kind, false);
        if (place == "")
        {
            // The castle must grow before there is room.
            place = City.GetBuildIduById(EnumBuildName.Castle);
            kind = EnumBuildName.Castle;
        }
        Guide.SetGuideTempData(GuideController.GUIDE_BUILD, JsonTree.Create("build_id", kind));
        UIMgr.instance.CloseUI(gameObject.Name);
        ZemCityController.LeadTo(place);
    }
}
