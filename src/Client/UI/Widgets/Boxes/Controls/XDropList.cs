namespace Crownmere;

/// <summary>
/// A field that opens a list of choices: <c>list.SetInfo(values, ShowCell, OnChosen)</c>. Opening one closes the others of its
/// group. Its layout is the part "drop_list".
/// </summary>
public sealed class XDropList : XUIBehaviour
{
    public const string OpenDropList = "OpenDropList";

    const int Gap = 10;

    Vector3? m_place;

    /// <summary>The part that drops down; its child "list" holds the choices.</summary>
    public GameObject? dropSp { get; set; }

    public XList? dropList => dropSp.Alive()?.Find("list")?.GetComponent<XList>();

    /// <summary>The chosen cell and its value, "cell" and "data".</summary>
    public JsonTree? selectItem { get; private set; }

    public int defaultIndex { get; set; }

    public string dropListGroup { get; set; } = "";

    /// <summary>Where the open list lies, for one that a scroll view would cut off.</summary>
    public GameObject? ListPanel
    {
        get;
        set
        {
            field = value;
            dropSp.Alive()?.SetParent(value);
        }
    }

    /// <summary>The window that the open list should stay in.</summary>
    Panel? parentPanel => gameObject.GetComponentInParent<Panel>();

    protected override void OnEnable()
    {
        base.OnEnable();
        Touches.Clicked += OnClickAnything;
    }

    protected override void OnDisable()
    {
        Touches.Clicked -= OnClickAnything;
        base.OnDisable();
    }

    public override void OnStart()
    {
        gameObject.SetListener(_ => Toggle());
        GlobalManager.main_actor.Alive()?.GetComponent<EventController>()?.SetEventListener(OpenDropList, this, OpenList);
    }

    /// <summary>Fills the list. Both callbacks get the cell and its value; the default one counts as chosen at once.</summary>
    public void SetInfo<T>(IReadOnlyList<T> dataList, XCallbackFunc? updateCb, XCallbackFunc? ClickCb)
    {
        // Cells are found and filled like those of any list, so they must be there meanwhile.
        var isOpen = dropSp.Alive()?.ActiveSelf ?? false;
        dropSp.Alive()?.SetActive(true);
        var index = 0;
        dropList.Fill(dataList, (cell, value) =>
        {
            var choice = JsonTree.Create("cell", cell, "data", value);
            if (index++ == defaultIndex)
                Choose(choice);
            cell.GetComponent<Widget>()!.Width = GetComponent<Widget>()!.Width;
            updateCb?.Invoke(choice);
            cell.SetListener(_ =>
            {
                Choose(choice);
                dropSp?.SetActive(false);
            });
        });
        dropList.Alive()?.Layout(false);
        dropSp.Alive()?.SetActive(isOpen);

        void Choose(JsonTree choice)
        {
            selectItem = choice;
            ClickCb?.Invoke(choice);
        }
    }

    public void OpenList(XEvent e)
    {
        if (e.ps["go"] is GameObject other && other != gameObject && other.GetComponent<XDropList>()?.dropListGroup == dropListGroup)
            dropSp.Alive()?.SetActive(false);
    }

    /// <summary>A click elsewhere closes the list. Fields like this one settle that among themselves.</summary>
    void OnClickAnything(GameObject go)
    {
        if (go.GetComponent<XDropList>() is null && dropSp.IsAlive() && go.GetComponentInParent<Panel>()?.gameObject != dropSp)
            dropSp.SetActive(false);
    }

    void Toggle()
    {
        if (!dropSp.IsAlive())
            return;
        dropSp.SetActive(!dropSp.ActiveSelf);
        Place();
        GlobalManager.main_actor.Alive()?.GetComponent<EventController>()?.FireEvent(OpenDropList, JsonTree.Create("go", gameObject));
    }

    /// <summary>A list that would leave the panel below opens upwards.</summary>
    void Place()
    {
        if (parentPanel is not { } panel || dropList?.GetComponent<Widget>() is not { } list)
            return;
        var place = m_place ??= list.gameObject.LocalPosition;
        list.gameObject.LocalPosition = place;
        if (list.WorldCorners[0].Y < panel.WorldCorners[0].Y)
            list.gameObject.LocalPosition = place with { Y = place.Y + list.Height + (GetComponent<Widget>()?.Height ?? 0) + Gap };
    }
}
