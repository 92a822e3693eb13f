namespace Crownmere;

/// <summary>A row of running work that shows itself anew when the work changes, and that the arrow can point at.</summary>
public abstract class XQueueItemBase : XUIBehaviour
{
    /// <summary>What runs. The higher values say that the arrow has pointed at it already.</summary>
    public enum QueueItemType { None, Building, Tech, None_AlreadyShow_Building = 100, None_AlreadyShow_Tech }

    const string Button = "Btn_Queue_Cell";
    const float AskedAfter = 1;

    /// <summary>From a kind of work to the value that says that the arrow has gone again.</summary>
    const int AlreadyShown = QueueItemType.None_AlreadyShow_Building - QueueItemType.Building;

    JsonTree? _data;

    /// <summary>The work that the arrow was asked to point at, so that it does so once.</summary>
    public static QueueItemType curArrowType { get; set; }

    /// <summary>The work; null while nothing runs. Setting it shows it.</summary>
    public JsonTree? data
    {
        get => _data;
        set
        {
            _data = value;
            ShowUI();
        }
    }

    protected abstract QueueItemType Kind { get; }

    /// <summary>The arrow was asked to point at this kind of work.</summary>
    bool WasAsked => curArrowType == Kind || curArrowType == Kind + AlreadyShown;

    /// <summary>The arrow has gone and doesn't come back for the same work.</summary>
    public static void OnArrowRemoved()
    {
        if (curArrowType is QueueItemType.Building or QueueItemType.Tech)
            curArrowType += AlreadyShown;
    }

    /// <summary>Without a time the title has the whole row for itself.</summary>
    public static void ShowTitleAlone(GameObject row, string title)
    {
        row.GetElement("time").SetActive(false);
        var name = row.GetWidget<Label>("name");
        (name.MaxLines, name.Height, name.Text) = (2, row.GetComponent<Widget>()!.Height, title);
        name.gameObject.LocalPosition = name.gameObject.LocalPosition with { Y = 0 };
    }

    /// <summary>A row does what its button does, wherever it is tapped.</summary>
    public static void AnswerTaps(GameObject row, Action tap)
    {
        row.SetListener(_ => tap());
        row.GetElement(Button).SetListener(_ => tap());
    }

    public override void OnStart()
    {
        PlayerEvents.SetEventListener(CommonEventName.Show_Queue_Item_Arrow, this, ShowArrwo);
        PlayerEvents.SetEventListener(CommonEventName.Update_Queue_Item_Info, this, UpdateUI);
    }

    public abstract void ShowUI();

    /// <summary>Whether the arrow is meant for this row.</summary>
    protected abstract bool IsMeant(JsonTree arrow);

    /// <summary>Looks again at what runs.</summary>
    protected override void Refresh() => ShowUI();

    /// <summary>The rest is free from some seconds before the end on; the row changes in that very second.</summary>
    protected void ShowRunning(string title, int end, int free, Action finish, Action atEnd)
    {
        var left = end - Now;
        xLabel("name").SetText(title);
        var time = xWidget<XCountdown>("time");
        if (left > free)
        {
            time.StartCountdownSpecial(left, free, XCountdown.GetModeBySeconds(left), Refresh);
            time.KeepStep();
            return;
        }
        PlayerEvents.FireEvent("maincity.queue.free");
        time.StartCountdown(left, () => atEnd());
        time.KeepStep();
        xWidget<Sprite>(Button).SetLangSprite("btn_mianfei");
        AnswerTaps(gameObject, finish);
    }

    protected void SetButton(string sprite, Action tap)
    {
        xWidget<Sprite>(Button).SetSpriteNameAndAdjust(sprite);
        AnswerTaps(gameObject, tap);
    }

    /// <summary>Nothing runs: the row invites the player to begin something.</summary>
    protected void ShowIdle(string title, Action tap)
    {
        xSubObject(Button).SetActive(false);
        ShowTitleAlone(gameObject, Localization.Get(title));
        gameObject.SetListener(_ => tap());
        PlayerEvents.FireEvent(CommonEventName.Show_Main_Queue_Item_Arrow, JsonTree.Create("isShow", false, "type", (int)Kind));
        if (WasAsked)
            curArrowType = QueueItemType.None;
    }

    /// <summary>Asks the main screen whether the arrow should point here, once for each piece of work.</summary>
    protected void AskForArrow(string idu)
    {
        if (WasAsked)
            return;
        PlayerEvents.FireEvent(CommonEventName.Show_Main_Queue_Item_Arrow, JsonTree.Create("isShow", true, "type", (int)Kind, "idu", idu));
        UIMgr.instance.DelayCall(AskedAfter, _ => curArrowType = Kind);
    }

    void UpdateUI(XEvent e)
    {
        if (!e.ps.ContainsKey("type") || e.ps.GetInt("type") == (int)Kind)
            Refresh();
    }

    void ShowArrwo(XEvent e) // sic
    {
        if (e.ps.GetInt("type") == (int)Kind && IsMeant(e.ps))
            NextFrame(_ => ShowArrowToTarget());
    }

    void ShowArrowToTarget()
    {
        if (UIMgr.instance.alreadyShowPanel() || xSubObject(Button) is not { Active: true } button)
            return;
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Queue_View, JsonTree.Create("isShow", true));
        ArrowManager.ShowArrowAtObj(button, ArrowDirection.LEFT, extJsonTree: JsonTree.Create("type", (int)Kind));
    }
}
