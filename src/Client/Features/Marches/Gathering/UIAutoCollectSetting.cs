/*
 * Lists every grade from AutoCollectController.AllGrades with a toggle and sends the ticked ones
 * through Gathering. OnShow and Save both walk Grades in the same order, so a row's position is
 * also the key of its grade.
 */
namespace Crownmere;

/// <summary>Which soldiers may leave when armies gather by themselves.</summary>
public sealed class UIAutoCollectSetting : XUI
{
    public UIAutoCollectSetting() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static List<int> Grades => AutoCollectController.AllGrades.GetKeys()
        .ConvertAll(static key => AutoCollectController.AllGrades.GetInt(key));

    public static void Show() => UIMgr.instance.ShowUI("AutoCollectSettingUI");

    public override void OnStart() => xButton("okBtn").SetListener(_ => Save());

    public override void OnShow(XEvent e)
    {
        var chosen = Gathering.GetGrades();
        xWidget<XList>("soldierGradeList").Fill(Grades.Index(), (row, grade) =>
        {
            row.Name = $"{grade.Item}";
            // Ticked only if the grade stands under its own position: with grades 1, 2, 3 and a
            // choice of {"0":1,"2":3}, T1 and T3 are ticked.
            row.GetWidget<Toggle>("check").Value = chosen.GetInt($"{grade.Index}") == grade.Item;
            row.GetWidget<Label>("Label").SetText($"T{grade.Item}");
        });
    }

    void Save()
    {
        var (chosen, list) = (new JsonTree(), xWidget<XList>("soldierGradeList"));
        foreach (var (place, grade) in Grades.Index())
            if (list[place].gameObject.GetWidget<Toggle>("check").Value)
                chosen[$"{place}"] = grade;
        // An empty choice is not sent, and the dialog stays open.
        if (chosen.IsEmpty())
        {
            UIMgr.instance.ShowMessage("msg_type_ac");
            return;
        }
        Gathering.ReqSetSoldiersGrade(chosen, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("Maincity_1_33");
            CloseUI();
        }));
    }
}
