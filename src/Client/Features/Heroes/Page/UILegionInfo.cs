/*
 * Shows a hero's name, quality and legion text above his page, and pages through the ids given to
 * Show. Opening and paging both set m_heroId first and then call UpdateLegionInfo, which reads the
 * hero from that field.
 */
namespace Crownmere;

/// <summary>What a hero does for the soldiers whom he leads.</summary>
public sealed class UILegionInfo : UIOverHero
{
    string m_heroId = "";
    List<string> m_heroIds = [];

    public UILegionInfo() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL, true);

    /// <param name="m_heroIds">The heroes that the player pages through.</param>
    public static void Show(string hero_id, List<string> m_heroIds) =>
        UIMgr.instance.ShowUI("LegionInfoUI", JsonTree.Create("id", hero_id, "m_heroIds", m_heroIds));

    public override void OnStart()
    {
        HeroPaging.Wire(gameObject, step =>
        {
            m_heroId = HeroPaging.Next(m_heroIds, m_heroId, step);
            UpdateLegionInfo();
        });
    }

    public override void OnShow(XEvent e)
    {
        // The base fires the event that puts the page's own buttons away; its OnClose brings them
        // back.
        base.OnShow(e);
        m_heroId = e.ps.GetString("id");
        // A missing list becomes an empty one, and the arrows need at least two heroes.
        m_heroIds = e.ps["m_heroIds"] as List<string> ?? [];
        HeroPaging.ShowArrows(gameObject, m_heroIds.Count > 1);
        UpdateLegionInfo();
    }

    void UpdateLegionInfo()
    {
        var hero = Heroes.GetHeroByID(m_heroId) ?? ConfigManager.GetRow("hero", m_heroId);
        var quality = hero.GetInt("quality", 1);
        xLabel("name").SetText($"{Localization.Get(hero.GetString("name"))}  {HeroController.QualityToName(quality, true)}");
        xLabel("skillDesc").SetText(LegionText.OfQuality(hero));
        xWidget<ScrollView>("texts").Begin();
    }
}
