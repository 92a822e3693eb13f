/*
 * Sets up a folding menu, a choice of lords, a talk, shelves that scroll both ways, a queue of
 * windows and a waiting sign. OnStart wires them all. FillShelves ties the shelf under the finger
 * to the outer list, with the help of ShelfUnder and IsAtHeight, and AskInTurn hands three windows
 * to the queue.
 */
namespace Crownmere;

/// <summary>Menus, groups of buttons and windows that come one after another.</summary>
public sealed class UIGalleryMenus : XUI
{
    const float WaitSeconds = 2;

    static readonly (int Kind, string Text)[] s_talk =
        [(0, "Is the bridge still ours?"), (1, "Since dawn, my lady."), (0, "Then send the wagons."), (1, "They are on their way.")];

    public override void OnStart()
    {
        var menu = xWidget<XUIPopupController>("menu");
        // Starts hidden at once and opens only if the stored setting is not "hide".
        menu.Hide(directly: true);
        if (menu.userSetting != "hide")
            menu.Show();
        xWidget<XPopupPanel>("panel").Init(xSubObject("drop"));

        var lords = xWidget<UIToggleActionEx>("lords");
        // Runs for a lord with whether he is chosen, and shows or hides his mark. It is set before
        // the first choice, so that this one is marked too.
        lords.SetListener(null, static (lord, chosen) => lord.gameObject.GetElement("chosen").SetActive(chosen));
        lords.SetTab("sylwen");

        var talk = xWidget<XMoreList>("talk");
        // Kind picks the sort of row, so the list must know each kind used in s_talk; the result
        // is taken as not null.
        foreach (var (kind, text) in s_talk)
            talk.AddElement(kind)!.GetWidget<Label>("text").SetText(text);
        FillShelves();

        xButton("queue").SetListener(_ => AskInTurn());
        xButton("wait").SetListener(_ =>
        {
            UINetworkLoading.Show();
            DelayCall(WaitSeconds, static _ => UINetworkLoading.Hide());
        });
    }

    /// <summary>A drag sideways moves the shelf under the finger, a drag up or down moves them all.</summary>
    void FillShelves()
    {
        var both = xWidget<XDragScrollViewList>("both");
        // The picture number stays between 1 and 30: shelf 1, place 1 gives 10 % 30 + 1, so "S11".
        // Shelf 3, place 3 gives 30 % 30 + 1, so "S1".
        xWidget<XList>("rows").Fill(Enumerable.Range(1, 5), static (shelf, number) => shelf.GetWidget<XList>("faces")
            .Fill(Enumerable.Range(1, 9), (face, place) =>
                face.GetComponent<Sprite>().SetSpriteName($"S{(number * 7 + place * 3) % 30 + 1}")));
        // The shelf is picked anew at each press and kept on release. A press beside all shelves
        // sets null, so no earlier shelf moves along.
        both.gameObject.SetPressListener((_, down) =>
        {
            if (down)
                both.m_XScrollView = ShelfUnder(Touches.Current.World);
        });
    }

    ScrollView? ShelfUnder(Vector3 place) => xWidget<XList>("rows").children
        .Find(shelf => IsAtHeight(shelf.WorldCorners, place.Y))?.GetWidget<ScrollView>("view");

    /// <summary>
    /// Takes corner 0 as the lower edge and corner 2 as the upper. Both edges count, so where two
    /// shelves touch, the first in the list is found.
    /// </summary>
    static bool IsAtHeight(Vector3[] corners, float y) => y >= corners[0].Y && y <= corners[2].Y;

    static void AskInTurn()
    {
        var queue = UIShowQueueMgr.instance!;
        // All three are handed over at once, and the queue has to hold back the later ones.
        queue.ShowUI("MessageBox", JsonTree.Create("mode", MessageBoxMode.OK, "msg", "The first window."));
        queue.ShowUI("MessageBox3UI", JsonTree.Create("mode", MessageBoxMode.OK, "msg", "The second one."));
        queue.ShowUI("TipsMessageBox", JsonTree.Create("message", "The last one.", "btnText", "word_ok"));
    }
}
