namespace Crownmere;

/// <summary>
/// A page with all about a wonder. On top it shows its place on the map, who holds it, and whether lords fight for it; that is the part
/// "wonder_stage".
/// </summary>
public abstract class WonderPage : XUI
{
    const string LastHero = "H21";

    protected JsonTree m_data = JsonTree.Empty;

    protected WonderPage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string Id => viewData!.GetString("wonderId");

    /// <summary>The kingdom that the wonder was opened for.</summary>
    protected int curKid => viewData!.GetInt("curKid");

    protected JsonTree Row => WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;

    protected WonderType Type => Row.GetEnum<WonderType>("type");

    protected bool IsContested => m_data.GetInt("status") != 0;

    /// <summary>The holder's alliance with its tag.</summary>
    protected string AllianceText => XPlayerName.WithTag(m_data.GetString("gSName"), m_data.GetString("gName"));

    /// <summary>The hero who stands for the holder.</summary>
    protected string HolderHero => m_data.GetString("head") is { Length: > 0 } hero ? hero : LastHero;

    /// <summary>What the holder's hero wears.</summary>
    protected int HolderSkin => JsonTree.Parse(m_data.GetString("lordShow"))?.GetInt("head_skin_id") ?? 0;

    public override void OnStart()
    {
        // Contests may end early, and others may take what the player's alliance holds.
        RefreshOn("group.wonder");
        WorldController.Watch(this, () => (m_data.GetInt("k"), m_data.GetInt("x"), m_data.GetInt("y")), ShowAnew);
        xLabel("Pos").SetListener(_ =>
        {
            CloseUI();
            UIWorldMap.ShowAndMove(m_data.GetInt("x"), m_data.GetInt("y"), k: m_data.GetInt("k"));
        });
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetSubJsonTree("data")!;
        UpdateUI();
    }

    protected abstract void UpdateUI();

    /// <summary>Asks anew how it stands.</summary>
    protected override void Refresh() => ZemBridge.Quietly(() => WorldController.GetWonderView(curKid, int.Parse(Id), WhileOpen(info =>
    {
        m_data = info;
        UpdateUI();
    })));

    protected void ShowStage()
    {
        var row = Row;
        xLabel("TitleBG/title").SetText(Localization.Get(row.GetString("name_key")));
        xWidget<Sprite>("OwnerIcon").SetSpriteName(
            m_data.GetString("gImg") is { Length: > 0 } banner ? banner : row.GetString("pic_key"), 40, 44);
        xWidget<Sprite>("WonderIcon").SetSpriteName(row.GetString("pic_key"), 220, 180);
        xWidget<Sprite>("land").SetSpriteName("land_" + row.GetString("pic_key"));
        xLabel("KingId").SetText(Localization.Get("teleport_function_39", m_data.GetInt("k")));
        var state = WonderState.Of(Id, m_data.GetInt("status"), m_data.GetInt64("nextOpenTime"), m_data.GetInt64("pkEndTime"),
            m_data.GetInt("bridge_semi_open_et"), m_data.GetInt("show_reward") == 1);
        xSubObject("Timer").SetActive(!state.IsContest || Type != WonderType.CheckPoint);
        xWidget<Sprite>("State").SetSpriteName(state.Icon);
        state.ShowSigns(xSubObject("signs"), m_data.GetString("gImg"));
        var tint = state.IsContest ? Tints.WorseOnDark : state.IsHalfOpen ? "" : Tints.BetterOnDark;
        xLabel("StateInfo").SetText(tint + Localization.Get(state.Text));
        state.Show(xWidget<XCountdown>("TimerInfo"), state.IsHalfOpen ? XCountdown.MODE.D_H_M_S : null);
        state.Then(this, Refresh);
    }

    /// <param name="who">Who holds it, or that nobody does.</param>
    /// <param name="alliance">The alliance that he belongs to.</param>
    /// <param name="hero">The hero whose figure stands there; "" for nobody.</param>
    /// <param name="skin">What that hero wears.</param>
    protected void ShowHolder(string who, string alliance, string hero, int skin)
    {
        xLabel("Name").SetText(who);
        xLabel("Union").SetText(Localization.Get("teleport_function_38", alliance));
        var place = Localization.Get("Maincity_147", m_data.GetInt("k"), m_data.GetInt("x"), m_data.GetInt("y"));
        xLabel("Pos").SetText(hero == "" ? "" : $"[u]{place}[/u]");
        xSubObject("HeroPreview").SetActive(hero != "");
        if (hero == "")
            return;
        var row = ConfigManager.GetConfig("hero", hero) ?? ConfigManager.GetRow("hero", LastHero);
        xWidget<XModelPreviewer>("HeroPreview").PreviewModel(HeroController.GetHeroSkinPath(row.GetString("res_path"), skin),
            row.GetFloat("scale", 1), new Vector3(0, -30, 0));
    }
}
