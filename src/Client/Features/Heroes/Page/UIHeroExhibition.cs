namespace Crownmere;

/// <summary>A hero on the stage: he shows each of his skills.</summary>
public sealed class UIHeroExhibition : XUI
{
    string m_hero_id = "";
    List<string> m_heroIds = [];

    public UIHeroExhibition() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="m_heroIds">The heroes that the player pages through.</param>
    public static void Show(string heroId, List<string> m_heroIds) =>
        UIMgr.instance.ShowUI("HeroExhibitionUI", JsonTree.Create("heroId", heroId, "m_heroIds", m_heroIds));

    public override void OnStart()
    {
        base.OnStart();
        HeroPaging.Wire(gameObject, ChangeHero);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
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
        model.PreviewModel(HeroController.GetHeroSkinPath(row.GetString("res_path"), own?.GetInt("skin_id") ?? 0),
            row.GetFloat("scale", 1));
        HeroSkills.Show(xSubObject("HeroInfo"), row, own?.GetInt("lv") ?? 0,
            skill => model.PlayAnimation(skill.GetString("execute_action_id")));
    }

    void ChangeHero(int step)
    {
        m_hero_id = HeroPaging.Next(m_heroIds, m_hero_id, step);
        UpdateUI();
    }
}
