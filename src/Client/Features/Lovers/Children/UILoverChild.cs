/*
 * Shows the lord's young children in a strip of beds, with a figure, a name and training buttons
 * for the chosen one. UpdateList fills the strip with the children first, then empty beds, then a
 * slot for buying one, and gives ShowChoice the Choose method. Choose records the choice in
 * selectIndex and lastOffspringId and has UpdateSelected draw it.
 */
namespace Crownmere;

/// <summary>The nursery: the lord's children until they are knights, and the beds for more.</summary>
public sealed class UILoverChild : ChildScreen
{
    /// <summary>
    /// From five beds on, the buttons for training and restoring the children together can appear.
    /// </summary>
    const int BedsForAll = 5;
    const string Grown = "adult";

    static JsonTree Prices => ConfigManager.GetTable("child_posistion");

    static int Beds => Player.GetInt("ladyInfo.BedCount");

    /// <summary>
    /// A bed can be added while there are fewer beds than rows in the price table.
    /// </summary>
    static bool CanAdd => Beds < Prices.Count;

    protected override int TrainingKind => ChildKind.Growing;

    protected override string Rules => Localization.Get("child_desc");

    public static void Show() => UIMgr.instance.ShowUI("LoverChildUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("GiveNameBtn").SetListener(_ => Rename());
        foreach (var way in (ReadOnlySpan<string>)["girlBtn", "toLovers"])
            xButton(way).SetListener(_ =>
            {
                CloseUI();
                UILover.Show();
            });
        RefreshOn("ladyInfo.BedCount");
        GuideActionManager.ForceAddClickRect("btn_givenName", xSubObject("GiveNameBtn"));
        GuideActionManager.ForceAddClickRect("btn_close", xSubObject("Close"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.PlayBackGroundMusic("sound/bgm/HG1");
        Refresh();
        if (childsList.Count > 0)
            Greet("sound_WH_2");
    }

    public override void CloseUI()
    {
        base.CloseUI();
        UIMain.PlayMusic();
    }

    protected override void UpdateList()
    {
        childsList = Sort(Lovers.GetChilds());
        // An empty bed stays chosen too.
        if (lastOffspringId == "" && childsList.ElementAtOrDefault(selectIndex) is { } child)
            lastOffspringId = child.GetString("OffspringId");
        // With 3 beds, 2 children and room for more there are 4 slots: children at 0 and 1, an
        // empty bed at 2, and the slot for buying at 3. The count relies on Fill going through the
        // slots in order.
        var index = 0;
        xWidget<XList>("list").Fill([.. Enumerable.Range(0, Beds + (CanAdd ? 1 : 0))], (slot, _) =>
        {
            if (index < childsList.Count)
                ChildSlot.Show(slot, childsList[index], Waiting(childsList[index]));
            else
                ChildSlot.ShowBed(slot, CanAdd && index == Beds);
            index++;
        });
        ShowChoice(Choose);
    }

    protected override void UpdateSelected()
    {
        var child = childsList.ElementAtOrDefault(selectIndex);
        xWidget<EmptyState>("emptySp").Show(child is null);
        xSubObject("toLovers").SetActive(child is null);
        xWidget<Sprite>("nursery").SetSpriteName(child is null ? "child_room_bed" : IsOld(child) ? "child_room_books" : "child_room");
        foreach (var part in (ReadOnlySpan<string>)["childSp", "nameSp", "infoLab"])
            xSubObject(part).SetActive(child is not null);
        // Hidden before the early returns below, so nothing of the previously chosen child stays
        // when a bed is empty.
        foreach (var part in (ReadOnlySpan<string>)["GiveName", "ChildInfo", "KinghtBtn"])
            xSubObject(part).SetActive(false);
        if (child is null)
            return;
        selectId = child.GetString("OffspringId");
        ShowFigure(child);
        xLabel("infoLab").SetText(Describe(child, "child_10"));
        var (isNamed, isGrown) = (child.GetString("OffspringName") != "", IsGrown(child));
        xSubObject("nameSp").SetActive(isNamed);
        xSubObject("GiveName").SetActive(!isNamed);
        xSubObject("KinghtBtn").SetActive(isNamed && isGrown);
        xSubObject("ChildInfo").SetActive(isNamed && !isGrown);
        // A child without a name gets the naming box and no training buttons until he has one.
        if (!isNamed)
        {
            ShowName(child, "GiveName/nameInfo");
            GuideManager.Tell("RegisteredControl", "btn_givenName");
            return;
        }
        ShowName(child, "nameSp");
        if (isGrown)
            return;
        var left = Trainings(child);
        xSubObject("unlockSp").SetActive(Beds < BedsForAll);
        xSubObject("OnceBtn").SetActive(left > 0);
        xSubObject("AllBtn").SetActive(left > 0 && Beds >= BedsForAll);
        xSubObject("RestoreBtn").SetActive(left == 0);
        // One child with a training left, or without a name, is enough to hide the button for
        // restoring them together.
        xSubObject("AllRestoreBtn").SetActive(Beds >= BedsForAll
            && childsList.TrueForAll(static one => Trainings(one) == 0 && one.GetString("OffspringName") != ""));
        ShowTraining(child);
        GuideActionManager.ForceAddClickRect("btn_cultivate", xSubObject("OnceBtn"));
        GuideManager.Tell("RegisteredControl", "btn_cultivate");
    }

    protected override void ChildKngiht(JsonTree child) // sic
    {
        UILoverChildKnight.Show(child.GetString("id"), UILoverChildMarriage.Show);
        CloseUI();
    }

    protected override List<JsonTree> Tired() => childsList.FindAll(static child => !IsGrown(child));

    static bool IsOld(JsonTree child) => child.GetString("OffspringType").Contains(Grown);

    /// <summary>
    /// Having learned everything is not enough: the type must contain "adult" too.
    /// </summary>
    static bool IsGrown(JsonTree child) => LoverController.HasLearnedAll(child) && IsOld(child);

    /// <summary>
    /// An unnamed or grown child counts as 0, since neither is offered training here.
    /// </summary>
    static int Waiting(JsonTree child) => child.GetString("OffspringName") == "" || IsGrown(child) ? 0 : Trainings(child);

    void Choose(string tab)
    {
        var index = int.Parse(tab);
        // The slot after the last bed is no choice but a purchase, so the strip goes back to the
        // earlier choice before the shop asks.
        if (index == Beds && CanAdd)
        {
            Strip.UpdateSelectTab($"{selectIndex}");
            BuyBed();
            return;
        }
        selectIndex = index;
        // An empty bed has no id; the empty text makes UpdateList go by selectIndex instead.
        lastOffspringId = childsList.ElementAtOrDefault(index)?.GetString("OffspringId") ?? "";
        UpdateSelected();
    }

    static void BuyBed()
    {
        // The price is that of the next bed: with 3 beds the key ends in 4.
        if (CanAdd)
            Shop.Confirm([("D", Prices.GetInt($"posistion_{Beds + 1}"))], "castle_upgradeImm", "", Lovers.RequestAddChildNum);
        else
            UIMgr.instance.ShowMessage("child_SpaceLimit");
    }
}
