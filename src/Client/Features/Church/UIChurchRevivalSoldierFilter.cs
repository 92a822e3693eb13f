/*
 * Fills two lists of tick boxes, for grades and kinds of soldiers, and hands the ticked ones to
 * the callback when the player confirms. Each showing fills both lists again with everything
 * ticked, so an earlier choice isn't kept. The names that the rows get while they are filled
 * become the keys of the answer.
 */
namespace Crownmere;

/// <summary>Chooses which soldiers the emergency room shows, by their grades and their kinds.</summary>
public sealed class UIChurchRevivalSoldierFilter : XUI
{
    const int Kinds = 5;

    public UIChurchRevivalSoldierFilter() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="callback">Learns what is ticked, "soldierGradeData" and "soldierTypeData".</param>
    public static void Show(XUIEventCallback callback) =>
        UIMgr.instance.ShowUI("ChurchRevivalSoldierFilterUI", JsonTree.Create("callback", callback));

    public override void OnStart()
    {
        xButton("okBtn").SetListener(_ =>
        {
            var answer = JsonTree.Create("soldierGradeData", Ticked("soldierGradeList"), "soldierTypeData", Ticked("soldierTypeList"));
            var callback = viewData!["callback"] as XUIEventCallback;
            CloseUI();
            callback?.Callback(answer);
        });
    }

    public override void OnShow(XEvent e)
    {
        Fill("soldierGradeList",
            AutoCollectController.AllGrades.Values.Select(Convert.ToInt32),
            static grade => Localization.Get("church_grade", Localization.Get($"TroopsUp_num_{grade}")));
        Fill("soldierTypeList", Enumerable.Range(1, Kinds), static kind => Localization.Get($"soldier_type_{kind}"));
        // Needs the names that Fill has just given: the third row is "3", so its sprite is looked
        // up by "S3".
        foreach (var row in xWidget<XList>("soldierTypeList"))
            row.gameObject.GetWidget<Sprite>("typeTex")
                .SetSpriteName(ZemCityController.GetSoldierTypeSpriteName("S" + row.gameObject.Name));
    }

    /// <summary>All is ticked at first.</summary>
    void Fill(string list, IEnumerable<int> numbers, Func<int, string> nameOf) => xWidget<XList>(list).Fill(numbers.Index(), (row, one) =>
    {
        // The place in the list counted from 1, not the number itself: the second row answers as
        // "2" whatever grade it shows.
        row.Name = $"{one.Index + 1}";
        row.GetWidget<Label>("Label").SetText(nameOf(one.Item));
        row.GetComponent<Toggle>()!.Value = true;
    });

    /// <summary>
    /// Puts 1 under the name of each ticked row and leaves the others out, so without ticks the
    /// tree is empty.
    /// </summary>
    JsonTree Ticked(string list)
    {
        var ticked = new JsonTree();
        foreach (var row in xWidget<XList>(list).Where(static row => row.gameObject.GetComponent<Toggle>()!.Value))
            ticked[row.gameObject.Name] = 1;
        return ticked;
    }
}
