/*
 * Shows the defence teams, lets the player edit or drag them, and stores the result on the server.
 * ShowUI asks for the saved formation first, and OnShow keeps it in teams, the last state known to
 * be saved. Dragged changes are read from the rows only on saving; cancelling draws the rows from
 * teams again. Both ways of changing end in Save, whose reply replaces teams.
 */
namespace Crownmere;

/// <summary>
/// The three teams that defend the player in the advanced arena. He chooses their heroes, or carries them into another order.
/// </summary>
public sealed class UIAdvancedArenaDefineTeam : XUI
{
    bool isDragMode;
    JsonTree teams = [];

    public UIAdvancedArenaDefineTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Looks the rows up anew on each walk. The widgets are numbered from 0 while the teams count
    /// from 1, so row 0 holds team 1.
    /// </summary>
    IEnumerable<XTeamDragDropItem> Rows => Enumerable.Range(0, ArenaRules.Teams).Select(i => xWidget<XTeamDragDropItem>($"TeamList/{i}"));

    public static void ShowUI() => AdvancedArenaController.ViewFormation(static order =>
        UIMgr.instance.ShowUI("AdvancedArenaDefineTeamUI", JsonTree.Create("teams", order)), ArenaRules.Defence);

    public override void OnStart()
    {
        xButton("BtnEdit").SetListener(_ => UpdateDragMode(true));
        xButton("BtnCancel").SetListener(_ => UpdateUI());
        xButton("BtnSave").SetListener(_ => UpdateTeamToServer());
        foreach (var row in Rows)
            row.gameObject.GetElement("btnEdit").SetListener(_ => Edit());
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.Defence), this, e =>
        {
            // Exchanges are ignored while this screen is not active.
            if (IsActive())
                TeamRow.Exchange(e.ps);
        });
    }

    public override void OnShow(XEvent e)
    {
        teams = e.ps.GetSubJsonTree("teams") ?? [];
        UpdateUI();
    }

    /// <summary>Lets the player choose the heroes of all teams.</summary>
    public void Edit() => UISelectTeam.ShowUI(new(UISelectTeam.FormatTeamDataFromServerFormat(teams), null, ArenaRules.Teams,
        UISelectTeam.TEAM_HERO_COUNT_MAX, () => Save(UISelectTeam.GetTeam()), null, "confirmSaveTeam", true));

    /// <summary>Shows the teams as they are saved.</summary>
    void UpdateUI()
    {
        foreach (var (i, row) in Rows.Index())
        {
            row.teamIndex = i + 1;
            row.UpdateTeam(teams.GetSubJsonTree($"{i + 1}"));
        }
        UpdateDragMode(false);
    }

    void UpdateDragMode(bool isOn)
    {
        isDragMode = isOn;
        xSubObject("BtnEdit").SetActive(!isDragMode);
        xSubObject("BtnSave").SetActive(isDragMode);
        xSubObject("BtnCancel").SetActive(isDragMode);
        xSubObject("buttons").LayRow(gap: 14);
        foreach (var row in Rows)
        {
            row.SetDragAble(isDragMode);
            row.gameObject.GetElement("btnEdit").SetActive(!isDragMode);
        }
    }

    void UpdateTeamToServer()
    {
        // Collects the rows in the shape of teams, keyed by team number.
        var order = new JsonTree();
        foreach (var row in Rows)
            order[$"{row.teamIndex}"] = row.teamData;
        // If the formatting yields null or nothing, no request goes out and only the drag mode
        // ends.
        if (UISelectTeam.FormatServerSideTeamData(order) is { Count: > 0 } changed)
            Save(changed);
        else
            UpdateDragMode(false);
    }

    void Save(JsonTree changed) => AdvancedArenaController.SetDefineFormation(changed, WhileOpen(saved =>
    {
        UISelectTeam.CloseSelectTeamUI();
        // UpdateUI reads teams, so the reply must be stored first; drawing also ends the drag
        // mode.
        teams = saved;
        UpdateUI();
        UIMgr.instance.ShowMessage("word_saveComplete");
    }));
}
