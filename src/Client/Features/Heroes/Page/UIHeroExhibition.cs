namespace Crownmere;

/// <summary>A hero on the stage: he shows each of his skills.</summary>
public sealed class UIHeroExhibition : XUI
{
    /// <summary>Whom a hero fights to show what he can do; the second one stands in when it is the first who shows himself.</summary>
    const string Sparring = "H1", OtherSparring = "H9";

    string m_hero_id = "";
    List<string> m_heroIds = [];

    public UIHeroExhibition() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="heroIds">The heroes that the player pages through.</param>
    public static void Show(string heroId, List<string> heroIds) =>
        UIMgr.instance.ShowUI("HeroExhibitionUI", JsonTree.Create("heroId", heroId, "m_heroIds", heroIds));

    public override void OnStart()
    {
        HeroPaging.Wire(gameObject, ChangeHero);
        xButton("btn_fight").SetListener(_ => Fight());
    }

    public override void OnShow(XEvent e)
    {
        ArrowManager.RemoveArrow();
        m_hero_id = e.ps.GetString("heroId");
        m_heroIds = e.ps["m_heroIds"] as List<string> ?? [];
        HeroPaging.ShowArrows(gameObject, m_heroIds.Count > 1);
        UpdateUI();
    }

    public void UpdateUI()
    {
        var row = ConfigManager.GetRow("hero", m_hero_id).Clone();
        var own = Heroes.GetHeroServerDataByID(m_hero_id);
        row["id"] = m_hero_id;
        xLabel("name").SetTextKey(row.GetString("name"));
        var model = xWidget<XModelPreviewer>("heroMode");
        var figure = HeroController.GetHeroSkinPath(row.GetString("res_path"), own?.GetInt("skin_id") ?? 0);
        model.PreviewModel(figure, row.GetFloat("scale", 1));
        HeroSkills.Show(xSubObject("HeroInfo"), row, own?.GetInt("lv") ?? 0,
            skill => model.PlayAnimation(skill.GetString("execute_action_id")));
    }

    /// <summary>Lets the hero show his skills in a small battle, from which the player comes back here.</summary>
    void Fight()
    {
        var screens = UIOpenRecordMgr.instance;
        screens.AddWaitOpenUI("HeroUI", JsonTree.Create("heroId", m_hero_id, "heroIds", m_heroIds));
        screens.AddWaitOpenUI("HeroExhibitionUI", JsonTree.Create("heroId", m_hero_id, "m_heroIds", m_heroIds));
        SkillController.OnStartCombat([m_hero_id], [m_hero_id == Sparring ? OtherSparring : Sparring]);
    }

    void ChangeHero(int step)
    {
        m_hero_id = HeroPaging.Next(m_heroIds, m_hero_id, step);
        UpdateUI();
    }
}
