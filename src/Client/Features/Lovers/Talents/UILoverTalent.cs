/*
 * Puts a lover on the shared talent board. OnShow takes the lover's id from the opening arguments
 * into m_hero_id, and the drawing, the stone button and the offer of found talents then work with
 * that id through Owner.
 */
namespace Crownmere;

/// <summary>A lover's talents where they lie in places, as heroes' do.</summary>
public sealed class UILoverTalent : TalentBoard
{
    protected override TalentController Owner => LoverTalents;

    protected override string AskFirst => "FLAG_SHOW_REFRESH_CHECK_BOX";

    public static void Show(string loverId) => UIMgr.instance.ShowUI("LoverTalentUI", JsonTree.Create("loverId", loverId));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_help").SetListener(static _ => UIRule.Show(0, LoverTalents.HeroTalentRule(), "word_ruleDescription"));
        xButton("Container_tianfushi").SetListener(static _ => UIStoredValueNew.Show("girl_gift", "boss_tips11"));
        xButton("Container_hunshi").SetListener(_ => UIGetItem.Show("Item", Owner.StoneOf(m_hero_id), null, 0));
    }

    /// <summary>
    /// The id has to be set before the board is drawn. The selected slot is emptied so that a
    /// choice made for the lover shown before does not carry over.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (m_hero_id, m_selected_slot) = (e.ps.GetString("loverId"), "");
        xWidget<Sprite>("face").SetSpriteName("bust_" + Lovers.FigureOf(m_hero_id));
        UpdateHeroTalentUI();
        Owner.OfferFound(m_hero_id);
    }
}
