/*
 * Shows one wonder on a page: its stage, holder, duties, honor, rewards and effects. The static
 * Show asks the server first and opens the window with the reply; OnStart binds the buttons whose
 * action stays the same, and UpdateUI fills the rest from m_data, again after a temple's gift is
 * taken. UpdateUI ends by measuring the content, so whatever shows, hides or resizes a part has to
 * run before that.
 */
namespace Crownmere;

/// <summary>
/// All about a wonder: who holds it, what it gives, and what its lord may do. The main wonder belongs to the king, the holy city to the
/// lord
/// of the ancient realm, and each of its temples has a gift every day.
/// </summary>
public sealed partial class UIWonderDetail : WonderPage
{
    const int LeastContent = 120, Rim = 8;

    bool IsTemple => Type is WonderType.Temple or WonderType.TypeAncientTemple;

    static bool IsAbroad => WorldMap.IsAbroad;

    /// <summary>Asks the server for all about a wonder, and shows it.</summary>
    public static void Show(int k, int wonderId) => WorldController.GetWonderView(k, wonderId, info =>
        UIMgr.instance.ShowUI("WonderDetailUI", JsonTree.Create("wonderId", wonderId, "data", info, "curKid", k)));

    public override void OnStart()
    {
        base.OnStart();
        // The list of blessings is read at the press, so the rules get what m_data holds by then.
        // Other kinds pass null, and the rule screen then gets no "wonderData" at all.
        xButton("DetailBtn").SetListener(_ => UIWonderRule.Show(Id, IsTemple ? m_data.GetSubJsonTree("temple_list") : null));
        xButton("kings").SetListener(static _ => UIWonderKings.Show(GlobalManager.main_actor.GetZemPropController().k));
        xButton("btn_rank").SetListener(_ => UIRank.ShowWonderOccuptRank(Id));
    }

    protected override void UpdateUI()
    {
        ShowStage();
        ShowHolder();
        ShowDuties();
        ShowHonor(Row);
        var (goods, title, rule) = WonderRewards.Of(Id, m_data.GetInt("show_reward"));
        // Three things must hold: the new map, at least one reward, and a show_reward of 0 or 1. A
        // value of 2 hides the box even when there are goods.
        xSubObject("firstOccupyRewards").SetActive(GlobalManager.IS_NEW_MAP && goods.Count > 0 && m_data.GetInt("show_reward") is 0 or 1);
        xLabel("firstOccupyRewards/head/title").SetTextKey(title);
        XListEx.UpdateReward(xWidget<XList>("RewardList"), goods);
        xButton("Info").SetListener(_ => UIRule.Show(0, Localization.Get(rule), "word_ruleDescription"));
        xWidget<XWonderEffects>("Effects").Show(Id, Type, m_data);
        // The grid can only be laid out once all its parts are filled and switched, and the next
        // line reads the height that results.
        xWidget<UIGridEx>("content").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("ContainerInfo"), xWidget<Widget>("content").Height + Rim, LeastContent);
    }

    void ShowHolder()
    {
        // A lord's name wins over a guard, and a guard over "nobody". The raw name is tested for
        // emptiness and escaped only for display. The guard's picture comes from the temple's row
        // in the table, or is "-" if there is none.
        var name = m_data.GetString("name");
        var hasGuard = GlobalManager.IS_NEW_MAP && IsTemple && m_data.GetInt("temple_npc") != 0;
        if (name != "")
            ShowHolder(HolderText(Markup.Escape(name)), AllianceText, HolderHero, HolderSkin);
        else if (hasGuard)
            ShowHolder($"{Localization.Get("holycity_8")}{Localization.Get("word_temple_garde")}", Localization.Get("word_none"), // sic
                ConfigManager.GetConfig("temple", Id)?.GetString("hero_head") ?? "-", 0);
        else
            ShowHolder(Localization.Get("Maincity_167"), Localization.Get("word_notHaveing"), "", 0);
    }

    /// <summary>
    /// Whoever rules is called so in times of peace; while lords fight, or without land around it, he only holds the place.
    /// </summary>
    string HolderText(string name)
    {
        // The main wonder and both kinds of temple count as joined whatever inConnect says; any
        // other kind needs inConnect to be 1.
        var isJoined = Type is WonderType.Big or WonderType.Temple or WonderType.TypeAncientTemple || m_data.GetInt("inConnect") == 1;
        var holds = Localization.Get("holycity_8") + name;
        if (IsContested)
            return holds;
        if (Type == WonderType.Big)
        {
            if (!isJoined)
                return holds;
            // On an ancient war server the holder's kingdom, gKid, stands in for the wonder's own.
            // With k 900 and gKid 12, home is 12, so a king is called "kingdom_title_1" only if
            // curKid is 12, and "Maincity_306" otherwise.
            var home = Servers.IsAncientWarServer(m_data.GetInt("k")) == 1 ? m_data.GetInt("gKid") : m_data.GetInt("k");
            return m_data.GetInt("is_king") == 1 ? Localization.Get(home == curKid ? "kingdom_title_1" : "Maincity_306") + " " + name
                : Localization.Get("Maincity_92", name);
        }
        // The pattern covers both kinds before && applies: a small or middle wonder has a ruler
        // only on the new map and when joined. A middle one with inConnect 0 is merely held.
        if (Type is WonderType.Small or WonderType.Mid && !(GlobalManager.IS_NEW_MAP && isJoined))
            return holds;
        // Only an explicit false puts the bracketed word before the name; if the field is absent,
        // the fallback true leaves it out.
        var isHandedOver = Type == WonderType.TypeAncientCity && !m_data.GetBool("transfer", true);
        return (isHandedOver ? $"({Localization.Get("word_transfer")}) " : "") + Localization.Get("Maincity_92", name);
    }

    void ShowHonor(JsonTree row)
    {
        // Each pair is a column of the row and the key of its text. Values of zero or less are
        // dropped: 100, 0 and 50 give two lines, and three zeros hide the whole box.
        var honors = new[] { ("honor_personal", "honor_point_ancient"), ("honor_union", "alliance_ph"), ("honor_kingdom", "kingdom_ph") }
            .Select(honor => (Text: honor.Item2, Value: row.GetInt(honor.Item1))).Where(static honor => honor.Value > 0).ToList();
        xSubObject("ContainerHonorValueInfo").SetActive(honors.Count > 0);
        xButton("btn_detail").SetListener(static _ => UIRule.Show(-1, Localization.Get("get_hp_tips1"), "word_ruleDescription"));
        xWidget<XList>("ContainerHonorList").Fill(honors, static (line, honor) =>
        {
            line.GetElement("Icon").SetActive(false);
            line.GetWidget<Label>("Name").SetTextKey(honor.Text);
            line.GetWidget<Label>("Num").SetText($"+{XUtil.ToFormatString(honor.Value, 1)}");
        });
        xWidget<UIGridEx>("ContainerHonorValueInfo").ResetPositionAndAdjustParentSize();
    }
}
