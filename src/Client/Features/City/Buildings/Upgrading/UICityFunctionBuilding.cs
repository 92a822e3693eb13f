namespace Crownmere;

/// <summary>Lists what can be built on a free place of the city.</summary>
public sealed class UICityFunctionBuilding : BuildingScreen
{
    /// <summary>What each kind of place offers: its title, and buildings of which a city has one.</summary>
    static readonly Dictionary<string, (string Title, string[] Kinds)> s_places = new()
    {
        ["inside_function_building"] = ("function_building", ["B27", "B18", "B19", "B25", "B16", "B22", "B32"]),
        ["dragon_building"] = ("function_building", ["B40"]),
        ["mushroom_building"] = ("build_name_B41", ["B41"]),
        ["forging_house_building"] = ("build_name_B22", ["B22"]),
        ["outward_barracks_building"] = ("castle_construction", ["B7", "B8", "B9", "B10"]),
        ["outward_resources_building"] = ("word_ResourceB", []),
        ["outward_house_building"] = ("build_name_B11", []),
    };

    string _cur_select_building_id = "";

    /// <summary>The chosen building; its element is lit and its purpose told.</summary>
    public string m_cur_select_build_id
    {
        get => _cur_select_building_id;
        set
        {
            _cur_select_building_id = value ?? "";
            foreach (var element in xWidget<XList>("list"))
                element.gameObject.GetElement("selected").SetActive(element.gameObject.Name == value);
            xLabel("funciont").SetText(value is { Length: > 0 } ? Localization.Get("castle_explain_" + value) : ""); // sic
            xButton("buildBtn").IsEnabled = value is { Length: > 0 };
        }
    }

    /// <summary>Opens the list for a free place. Whom a task has led there for one building goes straight to that.</summary>
    /// <param name="buildType">The kind of place.</param>
    public static void Show(string buildType, string build_Index)
    {
        if (Tasks.m_curTask is { target: not "" } task && task.buildingIdu == build_Index)
            UIBuildBuildingInfo.Show(task.target, int.Parse(build_Index));
        else
            CityLinks.CloseUp(build_Index, 0, () =>
                UIMgr.instance.ShowUI("CityFunctionBuildingUI", JsonTree.Create("buildType", buildType, "build_idu", build_Index)));
    }

    public override void OnStart()
    {
        xButton("buildBtn").SetListener(_ =>
        {
            CloseUI();
            UIBuildBuildingInfo.Show(m_cur_select_build_id, int.Parse(m_build_idu));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var type = e.ps.GetString("buildType");
        var (title, kinds) = s_places[type];
        xLabel("title").SetTextKey(title);
        var offers = kinds.Length > 0
            ? [.. kinds.Where(kind => !City.CheckBuilding(kind) && !Features.IsClosed(kind) && City.MayStandAt(kind, m_build_idu))
                .Select(static kind => (kind, Lacking(kind)))]
            : Counted(type);
        xWidget<XList>("list").Fill(offers, (element, offer) =>
        {
            element.Name = offer.Kind;
            element.GetWidget<Sprite>("icon").SetSpriteName("Mini" + offer.Kind);
            element.GetWidget<Label>("BuildName").SetTextKey("build_name_" + offer.Kind);
            element.GetWidget<Label>("build_num").SetText(offer.Count);
            element.SetListener(_ => m_cur_select_build_id = offer.Kind);
        });
        xSubObject("frame").FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height);
        m_cur_select_build_id = FirstChoice(offers.ConvertAll(static offer => offer.Kind), e.ps.GetString("select_build_id"));
    }

    /// <summary>What must be built before, such as "Castle Level 9"; "" when nothing is missing.</summary>
    static string Lacking(string kind) =>
        City.CheckBuildCondition(ZemCityController.GetBuildingCfg(kind, CityPlots.FirstLevel(kind)) ?? JsonTree.Empty, out var needed)
            ? "" : needed!;

    /// <summary>Buildings of which the castle's level allows several, with how many there are: "3/4".</summary>
    static List<(string Kind, string Count)> Counted(string type)
    {
        var allowed = CityPlots.Limits(Tables, City.castleLevel);
        var isHouse = type == "outward_house_building";
        return [.. allowed.GetKeysArray()
            .Where(kind => kind == EnumBuildName.House == isHouse && (isHouse || City.GetBuildCount(kind) < allowed.GetInt(kind)))
            .Select(kind => (kind, $"{City.GetBuildCount(kind)}/{allowed.GetInt(kind)}"))];
    }

    /// <summary>What the player was led here for, else what his present task asks for, else the first one that he can build.</summary>
    static string FirstChoice(List<string> kinds, string wanted)
    {
        if (Guide.GetGuideTempData(GuideController.GUIDE_BUILD)?.GetString("build_id") is { } led)
        {
            Guide.RemoveGuideTempData(GuideController.GUIDE_BUILD);
            wanted = kinds.Contains(led) ? led : wanted;
        }
        if (!kinds.Contains(wanted))
            wanted = Tasks.m_curTask?.target ?? "";
        return kinds.Contains(wanted) ? wanted : kinds.Find(static kind => Lacking(kind) == "") ?? kinds.FirstOrDefault("");
    }
}
