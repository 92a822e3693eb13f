namespace Crownmere;

/// <summary>
/// All about a wonder: who holds it, what it gives, and what its lord may do. The main wonder belongs to the king, the holy city to the lord
/// of the ancient realm, and each of its temples has a gift every day.
/// </summary>
public sealed partial class UIWonderDetail : XUI
{
    const string Throne = "100", LastHero = "H21";

    const int LeastContent = 120;

    JsonTree m_data = JsonTree.Empty;

    public UIWonderDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Id => viewData!.GetString("wonderId");

    /// <summary>The kingdom that the wonder was opened for.</summary>
    int curKid => viewData!.GetInt("curKid");

    WonderType Type => WorldController.GetWonderCfg(Id)?.GetEnum<WonderType>("type") ?? WonderType.None;

    bool IsTemple => Type is WonderType.Temple or WonderType.TypeAncientTemple;

    bool IsContested => m_data.GetInt("status") != 0;

    static bool IsAbroad => GlobalManager.main_actor.GetZemPropController().isCrossServer;

    /// <summary>Asks the server for all about a wonder, and shows it.</summary>
    public static void Show(int k, int wonderId) => WorldController.GetWonderView(k, wonderId, info =>
        UIMgr.instance.ShowUI("WonderDetailUI", JsonTree.Create("wonderId", wonderId, "data", info, "curKid", k)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UIWonderRule.Show(Id, IsTemple ? m_data.GetSubJsonTree("temple_list") : null));
        xButton("kings").SetListener(static _ => UIWonderKings.Show(GlobalManager.main_actor.GetZemPropController().k));
        xButton("btn_rank").SetListener(_ => UIRank.ShowWonderOccuptRank(Id));
        xLabel("Pos").SetListener(_ =>
        {
            CloseUI();
            UIWorldMap.ShowAndMove(m_data.GetInt("x"), m_data.GetInt("y"), k: m_data.GetInt("k"));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps.GetSubJsonTree("data")!;
        UpdateUI();
    }

    void UpdateUI()
    {
        var row = WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;
        xLabel("TitleBG/title").SetText(Localization.Get(row.GetString("name_key")));
        xWidget<Sprite>("OwnerIcon").SetSpriteName(m_data.GetString("gImg") is { Length: > 0 } banner ? banner : row.GetString("pic_key"), 40, 44);
        xWidget<Sprite>("WonderIcon").SetSpriteName(row.GetString("pic_key"), 220, 180);
        xWidget<CellView>("land").Show(m_data.GetInt("k"), m_data.GetInt("x"), m_data.GetInt("y"));
        xLabel("KingId").SetText(Localization.Get("teleport_function_39", m_data.GetInt("k")));
        ShowState();
        ShowHolder();
        ShowDuties();
        ShowHonor(row);
        var (goods, title, rule) = WonderRewards.Of(Id, m_data.GetInt("show_reward"));
        xSubObject("firstOccupyRewards").SetActive(GlobalManager.IS_NEW_MAP && goods.Count > 0 && m_data.GetInt("show_reward") is 0 or 1);
        xLabel("firstOccupyRewards/head/title").SetTextKey(title);
        XListEx.UpdateReward(xWidget<XList>("RewardList"), goods);
        xButton("Info").SetListener(_ => UIRule.Show(0, Localization.Get(rule), "word_ruleDescription"));
        xWidget<XWonderEffects>("Effects").Show(Id, Type, m_data);
        xWidget<UIGridEx>("content").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("ContainerInfo"), xWidget<Widget>("content").Height, LeastContent);
    }

    void ShowState()
    {
        var state = WonderState.Of(Id, m_data.GetInt("status"), m_data.GetInt64("nextOpenTime"), m_data.GetInt64("pkEndTime"),
            m_data.GetInt("bridge_semi_open_et"), m_data.GetInt("show_reward") == 1);
        xSubObject("Timer").SetActive(!state.IsContest || Type != WonderType.CheckPoint);
        xWidget<Sprite>("State").SetSpriteName(state.Icon);
        xLabel("StateInfo").SetTextKey(state.Text);
        state.Show(xWidget<XCountdown>("TimerInfo"), state.IsHalfOpen ? XCountdown.MODE.D_H_M_S : null);
    }

    void ShowHolder()
    {
        var (name, hasGuard) = (m_data.GetString("name"), GlobalManager.IS_NEW_MAP && IsTemple && m_data.GetInt("temple_npc") != 0);
        var isHeld = name != "";
        var tag = Markup.Escape($"[{m_data.GetString("gSName")}]{m_data.GetString("gName")}");
        xLabel("Union").SetText(Localization.Get("teleport_function_38", isHeld ? tag : Localization.Get(hasGuard ? "word_none" : "word_notHaveing")));
        xLabel("Name").SetText(isHeld ? HolderText(Markup.Escape(name))
            : hasGuard ? $"{Localization.Get("holycity_8")}{Localization.Get("word_temple_garde")}" : Localization.Get("Maincity_167")); // sic
        xLabel("Pos").SetText(isHeld || hasGuard ? $"[u]{Localization.Get("Maincity_147", m_data.GetInt("k"), m_data.GetInt("x"), m_data.GetInt("y"))}[/u]" : "");
        xSubObject("HeroPreview").SetActive(isHeld || hasGuard);
        if (!isHeld && !hasGuard)
            return;
        var id = isHeld ? m_data.GetString("head") : ConfigManager.GetConfig("temple", Id)?.GetString("hero_head") ?? LastHero;
        var hero = ConfigManager.GetConfig("hero", id) ?? ConfigManager.GetConfig("hero", LastHero) ?? JsonTree.Empty;
        var skin = isHeld ? JsonTree.Parse(m_data.GetString("lordShow"))?.GetInt("head_skin_id") ?? 0 : 0;
        xWidget<XModelPreviewer>("HeroPreview").PreviewModel(HeroController.GetHeroSkinPath(hero.GetString("res_path"), skin),
            hero.GetFloat("scale", 1), new Vector3(0, -30, 0));
    }

    /// <summary>Whoever rules is called so in times of peace; while lords fight, or without land around it, he only holds the place.</summary>
    string HolderText(string name)
    {
        var isJoined = Type is WonderType.Big or WonderType.Temple or WonderType.TypeAncientTemple || m_data.GetInt("inConnect") == 1;
        var holds = Localization.Get("holycity_8") + name;
        if (IsContested)
            return holds;
        if (Id == Throne)
        {
            if (!isJoined)
                return holds;
            var home = Servers.IsAncientWarServer(m_data.GetInt("k")) == 1 ? m_data.GetInt("gKid") : m_data.GetInt("k");
            return m_data.GetInt("is_king") == 1 ? Localization.Get(home == curKid ? "kingdom_title_1" : "Maincity_306") + " " + name
                : Localization.Get("Maincity_92", name);
        }
        if (Type is WonderType.Small or WonderType.Mid && !(GlobalManager.IS_NEW_MAP && isJoined))
            return holds;
        var isHandedOver = Type == WonderType.TypeAncientCity && !m_data.GetBool("transfer", true);
        return (isHandedOver ? $"({Localization.Get("word_transfer")}) " : "") + Localization.Get("Maincity_92", name);
    }

    void ShowHonor(JsonTree row)
    {
        var honors = new[] { ("honor_personal", "honor_point_ancient"), ("honor_union", "alliance_ph"), ("honor_kingdom", "kingdom_ph") }
            .Select(honor => (Text: honor.Item2, Value: row.GetInt(honor.Item1))).Where(static honor => honor.Value > 0).ToList();
        xSubObject("ContainerHonorValueInfo").SetActive(honors.Count > 0);
        xButton("btn_detail").SetListener(static _ => UIRule.Show(-1, Localization.Get("get_hp_tips1"), "word_ruleDescription"));
        xWidget<XList>("ContainerHonorList").Fill(honors, static (line, honor) =>
        {
            line.GetElement("Icon").SetActive(false);
            line.GetWidget<Label>("Name").SetTextKey(honor.Text);
            line.GetWidget<Label>("Num").SetText($"+{honor.Value}");
        });
        xWidget<UIGridEx>("ContainerHonorValueInfo").ResetPositionAndAdjustParentSize();
    }
}
