namespace Crownmere;

/// <summary>
/// A screen about a cell of the world map. It shows the land around, says where the cell is and whose, marks it and tells others of it.
/// Most first ask what stands there (<see cref="Kind"/>), and close when that is something else by now.
/// </summary>
/// <param name="content">The element that waits for the answer.</param>
/// <param name="place">The label that says where the cell is.</param>
/// <param name="mark">The button that marks the cell.</param>
/// <param name="share">The button that tells others of it.</param>
public abstract class UIMapCell(string content, string place, string mark, string share) : XUI
{
    /// <summary>The cell.</summary>
    protected int k { get; private set; }

    protected int x { get; private set; }

    protected int y { get; private set; }

    /// <summary>What the server says about it.</summary>
    protected JsonTree data { get; private set; } = JsonTree.Empty;

    /// <summary>What must stand there; <see cref="MAP_TP.NULL"/> for a screen that asks for nothing.</summary>
    protected virtual MAP_TP Kind => MAP_TP.NULL;

    /// <summary>What is heard when the player has opened the page; "" for nothing of its own.</summary>
    protected virtual string Sound => "";

    /// <summary>What others read of the cell when they are told of it.</summary>
    protected abstract string Subject { get; }

    protected JsonTree Place => JsonTree.Create("k", k, "x", x, "y", y);

    protected string PlaceText => Localization.Get("Maincity_147", k, x, y);

    /// <summary>The map's own record of the cell.</summary>
    protected JsonTree? Cell => WorldMap.GetMapGridData(k, x, y);

    protected static bool IsAbroad => WorldMap.IsAbroad;

    public override void OnStart()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        WorldController.Watch(this, () => (k, x, y), OnChange);
        xButton(mark).SetListener(_ => UIWorldBookMark.Show(data.IsEmpty() ? Place : data, uiName));
        xButton(share).SetListener(_ =>
        {
            var text = $"{new MapPlace(k, x, y).Link}{Subject} ({PlaceText})[-]";
            CloseUI();
            UIChat.Show(text);
        });
    }

    public override void OnShow(XEvent e)
    {
        (k, x, y, data) = (e.ps.GetInt("k"), e.ps.GetInt("x"), e.ps.GetInt("y"), JsonTree.Empty);
        xLabel(place).SetText(PlaceText);
        if (e.ps.GetSubJsonTree("detail") is { } known)
        {
            Renew(known);
            return;
        }
        if (Kind == MAP_TP.NULL)
        {
            ShowLand();
            Fill();
            return;
        }
        Wait(true);
        Ask();
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.TouchTipHide));

    public override void OnClickScreen() => CloseUI();

    /// <summary>Asks what stands there now, and shows it.</summary>
    protected void Ask()
    {
        var asked = (k, x, y);
        WorldMap.ReqGetMapGridDetail(k, x, y, this, (int)Kind, detail =>
        {
            if (!IsActive() || asked != (k, x, y))
                return;
            if (detail is null || Cell is null)
                TimeOut();
            else
                UIMgr.instance.ShowNews(this, nameof(Renew), () => Renew(detail));
        });
    }

    protected void IfInReach(MARCH_TP march, Action go)
    {
        if (!WorldController.CheckIsSameKingdom(k, true))
            return;
        // The map may have forgotten the place while its window was open.
        if (Cell is null)
            TimeOut();
        else if (WorldMap.CheckCanMarchTemple(x, y, march))
            go();
    }

    /// <param name="cell">Has "k", "x" and "y".</param>
    protected static void Open(string screen, JsonTree cell)
    {
        if (!UIWorldMap.IsChoosingPlace)
            UIMgr.instance.ShowUI(screen, JsonTree.Create("k", cell.GetInt("k"), "x", cell.GetInt("x"), "y", cell.GetInt("y")));
    }

    /// <summary>Whoever attacks loses the shield over his own city, so he is asked first.</summary>
    public static void IfUnshielded(Action go)
    {
        if (Buffs.GetTimeBuffValue(BuffKeys.SHIELD) > 0)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_113", go);
        else
            go();
    }

    /// <summary>The map hasn't heard of it yet, so it must ask what stands there now.</summary>
    public static void TellGone()
    {
        UIMgr.instance.ShowMessage("msg_target_disappeared");
        WorldMap.ReqLastMapGridData();
    }

    /// <summary>What stood there is gone, and so is what the player was about to do there.</summary>
    protected void TimeOut()
    {
        TellGone();
        CloseUI();
    }

    /// <summary>Something has changed there while the player looks on.</summary>
    protected virtual void OnChange()
    {
        if (Kind == MAP_TP.NULL)
            return;
        if (Cell is null)
            TimeOut();
        else
            UIMgr.instance.ShowNews(this, nameof(Ask), Ask);
    }

    /// <summary>Shows what is known of the cell.</summary>
    protected abstract void Fill();

    /// <summary>Shows the land around the cell.</summary>
    protected virtual void ShowGround() => xWidget<CellView>("land").Show(k, x, y);

    /// <summary>Shows the cell as the server describes it.</summary>
    protected void Renew(JsonTree detail)
    {
        var isOpening = data.IsEmpty();
        data = detail;
        if (isOpening && Sound != "")
            UIMgr.instance.PlaySound(Sound);
        Wait(false);
        ShowLand();
        Fill();
    }

    /// <summary>
    /// Names something on the map. Players of other languages see the English name too, by which their allies may know it: a click swaps
    /// the two.
    /// </summary>
    /// <param name="label">The name's label; that of the other one ends with "_en".</param>
    /// <param name="key">The text key.</param>
    /// <param name="suffix">Follows both names.</param>
    protected void ShowName(string label, string key, string suffix = "")
    {
        var (first, second) = (xLabel(label), xLabel(label + "_en"));
        // Lords and things with a level come with their finished name.
        var isForeign = LocalizationMgr.language != LocalizationMgr.DEFAULT_LANGUAGE && LocalizationMgr.Exists(key + "_en");
        Write(key == "" ? "" : Localization.Get(key) + suffix,
            isForeign ? English(key) + suffix.Replace(Localization.Get("Lv_tips"), English("Lv_tips")) : "");

        void Write(string name, string other)
        {
            first.SetText(name);
            // In brackets it doesn't look like words that nobody has translated.
            second.SetText(other == "" ? "" : $"({other})");
            first.SetListener(other == "" ? null : _ => Write(other, name));
        }

        static string English(string key) => Localization.Get(key + "_en");
    }

    void Wait(bool isWaiting)
    {
        xSubObject(content).SetActive(!isWaiting);
        xSubObject("tcpLoading").SetActive(isWaiting);
    }

    void ShowLand()
    {
        ShowGround();
        xWidget<XUnionFlag>("unionFlag").UpdateFlagStatus(k, x, y, Kind == MAP_TP.RES ? MAP_TP.RES : MAP_TP.NULL);
    }
}
