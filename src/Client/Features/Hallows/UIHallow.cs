/*
 * Shows the owned hallows as cells, with the gains and the rest of the chosen one below. OnStart
 * binds the buttons, OnShow clears the choice, and Refresh draws everything from
 * HallowController's data. Clicks on cells and countdowns that end lead back to Refresh. The reply
 * to replaceHallow rewrites "lord.hallows", the data that RefreshOn names, so the button itself
 * needn't redraw anything.
 */
namespace Crownmere;

/// <summary>The player's hallows: what the chosen one does, and how long it rests. He can wear another one.</summary>
public sealed class UIHallow : XUI
{
    string m_selected_hallow_id = "";

    public UIHallow() => m_modal = MODAL_TYPE.MODAL;

    static HallowController Hallows => GlobalManager.main_actor.GetHallowrController();

    public static void Show() => UIMgr.instance.ShowUI("HallowsUI");

    public override void OnStart()
    {
        RefreshOn("lord.hallows");
        xButton("DetailBtn").SetListener(static _ => HallowTexts.ShowRules());
        xButton("btn_rank").SetListener(static _ => UIHallowRank.Show());
        xButton("btn_replace").SetListener(_ => Hallows.replaceHallow(m_selected_hallow_id));
    }

    public override void OnShow(XEvent e)
    {
        m_selected_hallow_id = "";
        Refresh();
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public void Refersh() => Refresh(); // sic

    protected override void Refresh()
    {
        var owned = Hallows.getHallowDataList();
        // No choice yet, or a hallow that is no longer owned, falls back to the worn one, and to
        // "" when none is worn.
        if (!owned.ContainsKey(m_selected_hallow_id))
            m_selected_hallow_id = Hallows.Worn ?? "";
        foreach (var part in (ReadOnlySpan<string>)["chosen", "effects"])
            xSubObject(part).SetActive(m_selected_hallow_id != "");
        xWidget<XList>("rows").Fill(owned.GetKeys(), (cell, id) =>
        {
            HallowTexts.ShowIcon(cell, id, id == m_selected_hallow_id);
            cell.SetListener(_ =>
            {
                m_selected_hallow_id = id;
                Refresh();
            });
        });
        // Both parts are hidden by now, so their old contents don't show. Past this point the id
        // is in the owned list, which the "!" below depends on.
        if (m_selected_hallow_id == "")
            return;
        var hallow = owned.GetSubJsonTree(m_selected_hallow_id)!;
        xWidget<Sprite>("cur_hallow").SetSpriteName(m_selected_hallow_id);
        xLabel("label_name").SetText(ZemItemController.GetItemName(m_selected_hallow_id));
        xWidget<XList>("gains").Fill(HallowTexts.GainsOf(m_selected_hallow_id), static (row, gain) =>
        {
            row.GetWidget<Label>("name").SetText(gain.Name);
            row.GetWidget<Label>("value").SetText(gain.Value);
        });
        HallowTexts.Count(xSubObject("ContainerTime"), hallow.GetInt("p_t"), Refresh);
        ShowRest(hallow);
    }

    /// <summary>When the gift of the worn one is ready again, or when another one can be worn.</summary>
    void ShowRest(JsonTree hallow)
    {
        var isWorn = hallow.GetInt("on") == 1;
        // A worn hallow rests by its own "u_t"; the others share one time for replacing. With Now
        // at 1000 and that time at 1600, a hallow that isn't worn counts down 600 without
        // btn_replace; then Refresh runs and the button appears.
        var end = isWorn ? hallow.GetInt("u_t") : Hallows.hallow_replace_cd_time;
        xSubObject("btn_replace").SetActive(!isWorn && end <= Now);
        xSubObject("label_worn").SetActive(isWorn && end <= Now);
        xLabel("ContainerReplace/Label").SetTextKey(isWorn ? "Hallow_NextCD" : "Replace_cooldown");
        HallowTexts.Count(xSubObject("ContainerReplace"), end, Refresh);
    }
}
