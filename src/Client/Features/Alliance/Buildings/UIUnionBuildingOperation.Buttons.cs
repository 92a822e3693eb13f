/*
 * Chooses which buttons of the building window the player sees, sizes the window to them, and says
 * what each click does. WireButtons attaches the listeners from OnStart, while ShowButtons runs
 * with each Fill and asks Fitting for the names that suit the current builder, holder and state.
 * The listeners read the building's data when clicked, so they act on what is known by then. At,
 * IfOpen and Then are the gates and the hand-over from which many of them are built.
 */
namespace Crownmere;

/// <remarks>What the player may do: it depends on who has built it and who holds it, and on its state.</remarks>
public sealed partial class UIUnionBuildingOperation
{
    static readonly string[] s_attack = ["btnMassAttack", "btnScout", "btnAttack"], s_building = ["btnBuilding"],
        s_hurry = ["btnBuilding", "btnBuildingSpeed"];

    void ShowButtons()
    {
        const int Facts = 182, Ore = 150, Row = 62, Wide = 262, Narrow = 172;
        var (shown, buttons) = (Fitting(), xWidget<UIGridEx>("BtnInfo"));
        // Only s_attack has three names, so the narrow row of three is for a building that the
        // alliance neither built nor holds.
        var isRow = shown.Length == 3;
        buttons.m_columns = isRow ? 3 : 2;
        foreach (var button in buttons.gameObject.Children)
        {
            button.SetActive(shown.Contains(button.Name));
            button.GetComponent<Widget>()!.Width = isRow ? Narrow : Wide;
        }
        // Four names fill two rows of two: 182 + 2 * 62 + 24 = 330. Three share one row, which
        // gives 268, and none leaves 182.
        topFrame!.FitTo(xWidget<Widget>("page"),
            Kind == MAP_TP.GUIDE_RES ? Ore : Facts + (isRow ? 1 : (shown.Length + 1) / 2) * Row + (shown.Length == 0 ? 0 : 24));
        buttons.Reposition();
    }

    string[] Fitting()
    {
        if (Kind == MAP_TP.GUIDE_RES || k != Lord.k)
            return [];
        // From 1 on, buildLastTime adds the button that speeds the work up.
        var raising = mapDetail.GetInt("buildLastTime") >= 1 ? s_hurry : s_building;
        // Mines are settled here unless they are being pulled down. Those go on to the switch,
        // where officers may cancel it.
        if (Kind == MAP_TP.RES && State != FlagState.FLAG_STATE_REMOVE)
            return State == FlagState.FLAG_STATE_BUILDING ? IsHeld ? raising : []
                : State is FlagState.FLAG_STATE_CAN_COLLECT or FlagState.FLAG_STATE_COLLECTING && IsBuilt ? ["btnCollection"]
                    : [];
        // The first arm that fits wins, so (true, true, _) gets only the states not named above
        // it, and the last arm only what is neither built nor held.
        return (IsBuilt, IsHeld, State) switch
        {
            (true, true, FlagState.FLAG_STATE_REMOVE) => Alliance.IsR4R5 ? ["btnCancelDemolition"] : [],
            (true, true, FlagState.FLAG_STATE_BUILDING) => raising,
            (true, true, FlagState.FLAG_STATE_NORMAL or FlagState.FLAG_STATE_FIRE or FlagState.FLAG_STATE_DAMAGE) =>
                ["btnInfo", "btnHelp"],
            (true, true, _) => [],
            (true, false, _) => ["btnInfo", .. s_attack],
            (false, true, _) => ["btnGarrisonInfo", "btnFireSpeed"],
            // Mines can't be taken.
            _ => Kind == MAP_TP.RES ? [] : s_attack,
        };
    }

    void WireButtons()
    {
        xButton("ResDetailBtn").SetListener(_ => SiteView.Explain(Kind));
        // UIUnionFortressDetail hands "mapCellData" and "mapDetail" on to the builders' window, so
        // both must be in this tree.
        At("btnInfo", () => Then(UIUnionFortressDetail.Show, JsonTree.Create("k", k, "x", x, "y", y, "tp", (int)Kind,
            "buildId", mapDetail.GetString("buildId"), "mapCellData", Place, "mapDetail", mapDetail)));
        At("btnBuilding", () => ShowBuilders(mapDetail));
        At("btnHelp", () => IfOpen(MARCH_TP.MARCH_TP_GUILD_BUILD, () => Then(ShowBuilders, mapDetail)));
        xButton("btnGarrisonInfo").SetListener(_ => UIUnionBuildGarrison.Show((int)Kind, Place, mapDetail));
        xButton("btnBuildingSpeed").SetListener(_ => UISpeedUnionBuilding.Show((int)Kind, Place, data));
        xButton("btnFireSpeed").SetListener(_ => UISpeedUnionBuilding.Show((int)Kind, Place, data));
        // The letter comes from p_type: 8 gives "W", and a missing row counts as 0 and gives "".
        xButton("btnCollection").SetListener(_ => Then(static place =>
            UISelectArmyToMarch.ShowCollection(place.GetSubJsonTree("pos")!, place.GetInt("left"), place.GetString("good"), isShared: true),
            JsonTree.Create("pos", Place, "left", mapDetail.GetInt("maxNum"),
                "good", WorldController.GetResIcon(Row?.GetInt("p_type") ?? 0))));
        // Each check runs the next step only as its callback, and the window closes in the last
        // one, so a refusal leaves it open.
        At("btnScout", () => IfOpen(MARCH_TP.MARCH_TP_SCOUT, () => UIWarFever.Check(x, y, () => IfUnshielded(() =>
            Then(UIWorldScout.Show, data)))));
        At("btnMassAttack", () => IfOpen(MARCH_TP.MARCH_TP_MASS_PUBLISH, () => UIWarFever.Check(x, y, () => IfUnshielded(() =>
            Then(place => UIWorldRallySelectTime.Show(place, Kind), Place)))));
        At("btnAttack", () => IfOpen(MARCH_TP.MARCH_TP_ATK_PLAYER, () => UIWarFever.Check(x, y, () => IfUnshielded(() =>
            Then(place => UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, place, Kind), Place)))));
        // Whole division drops the rest: a demolish_cooltime of 150 is told as 2.
        xButton("btnCancelDemolition").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("wold_Cancel_demolition_1", (Row?.GetInt("demolish_cooltime") ?? 0) / 60), () =>
            {
                WorldMap.ReqRecallGroupBuildRemove(k, x, y);
                CloseUI();
            }));
    }

    void ShowBuilders(JsonTree detail) => UIUnionBuildingBuild.Show((int)Kind, Place, detail);

    /// <summary>A button that is of use only at home.</summary>
    void At(string button, Action go) => xButton(button).SetListener(_ =>
    {
        if (IsAbroad)
            UIMgr.instance.ShowMessage("Maincity_305");
        else
            go();
    });

    void IfOpen(MARCH_TP march, Action go)
    {
        if (WorldMap.CheckCanMarchTemple(x, y, march))
            go();
    }

    /// <summary>Closes this window and opens the next one with what was known here.</summary>
    void Then(Action<JsonTree> open, JsonTree what)
    {
        // The caller has built the tree before this runs, so its values were read while the window
        // was still open.
        CloseUI();
        open(what);
    }
}
