/*
 * Lets the player leaf through a lover's dresses and put on one that is open. OnShow loads the
 * list and picks the first index; Step moves curIndex around the ring, and ChangeDress draws the
 * dress at that index and stores its id in dressId for the change button. The flower comes and
 * goes by delayed calls, which m_shown ties to the dress they were started for. On closing, the
 * red mark is cleared and the details page may open again.
 */
namespace Crownmere;

/// <summary>A lover's wardrobe. She shows each dress behind a curtain, and wears those that she feels close enough for.</summary>
public sealed class UILoverDress : XUI
{
    const float FlowerAfter = 0.6f, CurtainSeconds = 1.6f;

    /// <summary>
    /// dressId is the dress in view, not the one worn; that one stands in the record as "SuitOn".
    /// </summary>
    string LoverId = "", dressId = "";
    List<JsonTree> dressL = [];
    /// <summary>
    /// m_shown counts the drawings, so that a late call can tell whether its own is still the
    /// latest.
    /// </summary>
    int curIndex, m_shown;

    LoverStage Stage => xWidget<LoverStage>("stage");

    JsonTree Record => Lovers.GetGirlInfo(LoverId) ?? JsonTree.Empty;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverDressUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        xButton("changeBtn").SetListener(_ =>
        {
            if (Record.GetString("SuitOn") != dressId)
                Lovers.RequestChangeDress(LoverId, dressId);
        });
        xButton("leftBtn").SetListener(_ => Step(-1));
        xButton("rightBtn").SetListener(_ => Step(1));
    }

    public override void OnShow(XEvent e)
    {
        LoverId = e.ps.GetString("id");
        xLabel("title").SetText(Localization.Get("change_clothe_1", Lovers.NameOf(LoverId)));
        // The search below gives -1 when no dress fits or the list is empty; Math.Max makes that
        // 0, the first dress.
        dressL = Lovers.GetDressList(LoverId);
        // New dresses show the last one that is open; else the worn one shows.
        curIndex = Math.Max(0, dressL.FindLastIndex(dress => Lovers.RedDress(LoverId)
            ? Record.GetInt("D2") >= LoverController.LastOf(dress).Value : LoverController.LastOf(dress).Id == Record.GetString("SuitOn")));
        ChangeDress();
    }

    public override void OnClose(XEvent e)
    {
        if (GlobalManager.m_isQuiting || GlobalManager.main_actor is null)
            return;
        if (Lovers.RedDress(LoverId))
            Lovers.RequestClearDressRed(LoverId);
        if (IsLeft)
            UILoverDetails.Show(LoverId);
    }

    public void ChangeDress()
    {
        if (dressL.ElementAtOrDefault(curIndex) is not { } dress)
            return;
        (dressId, var needed) = LoverController.LastOf(dress);
        // Either way is enough. With 200 needed and a D2 of 150, the dress is still open if her
        // record has a value other than 0 under its id.
        var isOpen = Record.GetInt("D2") >= needed || Record.GetInt(dressId) != 0;
        Stage.Show(Lovers.FigureOf(LoverId, dressId));
        Stage.Figure.SetShadow(!isOpen);
        xSubObject("lock").SetActive(!isOpen);
        xSubObject("unLock").SetActive(isOpen);
        xLabel("unlockLab").SetText(Localization.Get("change_clothe_4", needed));
        xLabel("number").SetText($"{NameOf(dressId)} ({curIndex + 1}/{dressL.Count})");
        var isWorn = Record.GetString("SuitOn") == dressId;
        xSubObject("changeBtn").SetPossible(!isWorn);
        xLabel("changeBtn/Label").SetTextKey(isWorn ? "change_clothe_3" : "change_clothe_2");
        xSubObject("flower").SetActive(false);
        xWidget<LoverCurtain>("lianzi").Part(isOpen ? CurtainSeconds : 0);
        var shown = ++m_shown;
        // For an open dress the flower shows after 0.6 s and goes after 2.2 s. For a locked one
        // both calls hide it.
        CallLater(FlowerAfter, () => ShowFlower(shown, isOpen));
        CallLater(FlowerAfter + CurtainSeconds, () => ShowFlower(shown, false));
    }

    /// <summary>What a dress is for. Its id ends in its number, but for the first one.</summary>
    static string NameOf(string dress) => Localization.Get("lover_dress_" + (dress.Split('_') is [_, _, var number] ? number : "1"));

    void Step(int by)
    {
        if (dressL.Count == 0)
            return;
        // From the first of three dresses a step left gives (0 - 1 + 3) % 3 = 2, the last.
        curIndex = (curIndex + by + dressL.Count) % dressL.Count;
        ChangeDress();
    }

    /// <summary>Another dress may have come meanwhile.</summary>
    void ShowFlower(int shown, bool isShown)
    {
        if (shown == m_shown && IsActive())
            xSubObject("flower").SetActive(isShown);
    }
}
