namespace Crownmere;

/// <summary>
/// The window of a wonder on the world map: who holds it, whether lords fight for it, and what the player may do about that. Each kind of
/// wonder has its own; its layout is built from the part "wonder_cell".
/// </summary>
public abstract class UIWonderCell() : UIMapCell("Container", place: "pos", mark: "BookMark", share: "Notice")
{
    static readonly string[] s_buttons = ["DetailBtn2", "DetailBtn", "MassAttachBtn", "ScoutBtn", "AttachBtn", "GarrisonDetailBtn"];

    protected override MAP_TP Kind => MAP_TP.WONDER;

    protected override string Subject => Markup.Escape(xLabel("CastleName").Text);

    /// <summary>What the server says of the wonder.</summary>
    protected JsonTree Wonder => data.GetTree("mapWonderDetail");

    protected string Id => Wonder.GetString("id");

    /// <summary>Its row in the table of the map that is shown.</summary>
    protected JsonTree Row =>
        WorldController.GetWonderCoordinateByMapId()?.GetSubJsonTree(Id) ?? WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;

    protected WonderType Type => Wonder.GetEnum<WonderType>("type");

    protected bool IsHeld => Wonder.GetString("gid") is { Length: > 0 } gid && gid == Alliance.gid;

    protected virtual WonderState State =>
        WonderState.Of(Id, Wonder.GetInt("state"), Wonder.GetInt64("nextOpenTime"), Wonder.GetInt64("pkEndTime"),
            Wonder.GetInt("semiOpenET"), Wonder.GetInt("showReward") == 1);

    /// <summary>What stands on the button that leads to all about it, in times of peace or else beside other buttons.</summary>
    protected virtual string Details => Id == WonderRules.Throne || !IsQuiet && Type is WonderType.None or WonderType.Big ? "Maincity_101"
        : IsQuiet ? "Maincity_102" : "word_information";

    /// <summary>There is nothing to do here but to look.</summary>
    protected bool IsQuiet => Wonder.GetInt("state") == 0 || IsAbroad || State.Now == WonderState.Phase.OthersBridge;

    public override void OnStart()
    {
        base.OnStart();
        foreach (var details in (ReadOnlySpan<string>)["DetailBtn", "DetailBtn2"])
            Then(details, wonder => ShowDetails(wonder.GetInt("mapWonderDetail.kid"), wonder.GetInt("mapWonderDetail.id")));
        Then("GarrisonDetailBtn", static wonder => UIWonderGarrison.Show(wonder.GetInt("mapWonderDetail.kid"), wonder.GetInt("x"),
            wonder.GetInt("y"), wonder.GetInt("mapWonderDetail.id")));
        xButton("MassAttachBtn").SetListener(_ => IfAllowed(MARCH_TP.MARCH_TP_MASS_PUBLISH,
            static place => UIWorldRallySelectTime.Show(place, MAP_TP.WONDER)));
        xButton("ScoutBtn").SetListener(_ => IfAllowed(MARCH_TP.MARCH_TP_SCOUT, UIWorldScout.Show));
        xButton("AttachBtn").SetListener(_ => IfAllowed(MARCH_TP.MARCH_TP_ATK_PLAYER, static place => UISelectArmyToMarch.Show(
            MARCH_TP.MARCH_TP_ATK_PLAYER, JsonTree.Create("k", place.GetInt("k"), "x", place.GetInt("x"), "y", place.GetInt("y")),
            MAP_TP.WONDER)));
    }

    protected override void Fill()
    {
        ShowWonder();
        ShowState();
        ShowButtons();
        ShowMore();
        FitWindow();
    }

    /// <summary>Each wonder has a picture of its own land, which leaves nothing of the map to see.</summary>
    protected override void ShowGround() =>
        xWidget<Sprite>("wonderLand").SetSpriteName($"land_{Row.GetString("pic_key")}{WonderArt.Middle}");

    /// <summary>In newer kingdoms nobody sees yet what opens in many days.</summary>
    protected static bool IsHidden(JsonTree data) => Player.GetInt("k") >= WorldController.WonderHideSever
        && data.GetInt("info.type") == (int)WonderType.Small && data.GetInt64("info.nextOpenTime") is > 0 and var next
        && next - Now >= WorldController.WonderHideDay * Span.Day;

    /// <summary>Opens the page with all about the wonder.</summary>
    protected virtual void ShowDetails(int k, int id) => UIWonderDetail.Show(k, id);

    /// <summary>Shows what only this kind of wonder has.</summary>
    protected virtual void ShowMore() { }

