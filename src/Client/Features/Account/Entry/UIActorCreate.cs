/*
 * Shows the lords to choose from, one in front and the rest behind, and logs the chosen one in.
 * The names of the figures' objects are the lords' ids: they select the model, mark the choice and
 * go to the server routine. A tap on a figure or on "other" goes through Choose, which redraws the
 * places.
 */
namespace Crownmere;

/// <summary>Lets a new player choose how his lord looks, and enters the world with him.</summary>
public sealed class UIActorCreate : XUI
{
    const string Man = "1001";

    /// <summary>The chosen lord, by the name of his figure's object.</summary>
    string selectID = Man;

    public UIActorCreate() => m_uiType = UI_TYPE.FULL_SCREEN;

    public static void ShowUI() => UIMgr.instance.ShowUI("ActorCreateUI");

    public override void OnStart()
    {
        foreach (var lord in xSubObject("actorImages").Children)
        {
            lord.GetComponent<XModelPreviewer>()!.PreviewModel(MainActorController.GetModelPathByActorID(lord.Name), 1);
            lord.SetListener(_ => Choose(lord.Name));
        }
        // Takes the first figure that isn't chosen, which with two lords swaps them. A single
        // figure would make First throw.
        xSubObject("other").SetListener(_ => Choose(xSubObject("actorImages").Children.First(lord => lord.Name != selectID).Name));
        xButton("create").SetListener(_ =>
        {
            CloseUI();
            UIUpdate.Show();
            // The log-in runs on CityMgr and not on this window, which is already closed by then.
            CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin(selectID));
        });
    }

    protected override void Refresh()
    {
        foreach (var lord in xSubObject("actorImages").Children)
        {
            var place = lord.Name == selectID ? "front" : "behind";
            var spot = xWidget<Widget>(place);
            (lord.LocalPosition, lord.LocalScale) = (spot.gameObject.LocalPosition, spot.gameObject.LocalScale);
            lord.GetComponent<Widget>()!.Depth = spot.Depth;
            xLabel(place + "Name").SetTextKey(lord.Name == Man ? "lord_man" : "lord_woman");
        }
    }

    void Choose(string lord)
    {
        selectID = lord;
        Refresh();
    }
}
