namespace Crownmere;

/// <summary>The round buttons about a building that the player has tapped.</summary>
public sealed partial class UICityMenu : XUI
{
    const string Name = "CityMenuUI";
    const string Garrison = "clan_function_69";

    /// <summary>So far the middle of a button stands from the edge of the screen.</summary>
    const float EdgeRoom = 124;

    XArcList? _menu_list;
    string target = "";
    string build_id = "";
    GameObject? m_building;

    public static void Show(GameObject? target, List<CityMenuData>? m_menu_data)
    {
        if (!target.IsAlive())
            GlobalManager.LogError("target == null");
        else if (m_menu_data is not { Count: > 0 })
            GlobalManager.LogError("m_menu_data == null");
        else
            UIMgr.instance.ShowUI(Name, JsonTree.Create("target", target, "menu_list", m_menu_data));
    }

    public static void Close() => UIMgr.instance.CloseUI(Name);

    public override void OnStart()
    {
        _menu_list = xWidget<XArcList>("btn_g");
        Touches.Clicked += OnOtherClick;
    }

    public override void OnShow(XEvent e)
    {
        var building = (GameObject)e.ps["target"]!;
        target = building.Name;
        build_id = City.GetBuildByIdu(target)?.GetString("build_id") ?? "";
        if (build_id == EnumBuildName.Embassy)
            // Whose troops are stationed here comes back as a message to RefreshView.
            WorldMap.ReqEmbassyHelp();
        m_building = building;
        UpdateView(Buttons);
        UIMgr.instance.OnEvent("UIMainUI", nameof(UIMain.PutAwayInvitation));
        GuideManager.Tell("EnterView", nameof(UICityMenu));
    }

    protected override void OnDestroy() => Touches.Clicked -= OnOtherClick;

    /// <summary>The troops of another lord may stay in the embassy; a button leads to them.</summary>
    public void RefreshView(JsonTree data)
    {
        var name = Localization.Get(Garrison);
        if (build_id == EnumBuildName.Embassy && data.GetString("holdLord.name") == "")
            Buttons.RemoveAll(button => button.name == name);
        else if (build_id == EnumBuildName.Embassy && !Buttons.Exists(button => button.name == name))
            Buttons.Add(new(name, "icon_zhuzha", static () => UIStationLegions.Show(WorldMap.helpFormation)));
        UpdateView(Buttons);
    }

    List<CityMenuData> Buttons => (List<CityMenuData>)viewData!["menu_list"]!;

    void UpdateView(List<CityMenuData> list)
    {
        _menu_list.Fill(list, ShowButton);
        var menu = xSubObject("building_btnG");
        if (m_building.Alive() is { } building)
            menu.Position = building.Position;
        // Many buttons are a little smaller, and where the building stands at the edge, the menu moves: it keeps clear of the main
        // screen's columns.
        menu.LocalScale = Vector3.One;
        var (first, last) = Ends();
        var room = Desktop.Size.X / 2 - EdgeRoom;
        menu.LocalScale = new(Math.Min(1, 2 * room / Math.Max(1, last - first)));
        (first, last) = Ends();
        menu.LocalPosition += new Vector3(Math.Max(0, -room - first) + Math.Min(0, room - last), 0, 0);

        (float First, float Last) Ends()
        {
            var places = _menu_list!.children.ConvertAll(button => menu.Parent!.ToLocal(button.gameObject.Position).X);
            return (places.Min(), places.Max());
        }
    }

    void ShowButton(GameObject element, CityMenuData button)
    {
        element.SetGuidePoint(button.red);
        element.GetWidget<Label>("btn_name").Text = button.name;
        var icon = element.GetWidget<Sprite>("icon");
        icon.SetSpriteNameAndAdjust(button.icon_name);
        (icon.gameObject.LocalScale, icon.gameObject.LocalPosition) = (button.icon_scale, button.icon_postion);
        element.SetListener(_ =>
        {
            button.cb?.Invoke();
            Close();
        });
        GuideActionManager.ForceAddClickRect("btn_menu_" + button.type, element);
        if (button.type == CityMenuData.TYPE_CURE_SOLDIER)
            GuideActionManager.ForceAddClickRect("btn_cure", element);
        TaskManager.instance.PointAtMenuButton(target, button.type, element);
    }

    /// <summary>Anything else that is tapped closes the menu, and the player has given up what a task led him to.</summary>
    void OnOtherClick(GameObject go)
    {
        if (!gameObject.Active || UIMgr.instance.IsUIActive(UIScreenMask.Name)
            || _menu_list?.children.Exists(button => button.gameObject == go) == true)
            return;
        TaskManager.instance.waitTask = null;
        CloseUI();
    }
}
