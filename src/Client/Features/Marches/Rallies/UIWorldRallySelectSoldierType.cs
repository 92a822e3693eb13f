namespace Crownmere;

/// <summary>
/// The kinds of soldiers that the leader of a rally asks his allies for. He can have his choice remembered for the next one.
/// </summary>
public sealed class UIWorldRallySelectSoldierType : XUI
{
    const string Saved = "rally_select_soldier_type";

    JsonTree m_selectSoldiers = new();

    public UIWorldRallySelectSoldierType() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What the player chose when he last had it remembered; "" for nothing.</summary>
    public static string Remembered => PlayerPrefsManager.GetString(Saved, "");

    bool IsAll => m_selectSoldiers.GetKeys().TrueForAll(kind => m_selectSoldiers.GetBool(kind));

    /// <param name="select_soldiers">The present choice: the kinds from "1" to "5" as JSON; "" for all.</param>
    /// <param name="cb">Gets the new one.</param>
    public static void Show(string select_soldiers, Action<string> cb) =>
        UIMgr.instance.ShowUI("WorldRallySelectSoldierTypeUI", JsonTree.Create("select_soldiers", select_soldiers, "cb", cb));

    public override void OnStart() => xButton("OK").SetListener(_ => Choose());

    public override void OnShow(XEvent e)
    {
        var chosen = JsonTree.Parse(e.ps.GetString("select_soldiers"));
        m_selectSoldiers = new();
        for (var kind = 1; kind <= 5; kind++)
            m_selectSoldiers.SetBool($"{kind}", chosen?.GetBool($"{kind}") ?? true);
        xWidget<Toggle>("RememberChoose").Value = Remembered != "";
        Refresh();
    }

    protected override void Refresh() => xWidget<XList>("List").Fill(m_selectSoldiers.GetKeys().Prepend(""), (row, kind) =>
    {
        row.Name = kind == "" ? "all" : kind;
        row.GetWidget<Sprite>("icon").SetSpriteName(kind == ""
            ? "icon_AccountGroup@Copper"
            : ZemCityController.GetSoldierTypeSpriteName("S" + kind));
        row.GetWidget<Label>("SoldierName").SetTextKey(kind == "" ? "word_all" : "soldier_type_" + kind);
        row.GetElement("Check").SetActive(kind == "" ? IsAll : m_selectSoldiers.GetBool(kind));
        row.SetListener(_ =>
        {
            var (isOn, kinds) = (kind == "" ? !IsAll : !m_selectSoldiers.GetBool(kind), kind == "" ? m_selectSoldiers.GetKeys() : [kind]);
            kinds.ForEach(one => m_selectSoldiers.SetBool(one, isOn));
            Refresh();
        });
    });

    void Choose()
    {
        var kinds = m_selectSoldiers.ToString();
        PlayerPrefsManager.SetString(Saved, xWidget<Toggle>("RememberChoose").Value ? kinds : "", 0);
        CloseUI();
        (viewData!.GetObject("cb") as Action<string>)?.Invoke(kinds);
    }
}
