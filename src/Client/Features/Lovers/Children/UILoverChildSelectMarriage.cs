namespace Crownmere;

/// <summary>Up to three wishes of a child for its partner. Then the player pays for the proposal.</summary>
public sealed class UILoverChildSelectMarriage : XUI
{
    const int MAX_NUM = 3;

    /// <summary>Whose looks the wished partner has until there is one.</summary>
    const int Partner = 4;

    /// <summary>The shadow, and what becomes of it when it is known for whom the skill is, and what it raises.</summary>
    static readonly Color[] s_shapes = [Palette.Ink, Palette.Heather, Color.White];

    string m_childId = "";
    JsonTree m_childInfo = JsonTree.Empty;

    /// <summary>The wishes in their order. An empty place is null.</summary>
    List<JsonTree?> m_dataList = [];

    public static void Show(string childId) => LoverController.GetProposeRule(childId,
        info => UIMgr.instance.ShowUI("LoverChildSelectMarriageUI", JsonTree.Create("childId", childId, "data", info)));

    public override void OnStart()
    {
        xButton("OKBtn").SetListener(_ => LoverController.SetProposeRule(m_childId, m_dataList,
            _ => UISelectMarriageItem.Show(m_childId, null)));
    }

    public override void OnShow(XEvent e)
    {
        m_childId = e.ps.GetString("childId");
        m_childInfo = Lovers.GetChildInfo(m_childId) ?? JsonTree.Empty;
        m_dataList = [.. e.ps.GetObjectList("data.rule").Select(static rule => rule as JsonTree)];
        while (m_dataList.Count < MAX_NUM)
            m_dataList.Add(null);
        UpdateList();
    }

    void UpdateList()
    {
        m_dataList[0] ??= MarriageWish.For(m_childInfo);
        xWidget<XList>("list").Fill(Enumerable.Range(0, MAX_NUM), SetCell);
    }

    /// <summary>A wish, or the way to one more behind the last.</summary>
    void SetCell(GameObject cell, int place)
    {
        var wish = m_dataList[place];
        cell.SetActive(wish is not null || m_dataList[place - 1] is not null);
        cell.GetElement("Edit").SetActive(wish is not null);
        cell.GetElement("Add").SetActive(wish is null);
        cell.GetElement("btn").SetActive(wish is not null && place > 0);
        cell.GetWidget<Button>("Add").SetListener(_ => Change(place, MarriageWish.For(m_childInfo)));
        cell.GetWidget<Button>("btn").SetListener(_ => Change(place, null));
        if (wish is not null)
            SetShowCell(cell, wish);
    }

    void Change(int place, JsonTree? wish)
    {
        m_dataList[place] = wish;
        UpdateList();
    }

    void SetShowCell(GameObject cell, JsonTree wish)
    {
        var (least, most) = MarriageWish.Levels(m_childInfo);
        cell.GetWidget<Label>("Stat/popupList/Label").SetTextKey(MarriageWish.GenderOf(wish));
        cell.GetWidget<Label>("limit").SetText($"({Localization.Get("levels_from_to", least, most)})");
        ShowLevel(MarriageWish.Clamp(m_childInfo, wish.GetInt("lv")));
        cell.GetWidget<Button>("Lv/lvBtn").SetListener(field => UINumInput.Show(field, answer =>
        {
            wish["lv"] = MarriageWish.Clamp(m_childInfo, answer.GetInt("num"));
            ShowLevel(wish.GetInt("lv"));
        }));
        MarriageWish.OfferSkills(cell.GetWidget<XDropList>("Soldier/popupList"), cell.GetWidget<XDropList>("Attri/popupList"), wish,
            () => ShowWished(cell, wish));
        ShowWished(cell, wish);

        void ShowLevel(int level) => cell.GetWidget<Label>("Lv/lvBtn/Label").SetText(BuildingStars.Level(level));
    }

    /// <summary>Whoever is wished for is a shadow, which takes shape with each wish.</summary>
    void ShowWished(GameObject cell, JsonTree wish)
    {
        var (sex, stage) = (wish.GetInt("sex") == 1 ? "b" : "g", m_childInfo.GetString("OffspringType"));
        cell.GetWidget<Sprite>("Head/figure").SetSpriteName($"bust_{LoverController.GetChildModel(stage)}_{sex}{Partner}");
        cell.GetWidget<Sprite>("Head/figure").Color = s_shapes[(wish.GetInt("type") > 0 ? 1 : 0) + (wish.GetInt("buff") > 0 ? 1 : 0)];
        cell.GetElement("Head/icon").SetActive(wish.GetInt("type") > 0 || wish.GetInt("buff") > 0);
        cell.GetWidget<Sprite>("Head/icon").SetSpriteName(Lovers.GetChildSkillIconName(wish.GetInt("type"), wish.GetInt("buff")));
    }
}
