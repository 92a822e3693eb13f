/*
 * Shows the knights or their partners in four tabs, three of them lists and one a table of summed
 * skills. OnShow picks the first tab, OnToggle resets both filters for a new tab, and a later
 * choice in a droplist sets its field and calls UpdateUI. That method fetches childs anew for the
 * tab and then runs UpdateNormalStat or UpdateAttributeStat, which both read childs and so must
 * come after it. On closing, the screen sends an event to LoverChildMarriageUI.
 */
namespace Crownmere;

/// <summary>All knights and their partners, and what they do for the lord together.</summary>
public sealed class UILoverChildStat : XUI
{
    const string All = "all", Other = "other", Man = "man";

    static readonly KeyValuePair<string, string>[] m_genderArr =
        [new(All, "ChildStatAll"), new(Man, "ChildStatMan"), new("woman", "ChildStatWoman")];

    /// <summary>For whom skills are. Whatever serves nobody of these serves the realm.</summary>
    static readonly KeyValuePair<string, string>[] m_attArr =
        [.. LoverController.childSoldierType.Select(static type => new KeyValuePair<string, string>(
            type.Key switch { "0" => All, "10" => Other, _ => type.Key }, type.Value))];

    /// <summary>What a tab says while it has nobody to show.</summary>
    static readonly Dictionary<string, string> s_empty = new()
    {
        ["single"] = "marry_Propose_Tips2", ["married"] = "marry_Propose_Tips3", ["spouse"] = "ChildStatNoPa",
        ["attribute"] = "family_noChild",
    };

    List<JsonTree> childs = [];
    string m_genderType = All, m_attType = All, m_select = "";

    public static void Show() => UIMgr.instance.ShowUI("LoverChildStatUI");

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);

    public override void OnShow(XEvent e)
    {
        // OnToggle ignores a tab that equals m_select, so without this reset a reopened screen
        // would keep its old rows when "single" was the last tab.
        m_select = "";
        xWidget<UIToggleEx>("Toggle").SetTab("single", true);
    }

    public override void OnClose(XEvent e)
    {
        // While the game quits, no event goes out to the other screen.
        if (!GlobalManager.m_isQuiting)
            UIMgr.instance.OnEvent("LoverChildMarriageUI", "LeaveOverview");
    }

    /// <summary>The list of knights lies below, and goes too.</summary>
    public override void OnEscape()
    {
        base.OnEscape();
        UIMgr.instance.CloseUI("LoverChildMarriageUI");
    }

    void OnToggle()
    {
        // A second tap on the tab already shown ends here, so it doesn't reset the filters.
        if (xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name is not { } tab || tab == m_select)
            return;
        (m_select, m_genderType, m_attType) = (tab, All, All);
        xWidget<XDropList>("GenderBtn").Offer(m_genderArr, All, gender =>
        {
            m_genderType = gender;
            UpdateUI();
        });
        xWidget<XDropList>("AttBtn").Offer(m_attArr, All, type =>
        {
            m_attType = type;
            UpdateUI();
        });
        UpdateUI();
    }

    void UpdateUI()
    {
        // For "spouse" the filters look at the partner, yet childs still holds the knights, whose
        // partners UpdateNormalStat looks up again. The summing tab passes no filter, so the
        // droplists don't change its totals.
        childs = m_select switch
        {
            "single" => Lovers.GetKnightChilds(SelectFunc, 1),
            "married" => Lovers.GetKnightChilds(SelectFunc, 2),
            "spouse" => Lovers.GetKnightChilds(SelectCoupleFunc, 2),
            _ => Lovers.GetKnightChilds(0, 0),
        };
        var isSum = m_select == "attribute";
        xSubObject("NormalStatInfo").SetActive(!isSum);
        xSubObject("AttributeStat").SetActive(isSum);
        if (isSum)
            UpdateAttributeStat();
        else
            UpdateNormalStat();
        xWidget<EmptyState>("NoChildTip").Show(childs.Count == 0);
        // Looked up even when the list has rows, so each tab's name must be a key of s_empty or
        // this throws.
        xLabel("noChildLab").SetTextKey(s_empty[m_select]);
    }

    bool SelectFunc(JsonTree? child)
    {
        // The comparisons run from left to right: the filter being Man must agree with Gender
        // being 1. For "woman" and a Gender of 1, false != true holds and the child is left out.
        // Null or empty trees, such as a missing partner, fail first.
        if (child is not { Count: > 0 } || m_genderType != All && m_genderType == Man != (child.GetInt("Gender") == 1))
            return false;
        if (m_attType == All)
            return true;
        // A child without a skill passes only under All. Other takes any target that is no key of
        // m_attArr; since "0" was turned into All there, a target of "0" falls under Other as
        // well.
        var target = LoverController.GetChildSkill(child)?.GetString("target_f");
        return target is not null && (m_attType == Other ? !Array.Exists(m_attArr, type => type.Key == target) : target == m_attType);
    }

    bool SelectCoupleFunc(JsonTree child) => SelectFunc(ChildSkills.PartnerOf(child));

    void UpdateNormalStat()
    {
        // Whoever isn't shown just now counts all the same.
        var (arePartners, all, limit) = (m_select == "spouse", Lovers.GetKnightChilds(0, 0), LoverController.SpouseLimit);
        xWidget<ScrollView>("NormalStatList").Begin();
        xWidget<XList>("NormalStatList").Fill(childs, (row, child) =>
        {
            // The partner can't be null here, because SelectCoupleFunc lets a child through only
            // if its partner passed SelectFunc.
            var shown = arePartners ? ChildSkills.PartnerOf(child)! : child;
            row.GetWidget<Label>("Name").SetText(Markup.Escape(shown.GetString("OffspringName")));
            row.GetWidget<Label>("Lv").SetInt(shown.GetInt("Level"));
            row.GetWidget<Sprite>("face").SetSpriteName(LoverController.PortraitOfChild(shown));
            row.GetWidget<Sprite>("Gender").SetSpriteName(shown.GetInt("Gender") == 1 ? "icon_nanfuhao" : "icon_nvfuhao");
            row.GetWidget<Label>("Buff").SetText(LoverController.GetChildBuffString(shown));
            // A knight counts in any case, a partner only if the couple passes the check against
            // all knights and the limit.
            row.GetWidget<Label>("Active").SetTextKey(
                !arePartners || LoverController.CheckCoupleBuffActive(all, child, limit) ? "child_counts" : "child_rests");
        });
    }

    /// <summary>What all skills come to, each by its name.</summary>
    void UpdateAttributeStat()
    {
        // Sums by skill name, so .05 and .03 under one name become .08. A partner adds to it only
        // where its couple is active.
        var buffMapping = new Dictionary<string, float>();
        foreach (var child in childs)
        {
            Add(child);
            if (ChildSkills.PartnerOf(child) is { } partner
                && LoverController.CheckCoupleBuffActive(childs, child, LoverController.SpouseLimit))
                Add(partner);
        }
        xWidget<XList>("AttributeStatList").Fill(buffMapping, static (row, buff) =>
        {
            row.GetWidget<Label>("Name").SetTextKey(buff.Key);
            row.GetWidget<Label>("Buff").SetText("+" + LoverController.Percent(buff.Value));
        });

        void Add(JsonTree one)
        {
            var value = LoverController.GetChildSKillValue(one, out var name);
            buffMapping[name] = buffMapping.GetValueOrDefault(name) + value;
        }
    }
}
