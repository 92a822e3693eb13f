/*
 * Collects the boosts and durations the player ticks and hands them to the caller as two new lists
 * when Enter is pressed. OnStart loads the duration options and wires the buttons, while OnShow
 * takes the caller's ticks and loads the boosts for the item type. Clicks on options, part headers
 * and select-all change only the sets or the fold flags and then call UpdateUI, which redraws from
 * that state.
 */
namespace Crownmere;

/// <summary>Chooses which skins are listed: by what they give, and by what the player has of them.</summary>
public sealed class UIMarchSkinFilter : XUI
{
    readonly List<string> buffFxList = [];
    readonly List<SkinTimeFx> timeFxList = [];

    /// <summary>What is ticked. The lists of the caller stay as they are until the player has confirmed.</summary>
    HashSet<string> boostsFilter = [];

    HashSet<SkinTimeFx> timeFilter = [];

    /// <summary>Whether each part is unfolded; stays while the screen is closed.</summary>
    bool boostsBtnOpen = true, timeBtnOpen = true;

    public UIMarchSkinFilter() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// An empty option list counts as fully ticked, and ticks that are not among the options play
    /// no part.
    /// </summary>
    bool SelectAll => buffFxList.TrueForAll(boostsFilter.Contains) && timeFxList.TrueForAll(timeFilter.Contains);

    public static void Show(enItemType itemType, List<string> boosts, List<SkinTimeFx> times, Action<List<string>, List<SkinTimeFx>> cb) =>
        UIMgr.instance.ShowUI("MarchSkinFilterUI", JsonTree.Create("itemType", itemType, "boosts", boosts, "times", times, "cb", cb));

    public override void OnStart()
    {
        MarchSkinController.SetTimeFxList(timeFxList);
        xSubObject("AllSelect").SetListener(_ => AllSelectOnClick());
        xButton("BoostsInfo/BtnFilter").SetListener(_ =>
        {
            boostsBtnOpen = !boostsBtnOpen;
            UpdateUI();
        });
        xButton("TimeInfo/BtnFilter").SetListener(_ =>
        {
            timeBtnOpen = !timeBtnOpen;
            UpdateUI();
        });
        xButton("Enter").SetListener(_ =>
        {
            (viewData!["cb"] as Action<List<string>, List<SkinTimeFx>>)?.Invoke([.. boostsFilter], [.. timeFilter]);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        // A missing entry gives an empty set. A boost that this item type does not offer stays in
        // the set unseen, and Enter returns it unless select-all has replaced the set.
        boostsFilter = [.. e.ps["boosts"] as List<string> ?? []];
        timeFilter = [.. e.ps["times"] as List<SkinTimeFx> ?? []];
        MarchSkinController.SetBoostsFxList(e.ps["itemType"] is enItemType type ? type : enItemType.none, buffFxList);
        UpdateUI();
    }

    static string GetTimeFxName(SkinTimeFx fx) => Localization.Get(fx switch
    {
        SkinTimeFx.permanent => "Marsch_ewig",
        SkinTimeFx.limitTime => "Marsch_time",
        _ => "Marsch_nights",
    });

    void UpdateUI()
    {
        Fill("BoostsInfo", "BoostsList", boostsBtnOpen, buffFxList, boostsFilter, static boost => Localization.Get("buff_name_" + boost));
        Fill("TimeInfo", "TimeList", timeBtnOpen, timeFxList, timeFilter, GetTimeFxName);
        xSubObject("AllSelect").GetElement("dui").SetActive(SelectAll);
        // Must follow both Fill calls, since they change the size of the parts laid out here.
        xWidget<UIGridEx>("parts").Reposition();
    }

    void Fill<T>(string part, string list, bool isOpen, List<T> options, HashSet<T> ticked, Func<T, string> name) where T : notnull
    {
        xSubObject(part).GetElement("BtnFilter").GetElement("arrow").LocalRotation =
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isOpen ? -MathF.PI / 2 : 0);
        // A folded part is filled with no rows, but its ticks stay in the set and still count for
        // Enter and select-all.
        xWidget<XList>(list).Fill(isOpen ? options : [], (cell, option) =>
        {
            cell.Name = $"{option}";
            cell.GetWidget<Label>("name").SetText(name(option));
            cell.GetElement("dui").SetActive(ticked.Contains(option));
            cell.SetListener(_ =>
            {
                // Remove returns false when the option was not ticked, and only then is it added,
                // so one click toggles it.
                if (!ticked.Remove(option))
                    ticked.Add(option);
                UpdateUI();
            });
        });
        xSubObject(part).GetComponent<UIGridEx>()?.ResetPositionAndAdjustParentSize();
    }

    void AllSelectOnClick()
    {
        // Read once before the sets change: if asked again after the boosts were cleared, it could
        // turn false and tick all durations instead of clearing them.
        var isAll = SelectAll;
        boostsFilter = isAll ? [] : [.. buffFxList];
        timeFilter = isAll ? [] : [.. timeFxList];
        // The sets were replaced, so the cells' listeners hold the old ones until this fills the
        // lists again.
        UpdateUI();
    }
}
