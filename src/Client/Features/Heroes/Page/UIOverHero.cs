namespace Crownmere;

/// <summary>A screen over a hero's page, which puts its own buttons away meanwhile.</summary>
public abstract class UIOverHero : XUI
{
    /// <summary>Another one that wants the hero for itself may still be open below.</summary>
    protected virtual bool IsLast => true;

    /// <summary>Opens a screen over the page of a hero. Where the player comes from elsewhere, that opens first.</summary>
    protected static void ShowOver(string heroId, string screen, JsonTree ps)
    {
        if (!UIMgr.instance.IsUIActive("HeroUI") && !UIMgr.instance.IsUIActive("HeroMiniUI"))
            UIHero.Show(heroId, [.. Heroes.ownHero.GetKeysArray()], true);
        UIMgr.instance.ShowUI(screen, ps);
    }

    public override void OnShow(XEvent e) =>
        GlobalManager.main_actor.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", false));

    public override void OnClose(XEvent e)
    {
        if (IsLast)
            GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", true));
    }
}
