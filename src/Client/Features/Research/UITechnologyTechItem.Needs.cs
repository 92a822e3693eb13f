/*
 * Turns the row of the next level into a list of requirements, shows them, and holds an action
 * back while one is unmet. UpdateLeftInfo empties and refills m_needs and m_dRes on each refresh,
 * in a fixed order that also numbers the requirements. The state of the buttons and the diamond
 * price are then worked out from both, so it has to run before UpdateSliderBar. On a click,
 * IsBlocked searches the same list and flashes the first obstacle.
 */
namespace Crownmere;

/// <remarks>What the next level needs, with a way to whatever is missing.</remarks>
public sealed partial class UITechnologyTechItem
{
    readonly List<Requirement> m_needs = [];

    /// <summary>Goods that the player is short of.</summary>
    readonly JsonTree m_dRes = new();

    public void UpdateLeftInfo(JsonTree? nextLvTech)
    {
        m_needs.Clear();
        m_dRes.Clear();
        // During this technology's own research, or when no higher level exists, both lists stay
        // empty. Checks over m_needs then pass, and IsBlocked returns false.
        var asks = !m_isOwnUpgrade && nextLvTech is not null;
        Show(asks, "DemandInfo");
        Show(!asks, "LimitInfo");
        // What can't become any better has no buttons.
        foreach (var part in (ReadOnlySpan<string>)["page", "LeftInfo"])
            xSubObject(part).ShowFoot(m_isOwnUpgrade || asks);
        if (!asks)
        {
            xLabel("Tip").SetTextKey(m_isOwnUpgrade ? "Maincity_66" : "castle_tipsB3");
            topFrame!.FitTo(xWidget<Widget>("LeftInfo"), LimitHeight);
            return;
        }

        AddOtherResearch();
        AddBuilding(nextLvTech!.GetInt("up_need_buildlv"));
        AddGoods(nextLvTech.GetTree("need_res"));
        foreach (var (id, level) in Levels(nextLvTech, "need_tech"))
            Add(new(id, NameOf(id, level)) { IsMet = City.TechLv(id) >= level, Button = "building_go", Act = () => GoToTech(id) });
        AddChoice([.. Levels(nextLvTech, "need_either_tech")]);

        // What is missing comes first, the last of it on top; a research that must end keeps its place.
        xWidget<XList>("list").Fill(m_needs.Where(static need => !need.IsGood)
            .OrderBy(static need => need.IsMet || need.KeepsPlace ? need.Number : ~need.Number), (row, need) => need.Show(row, UpdateUI));
        xWidget<XList>("Goods").Fill(m_needs.Where(static need => need.IsGood), (price, need) => need.Show(price));
        xWidget<Costs>("Goods").Arrange();
        // The needs are laid out before the frame is fitted, because the frame takes its height
        // from them.
        xWidget<UIGridEx>("needs").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("needs").Height);
    }

    static IEnumerable<(string Id, int Level)> Levels(JsonTree row, string column) =>
        row.GetTree(column).GetKeysArray().Select(id => (id, row.GetInt($"{column}.{id}")));

    static string NameOf(string tech, int level) =>
        $"{Localization.Get(ZemCityController.FindTechName(tech))} {BuildingStars.Level(level)}";

    void Add(Requirement need)
    {
        // The number is the position in m_needs, so goods use up numbers too. It is the sort key
        // of the rows: of four rows 0 to 3 with 1 and 3 missing, the keys are 0, -2, 2 and -4,
        // which gives the order 3, 1, 0, 2. ShowRedItem looks a row up by it.
        need.Number = m_needs.Count;
        m_needs.Add(need);
    }

    void AddOtherResearch()
    {
        if (City.GetInstituteBuildingInfo() is not { } research)
            return;
        var id = research.GetString("tech_id");
        Add(new(id, NameOf(id, research.GetInt("tech_lv")))
        {
            KeepsPlace = true, Button = "building_go", Act = () => GoToTech(id), Countdown = research.GetInt("end_time") - Now,
        });
    }

    void AddBuilding(int level)
    {
        if (level < 1)
            return;
        var (button, act) = City.BuildingIsInQueue(m_build_idu)
            ? Supplies.HurryBuild(this, m_build_idu, _ => UpdateUI()) : ("building_go", GoToBuilding);
        Add(new("Mini" + m_build_id, $"{Localization.Get("build_name_" + m_build_id)} {BuildingStars.Level(level)}")
        {
            IsMet = m_build_lv >= level, Button = button, Act = act,
        });
    }

    /// <summary>Items are checked before goods: when both are missing, diamonds alone don't help.</summary>
    void AddGoods(JsonTree needed)
    {
        // False sorts before true and the sort is stable, so ids that PurseRules.Holds denies get
        // the lower numbers, and IsBlocked, which takes the first match, reports them first.
        var prices = Amount.Sort(needed.GetKeysArray(), static id => id).OrderBy(PurseRules.Holds)
            .Select(id => (Id: id, Amount: needed.GetInt64(id))).ToList();
        foreach (var (id, amount) in prices)
        {
            var (isGood, held) = (PurseRules.Holds(id), Bag.GetAllKindsItemCount(id));
            // Only shortfalls are kept: 500 needed and 320 held records 180. ShowPlan prices them
            // in diamonds.
            if (held < amount)
                m_dRes.SetInt64(id, amount - held);
            Add(Requirement.Good(id, amount, () => Supplies.AddGoods(prices, id), isGood));
        }
    }

    /// <summary>Technologies of which one is enough.</summary>
    void AddChoice(List<(string Id, int Level)> choice)
    {
        if (choice.Count == 0)
            return;
        var missing = choice.FindAll(one => City.TechLv(one.Id) < one.Level);
        var names = choice.Select(one => missing.Contains(one)
            ? $"{Tints.Worse}{NameOf(one.Id, one.Level)}[-]"
            : NameOf(one.Id, one.Level));
        // One reached technology is enough: with two of three missing, 2 < 3 holds. The button
        // leads to the last missing one, picked only when it is pressed.
        Add(new(choice[^1].Id, string.Join($" {Localization.Get("word_or")} ", names))
        {
            IsMet = missing.Count < choice.Count, Button = "building_go", Act = () => GoToTech(missing[^1].Id),
        });
    }

    void GoToTech(string id)
    {
        // The entry found here holds the field's number and, under the id, the level rows, which
        // together let this dialog show the other technology for the same institute.
        var data = ZemCityController.FindInstituteTechData(id);
        Show(data.GetInt("tech_type"), id, data.GetSubJsonTree(id), m_build_idu);
    }

    void GoToBuilding()
    {
        CloseAll();
        // The city shows the institute above the next screen.
        UIMgr.instance.CloseUI("InstituteTechUI");
        City.ShowBuildUpgradePanel(m_build_idu);
    }

    /// <summary>Whether something stands in the way, which then flashes.</summary>
    /// <param name="paysForGoods">Diamonds pay for goods that are missing.</param>
    bool IsBlocked(bool paysForGoods)
    {
        // The first unmet need in the order of adding wins, not the topmost row on screen.
        if (m_needs.Find(need => !need.IsMet && !(paysForGoods && need.Paid)) is not { } missing)
            return false;
        ShowRedItem(missing.Number);
        return true;
    }

    void ShowRedItem(int redIndex)
    {
        if (xSubObject("needs").FindDeep($"{redIndex}") is not { } row || row.Find("red") is not { } red)
            return;
        xWidget<ScrollView>("Panel").SetGameObjectOnView(row);
        red.SetActive(true);
        // The dialog may close before the delay is over, so the mark is touched only if it still
        // exists.
        DelayCall(FlashSeconds, _ => red.Alive()?.SetActive(false), "Error From UITechnologyTechItem.ShowRedItem, ");
    }
}
