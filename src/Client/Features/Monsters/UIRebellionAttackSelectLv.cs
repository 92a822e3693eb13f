/*
 * Draws one row for each level of the table "rebel_lv", lets the player move the choice, and
 * starts the call. Show packs both levels and the callback into the event, OnShow unpacks them
 * into fields, and Refresh draws the rows from those fields. A tap on a row goes through Choose,
 * which tells the opener; the start button goes through Call, which uses whatever open_lv holds by
 * then.
 */
namespace Crownmere;

/// <summary>Which rebels an alliance calls: the stronger they are, the better it is paid.</summary>
public sealed class UIRebellionAttackSelectLv : XUI
{
    int open_lv, rebel_lv;
    Action<int>? m_cb;

    public UIRebellionAttackSelectLv() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Levels => ConfigManager.GetTable("rebel_lv");

    /// <param name="open_lv">The chosen level.</param>
    /// <param name="rebel_lv">The highest that the alliance may call.</param>
    /// <param name="cb">Gets another choice.</param>
    public static void Show(int open_lv, int rebel_lv, Action<int>? cb) =>
        UIMgr.instance.ShowUI("RebellionAttackSelectLvUI", JsonTree.Create("open_lv", open_lv, "rebel_lv", rebel_lv, "cb", cb));

    public override void OnStart() => xButton("BtnStart").SetListener(_ => Call());

    public override void OnShow(XEvent e)
    {
        open_lv = e.ps.GetInt("open_lv");
        rebel_lv = e.ps.GetInt("rebel_lv");
        m_cb = e.ps["cb"] as Action<int>;
        Refresh();
    }

    protected override void Refresh() => xWidget<XList>("list").Fill(Levels.GetKeys(), (row, id) =>
    {
        var level = int.Parse(id);
        var needs = Levels.GetSubJsonTree(id)!;
        var (num, waves, before) = (needs.GetInt("num"), needs.GetInt("need_diff"), needs.GetInt("def_lv"));
        row.GetWidget<Label>("lblLv").SetText(Localization.Get("wold_Dark_Army_lv", level));
        row.GetWidget<Label>("lblCastleLv").SetInt(needs.GetInt("b1_lv"));
        // The condition is spelled out only when all three numbers are at least 1; a single 0
        // gives the row the general text instead.
        row.GetWidget<Label>("lblUnlock").SetText(num >= 1 && waves >= 1 && before >= 1
            ? Localization.Get("wold_Dark_Army_tijaojian 4", num, waves, before) : Localization.Get("rebels_first")); // sic
        row.GetElement("Select").SetActive(level == open_lv);
        // The highest level allowed is itself open: with rebel_lv 3, row 3 is free and row 4 is
        // locked. Choose must keep the same test, since locked rows get a listener too.
        row.GetElement("lock").SetActive(level > rebel_lv);
        row.SetListener(_ => Choose(level));
    });

    void Choose(int level)
    {
        if (level > rebel_lv)
            UIMgr.instance.ShowMessage("word_locked");
        else if (level != open_lv)
        {
            // Set before Refresh, because the rows compare themselves with it to place the mark.
            open_lv = level;
            Refresh();
            m_cb?.Invoke(level);
        }
    }

    void Call()
    {
        // The castle is measured against row 1, whichever level is chosen.
        if (City.castleLevel < Levels.GetInt("1.b1_lv"))
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("traitor_def_tips2", Levels.GetInt("1.b1_lv")), tip: "word_prompt");
        else
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get("activity_traitor_tips3", Levels.GetInt($"{open_lv}.b1_lv")),
                () => Activities.StartRebellionAttack(open_lv, WhileOpen(_ => CloseUI())));
    }
}
