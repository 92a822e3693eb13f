namespace Crownmere;

/// <summary>A screen over a hero's page, which puts its own buttons away meanwhile.</summary>
public abstract class UIOverHero : XUI
{
    /// <summary>Another one that wants the hero for itself may still be open below.</summary>
    protected virtual bool IsLast => true;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.main_actor.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", false));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (IsLast)
            GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", true));
    }
}
