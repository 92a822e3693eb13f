/*
 * Finds partners for one child, page by page, by kind of lord and by wished skill, and lets the
 * player propose to one. The wishes sit in m_filterData under type, buff and lv, which the filter
 * panel changes in place. ShowFirst and Turn set the page and then call RequestWholeMarriageView,
 * whose answer UpdateList draws. Type and buff go to the server, while lv is applied to the answer
 * here.
 */
namespace Crownmere;

/// <summary>Everybody whom one of the player's children could marry now, a page at a time.</summary>
public sealed class UILoverChildProposeList : XUI
{
    const int KnobAside = 10;
    const string Chosen = "09AC01", Other = "FFE5C4";

    readonly int m_limit = 20;
    readonly JsonTree m_filterData = new();

    string m_childId = "";
    JsonTree m_childInfo = JsonTree.Empty;
    int m_proposeType = MarriageState.OfAllLords, m_offsetPage;

    /// <summary>
    /// Counts from 0, while the label counts from 1. Going through the setter keeps the two
    /// together.
    /// </summary>
    int offsetPage
    {
        get => m_offsetPage;
        set
        {
            m_offsetPage = value;
            xLabel("LblPage").SetInt(value + 1);
        }
    }

    GameObject m_filterContainer => xSubObject("FilterContainer");

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverChildProposeListUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        xButton("LeftBtn").SetListener(_ => Turn(-1));
        xButton("RightBtn").SetListener(_ => Turn(1));
        xButton("filter2Btn").SetListener(_ =>
        {
            SetProposeType(m_proposeType == MarriageState.OfAllLords ? MarriageState.OfAllies : MarriageState.OfAllLords);
            ShowFirst();
        });
        xButton("filterBtn").SetListener(_ =>
        {
            ShowFilter(true);
            UpdateFilterContainer();
        });
        // The wishes may have changed, so the search starts over at the first page.
        xButton("FilterClose").SetListener(_ =>
        {
            ShowFilter(false);
            ShowFirst();
        });
        xButton("Lv/lvBtn").SetListener(field => UINumInput.Show(field, answer => SetLevel(answer.GetInt("num"))));
    }

    public override void OnShow(XEvent e)
    {
        m_childId = e.ps.GetString("id");
        m_childInfo = Lovers.GetChildInfo(m_childId) ?? JsonTree.Empty;
        ShowFilter(false);
        m_filterData.Clear();
        // The wishes of the last showing are cleared first, and lv is set after the merge, so it
        // wins over a level that came with it.
        m_filterData.Merge(MarriageWish.For(m_childInfo));
        // At first any level will do.
        m_filterData["lv"] = MarriageWish.Levels(m_childInfo).Least;
        // The kind of lord survives from the last showing, and this puts the colours and the knob
        // in line with it.
        SetProposeType(m_proposeType);
        ShowFirst();
    }

    void Turn(int by)
    {
        if (offsetPage + by < 0)
            return;
        offsetPage += by;
        RequestWholeMarriageView();
    }

    void ShowFirst()
    {
        offsetPage = 0;
        RequestWholeMarriageView();
    }

    void RequestWholeMarriageView()
    {
        Lovers.RequestWholeMarriageView(m_childId, m_limit, m_offsetPage, m_proposeType, Wanted("type"),
            Wanted("buff"), WhileOpen(UpdateList));

        // A wish of 0 means none and is sent as an empty text; 3 is sent as "3".
        string Wanted(string what) => m_filterData.GetInt(what) is not 0 and var key ? $"{key}" : "";
    }

    void SetProposeType(int type)
    {
        m_proposeType = type;
        var isFirst = type != MarriageState.OfAllies;
        xLabel("filterLbl1").Color = ColorConst.BBCodeToColor(isFirst ? Chosen : Other);
        xLabel("filterLbl2").Color = ColorConst.BBCodeToColor(isFirst ? Other : Chosen);
        xSubObject("knob/select").LocalPosition = new(isFirst ? -KnobAside : KnobAside, 0, 0);
    }

    void UpdateList(JsonTree info)
    {
        // The server knows nothing of the level.
        var all = info.GetSubJsonTreeList("MarriageList");
        // Filtering after the answer means a page can show fewer than 20 suitors, or none, though
        // later pages have more.
        var suitors = all.FindAll(child => child.GetInt("Level") >= m_filterData.GetInt("lv"));
        xWidget<EmptyState>("noProposeLab").Show(suitors.Count == 0);
        xWidget<XList>("list").Fill(suitors, (row, suitor) =>
        {
            Suitor.Show(row, suitor);
            var wishes = info.GetSubJsonTreeList("ProposceRule." + suitor.GetString("OffspringId")); // sic
            row.GetElement("wishes").SetActive(wishes.Count > 0);
            row.GetWidget<XList>("BuffList").Fill(wishes, static (icon, wish) =>
                icon.GetComponent<Sprite>().SetSpriteName(Lovers.GetChildSkillIconName(wish.GetInt("type"), wish.GetInt("buff"))));
            row.GetWidget<Button>("btn").SetListener(_ => Suitor.AskAtLimit(suitor, () => UISelectMarriageItem.Show(m_childId, suitor)));
        });
        xWidget<ScrollView>("list").Begin();
        // Goes by the number received, not shown: 20 received and 3 left after the level filter
        // still allow the next page. With exactly 20 on the last page, the next one is empty.
        xButton("RightBtn").IsEnabled = all.Count >= m_limit;
        xButton("LeftBtn").IsEnabled = offsetPage > 0;
    }

    /// <summary>What the player looks for is chosen in place of the list.</summary>
    void ShowFilter(bool isOpen)
    {
        m_filterContainer.SetActive(isOpen);
        xSubObject("page").SetActive(!isOpen);
    }

    void UpdateFilterContainer()
    {
        xLabel("Stat/popupList/Label").SetTextKey(MarriageWish.GenderOf(m_filterData));
        SetLevel(m_filterData.GetInt("lv"));
        var (least, most) = MarriageWish.Levels(m_childInfo);
        xLabel("limit").SetText($"({least}-{most})");
        MarriageWish.OfferSkills(xWidget<XDropList>("Soldier/popupList"), xWidget<XDropList>("Attri/popupList"), m_filterData,
            static () => { });
    }

    void SetLevel(int level)
    {
        // Clamped to the child's limits first, and the label then reads the stored value, so it
        // shows the level in force and not the number typed.
        m_filterData["lv"] = MarriageWish.Clamp(m_childInfo, level);
        xLabel("Lv/lvBtn/Label").SetText(BuildingStars.Level(m_filterData.GetInt("lv")));
    }
}