    /// <summary>What must be so before an army may go there. The player is told what isn't.</summary>
    /// <param name="march">What it shall do.</param>
    /// <param name="go">Goes on with what is known of the cell, after this window has closed.</param>
    protected virtual void IfAllowed(MARCH_TP march, Action<JsonTree> go) => Leave(go);

    protected void Leave(Action<JsonTree> go)
    {
        var known = data;
        CloseUI();
        go(known);
    }

    void Then(string button, Action<JsonTree> open) => xButton(button).SetListener(_ => Leave(open));

    void ShowWonder()
    {
        var (wonder, row) = (Wonder, Row);
        var (width, height) = Id == WonderRules.Throne ? (228, 166) : (194, 152);
        xWidget<Sprite>("CastleIcon").SetSpriteName(row.GetString("pic_key"), width, height);
        ShowName("CastleName", row.GetString("name_key"));
        xWidget<Sprite>("OwnerIconSp").SetSpriteName(wonder.GetString("gImg") is { Length: > 0 } banner
            ? banner
            : row.GetString("pic_icon"), 68, 68);
        var kingdom = wonder.GetInt("gKid") is > 0 and var known ? known : wonder.GetInt("kid");
        var home = MapRelations.KingdomMark(wonder.GetString("gid"), kingdom);
        var tag = $"[{wonder.GetString("gSName")}]";
        var nobody = Localization.Get("word_notHaveing");
        var isHeld = wonder.GetString("name") != "";
        xLabel("Union").SetText(Localization.Get("teleport_function_38",
            isHeld ? Markup.Escape($"{home}{tag}{wonder.GetString("gFName")}") : nobody));
        xLabel("Owner").SetText(isHeld ? Localization.Get("Maincity_92", Markup.Escape($"{home}{tag}{wonder.GetString("name")}"))
            : Localization.Get("wonder_nobody"));
        xLabel("KingId").SetText(Localization.Get("teleport_function_39", $"#{wonder.GetString("kid")}")
            + (GlobalManager.IS_ANCIENT && wonder.GetInt("gKid") is > 0 and var from && from != WorldMap.GetSourceKidInAncient()
                ? $"(#{from})"
                : ""));
    }

    void ShowState()
    {
        var state = State;
        xWidget<Sprite>("StateIcon").SetSpriteName(state.Icon);
        state.ShowSigns(xSubObject("signs"), Wonder.GetString("gImg"));
        xLabel("State").SetText(state.IsContest ? $"{Tints.Worse}{Localization.Get(state.Text)}[-]" : Localization.Get(state.Text));
        // Most bridges for which lords fight stay open, so there is nothing to count.
        xSubObject("TimerInfo").SetActive(!state.IsContest || Wonder.GetInt64("pkEndTime") > 0);
        state.Show(xWidget<XCountdown>("Timer"), XCountdown.MODE.D_H_M_S, state.IsContest ? XColorTable.NameToColor("red") : null);
        state.Then(this, Ask);
        xSubObject("TimerIcon").SetActive(!state.IsContest || Wonder.GetInt("type") != (int)WonderType.CheckPoint);
    }

    void ShowButtons()
    {
        string[] shown = IsQuiet
            ? ["DetailBtn2"]
            : IsHeld ? ["DetailBtn", "GarrisonDetailBtn"] : ["DetailBtn", "MassAttachBtn", "ScoutBtn", "AttachBtn"];
        foreach (var button in s_buttons)
            xSubObject(button).SetActive(shown.Contains(button));
        foreach (var details in (ReadOnlySpan<string>)["DetailBtn", "DetailBtn2"])
            xButton(details).SetTextKey(Details);
        xWidget<UIGridEx>("BtnInfo").Reposition();
    }

    /// <summary>What isn't there leaves no gap.</summary>
    void FitWindow()
    {
        const int Edges = 38, Gap = 8;
        var (facts, buttons) = (xSubObject("facts"), xSubObject("BtnInfo"));
        var rows = (buttons.Children.Count(static button => button.ActiveSelf) + 1) / 2;
        topFrame!.FitTo(xWidget<Widget>("page"), Edges + rows * (Gap + buttons.Children[0].GetComponent<Widget>()!.Height)
            + facts.Children.Where(static part => part.ActiveSelf).Sum(static part => Gap + part.GetComponent<Widget>()!.Height));
        xWidget<UIGridEx>("facts").Reposition();
        xWidget<UIGridEx>("BtnInfo").Reposition();
    }
}
