/*
 * Shows one kind of soldier from his row in the table "soldier", together with the player's
 * current counts of him. OnShow stores the id and fills everything; later changes to the soldier
 * list only renew the two counts through Refresh. The remove button leads to UIDeleteSoldier,
 * which closes this window after a dismissal. On closing, three other screens are told to update
 * themselves.
 */
using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>Everything about one kind of soldier, and the way to dismiss some of them.</summary>
public sealed class UISoldierDetail : XUI
{
    /// <summary>The text keys of a soldier's values and where they stand in his row.</summary>
    static readonly (string Text, string Column)[] s_values =
    [
        ("atk_p", "property.atk_p"), ("atk_m", "property.atk_m"), ("hp_max", "property.hp_max"), ("word_spd_a", "property.spd_a"),
        ("teleport_function_54", "weight"), ("def_p", "property.def_p"), ("def_m", "property.def_m"), ("strength", "strength"),
        ("word_ran_h", "property.ran_h"), ("Maincity_1_73", "speed"),
    ];

    /// <summary>
    /// Set by OnShow; the button's listener and UpdateLeftInfo read it later, so they follow
    /// whichever soldier was shown last.
    /// </summary>
    string m_soldier_id = "";

    public UISoldierDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string soldier_id, int show_type = 0) =>
        UIMgr.instance.ShowUI("SoldierDetailUI", JsonTree.Create("soldier_id", soldier_id, "show_type", show_type));

    public override void OnStart()
    {
        RefreshOn("soldier_list");
        xButton("RemoveBtn").SetListener(_ =>
        {
            // Only soldiers counted by GetUpgradeSoliderCount matter here, so a player whose total
            // is larger can still be turned away.
            if (City.GetUpgradeSoliderCount(m_soldier_id) < 1)
                UIMgr.instance.ShowMessage("barracks_tips1");
            else
                UIDeleteSoldier.Show(m_soldier_id, 0, CloseUI);
        });
    }

    public override void OnShow(XEvent e)
    {
        m_soldier_id = e.ps.GetString("soldier_id");
        var soldier = ConfigManager.GetConfig("soldier", m_soldier_id)!;
        xLabel("title").SetTextKey(soldier.GetString("name"));
        xWidget<FigureStand>("Icon").Row = SoldierFigures.Of(m_soldier_id);
        xWidget<Sprite>("SoldierFlag").SetSpriteName(ZemCityController.GetSoldierTypeSpriteName(m_soldier_id));
        xLabel("desc").SetTextKey(soldier.GetInt("range") == 2 ? "longRange_suggest" : "infantry_suggest");
        // Needs m_soldier_id, which is why the id is stored first.
        UpdateLeftInfo();
        var features = soldier.GetTree("feature");
        // Features at 0 or below get no row, so the list's length differs from soldier to soldier.
        xWidget<XList>("list").Fill(features.GetKeysArray().Where(key => features.GetFloat(key) > 0), (row, key) =>
        {
            // A share of 0.125 reads "12.5%"; the tip puts the same text into its sentence.
            var share = $"{MathF.Round(features.GetFloat(key) * 100, 1)}%";
            row.GetWidget<Sprite>("Icon").SetSpriteName(key);
            row.GetWidget<Label>("value").SetText(share);
            row.GetElement("vb").SetTip(() => UITip.ShowTextTip(Localization.Get(key, share)));
        });
        // Rows appear in the order of s_values. Each column is a path into the soldier's row, so a
        // new value needs only another entry there.
        xWidget<XList>("layout").Fill(s_values, (row, value) =>
        {
            row.GetWidget<Label>("name").SetTextKey(value.Text);
            row.GetWidget<Label>("value").SetText(XUtil.ToFormatString(soldier.GetInt(value.Column), 1));
        });
    }

    /// <summary>
    /// Soldiers may have been dismissed meanwhile, so the screens that show them are asked to catch
    /// up, by the names of their methods.
    /// </summary>
    public override void OnClose(XEvent e)
    {
        UIMgr.instance.OnEvent("TrainingSoldierUI", "RefreshSelectSoldier");
        UIMgr.instance.OnEvent("SoldierUpgradeUI", "UpdateUI");
        UIMgr.instance.OnEvent("TroopDetailUI", "UpdateUI");
    }

    /// <summary>Counts the soldiers anew. Others call this by its name.</summary>
    public void UpdateLeftInfo()
    {
        // The first count is the one the remove button checks; the second, below, is the total.
        // SelectSoldierView.Count joins the same two in one text.
        xLabel("SoldierNum")
            .SetText($"{Localization.Get("waiting_num")}: {XUtil.ToFormatString(City.GetUpgradeSoliderCount(m_soldier_id), 1)}");
        xLabel("SoldierSum")
            .SetText($"{Localization.Get("mail_function_389")}: {XUtil.ToFormatString(City.GetSoliderCount(m_soldier_id), 1)}");
    }

    /// <summary>
    /// The rest of the window comes from the config table, which a change in the soldier list
    /// doesn't touch.
    /// </summary>
    protected override void Refresh() => UpdateLeftInfo();
}
