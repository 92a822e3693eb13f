namespace Crownmere;

/// <summary>The alliance's buildings on the map, by their kinds, with the ways to set up more.</summary>
public sealed class UIUnionBuilding : XUI
{
    /// <summary>Each kind, and what the alliance has and could have of it.</summary>
    static readonly (MAP_TP Kind, Func<List<JsonTree>> Entries)[] s_sections =
    [
        (MAP_TP.GUILD_BASE, static () => Alliance.GetUnionBuildingBaseData((int)MAP_TP.GUILD_BASE)),
        (MAP_TP.GUILD_FLAG, static () => Alliance.GetUnionBuildingFlagData((int)MAP_TP.GUILD_FLAG)),
        (MAP_TP.RES, static () => Alliance.GetUnionBuildingResCenterData()),
        (MAP_TP.GUIDE_RES, static () => Alliance.GetUnionResOreData()),
    ];

    public UIUnionBuilding() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UnionBuildingUI");

    public override void OnStart()
    {
        RefreshOn("groupBuildView");
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Union_Building_Event, this, _ => Load());
    }

    public override void OnShow(XEvent e)
    {
        xSubObject("info").SetActive(false);
        Load();
    }

    /// <summary>Leads to a place on the map, and leaves the pages of the alliance.</summary>
    internal static void GoTo(int x, int y, int k = 0, string? buildId = null)
    {
        UIWorldMap.ShowAndMove(x, y, k: k, buildId: buildId);
        Leave();
    }

    internal static void Leave()
    {
        UIMgr.instance.CloseUI("UnionBuildingUI");
        UIMgr.instance.CloseUI("StrongestUnionUI");
    }

    protected override void Refresh()
    {
        xSubObject("info").SetActive(true);
        var sections = xWidget<XList>("sections");
        sections.Fill(s_sections, static (row, section) =>
        {
            row.Name = $"{(int)section.Kind}";
            row.GetComponent<XUnionBuildingItem>()!.Show(section.Kind, section.Entries());
        });
        sections.Layout(false);
    }

    void Load() => Alliance.RequestUnionBuildingData(WhileOpen(_ => Refresh()));
}
