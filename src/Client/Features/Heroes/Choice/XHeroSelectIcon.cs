/*
 * Draws a hero to choose from and marks him when he is chosen. SelectHero marks nothing itself: it
 * fires Select_Hero with the hero's id, and UpdateState compares that id with the icon's own, so
 * the icons needn't know each other.
 */
namespace Crownmere;

/// <summary>A hero who can be chosen. Choosing one takes the mark from all others.</summary>
public sealed class XHeroSelectIcon : XUIBehaviour
{
    public string heroId
    {
        get;
        set
        {
            // Setting the hero redraws at once and takes off the mark, even if the id is the same.
            field = value;
            UpdateUI();
        }
    } = "";

    public XHeroHead heroHead => gameObject.GetWidget<XHeroHead>("vb");

    public override void OnStart() => PlayerEvents.SetEventListener(CommonEventName.Select_Hero, this, UpdateState);

    public void UpdateUI()
    {
        // For an unknown hero the icon keeps its former name, picture and listener.
        if (Heroes.GetHeroByID(heroId) is not { } hero)
        {
            GlobalManager.LogError("error hero is not own in XHeroSelectIcon " + heroId);
            return;
        }
        gameObject.Name = heroId;
        Mark(false);
        heroHead.SetHead(hero, true, true, "", true, true, true);
        heroHead.gameObject.SetListener(_ => SelectHero());
    }

    public void SelectHero() => GlobalManager.main_actor.FireEvent(CommonEventName.Select_Hero, JsonTree.Create("heroId", heroId));

    void UpdateState(XEvent e)
    {
        if (gameObject.Active)
            Mark(e.ps.GetString("heroId") == heroId);
    }

    void Mark(bool isChosen)
    {
        gameObject.GetElement("mask").SetActive(isChosen);
        gameObject.GetElement("gou").SetActive(isChosen);
    }
}
