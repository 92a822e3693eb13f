namespace Crownmere;

/// <summary>Lets a new player choose how his lord looks, and enters the world with him.</summary>
public sealed class UIActorCreate : XUI
{
    const float Behind = 0.72f;

    /// <summary>The chosen lord, by the name of his figure's object.</summary>
    string selectID = "1001";

    public UIActorCreate() => m_uiType = UI_TYPE.FULL_SCREEN;

    public static void ShowUI() => UIMgr.instance.ShowUI("ActorCreateUI");

    public override void OnStart()
    {
        base.OnStart();
        foreach (var lord in xSubObject("actorImages").Children)
        {
            lord.GetComponent<XModelPreviewer>()!.PreviewModel(MainActorController.GetModelPathByActorID(lord.Name), 1);
            lord.SetListener(_ =>
            {
                selectID = lord.Name;
                Refresh();
            });
        }
        xButton("create").SetListener(_ =>
        {
            CloseUI();
            UIUpdate.Show();
            CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin(selectID));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    protected override void Refresh()
    {
        foreach (var lord in xSubObject("actorImages").Children)
            lord.LocalScale = new(lord.Name == selectID ? 1 : Behind);
    }
}
