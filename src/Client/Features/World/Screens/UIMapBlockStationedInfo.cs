/*
 * Shows who camps on a cell and which marches or views the player may open from there. Open passes
 * the place to the base, which asks the server for the HOLD detail; Renew stores the answer in
 * data and calls Fill, at opening and again when news comes. Fill draws the owner and picks one of
 * three button sets, and the handlers bound in OnStart read data at the click.
 */
namespace Crownmere;

/// <summary>A camp on the world map: whose soldiers hold the cell, and what the player may do about it.</summary>
public sealed class UIMapBlockStationedInfo() : UIMapCell("Container", place: "CurPos", mark: "MarkBtn", share: "NoticeBtn")
{
    static readonly string[] s_own = ["BackBtn", "ReviewBtn"], s_ally = ["PlayerInfoBtn"],
        s_stranger = ["ScoutBtn", "AttackBtn", "PlayerInfoBtn"];

    protected override MAP_TP Kind => MAP_TP.HOLD;

    protected override string Subject => XPlayerName.WithTag(HasAlliance ? Owner.GetString("gSName") : "", Owner.GetString("name"));

    JsonTree Owner => data.GetTree("mapCityDetail");

    bool HasAlliance => Owner.GetString("gSName") != "";

    /// <param name="blockData">The camp's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree blockData) => Open("MapBlockStationedInfoUI", blockData);

    public override void OnStart()
    {
        base.OnStart();
        xButton("BackBtn").SetListener(_ => Then(() => WorldMap.ReqMarchBackOccupy(k, x, y, data.GetString("marchId"))));
        xButton("ReviewBtn").SetListener(_ =>
        {
            // Without a record of the march the click does nothing and the window stays open.
            if (WorldMap.GetMyMarchData(data.GetString("marchId")) is { } own)
                UIMarchDetailInfo.ShowUI(own);
        });
        xButton("ScoutBtn").SetListener(_ => IfUnshielded(() => Then(() => UIWorldScout.Show(data))));
        // War fever is checked first, then the shield, and the window closes only when both let
        // the attack go on.
        xButton("AttackBtn").SetListener(_ => UIWarFever.Check(x, y, () => IfUnshielded(() =>
            Then(() => UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_OCCUPY, data, MAP_TP.HOLD)))));
        xButton("PlayerInfoBtn").SetListener(_ => Then(() => UIViewLordInfo.Show(Owner.GetString("uid"))));
    }

    protected override void Fill()
    {
        var lord = Owner;
        xWidget<Sprite>("BlockIcon").SetSpriteNameAndAdjust(XMapItem.PictureOf(MAP_TP.HOLD));
        xWidget<XLordHeadIcon>("LordHeadNew").SetHead2(lord.GetString("head"), lord.GetString("uid"), lord.GetInt("pHead"),
            lord.GetString("headBox"), lord.GetString("lordShow"));
        xLabel("LordName").SetText(Subject);
        xLabel("VipLv").SetInt(lord.GetInt("vipLv"));
        xLabel("PowerLb").SetText($"{Localization.Get("strength")}: {XUtil.ToFormatString(lord.GetInt64("power"), 1)}");
        xLabel("KillLb").SetText($"{Localization.Get("boss_kill")}: {XUtil.ToFormatString(lord.GetInt64("killNum"), 1)}");
        xLabel("UnionLbl").SetText(Localization.Get("teleport_function_38",
            HasAlliance ? XPlayerName.WithTag(lord.GetString("gSName"), lord.GetString("gFName")) : Localization.Get("word_notHaveing")));
        xLabel("KingLbl").SetText(Localization.Get("teleport_function_39", lord.GetInt("kid")));
        var post = lord.GetInt("guildOrder");
        xSubObject("UnionLeaderIcon").SetActive(post != 0);
        xWidget<Sprite>("UnionLeaderIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon(post));

        // The first match wins: IsAbroad is tested before ownership, so even the player's own camp
        // then offers PlayerInfoBtn alone. On the mine war map everybody else's camp gets the
        // ally's set.
        var shown = IsAbroad ? s_ally : lord.GetString("uid") == Lord.uidk ? s_own
            : MapRelations.IsOwn(lord.GetString("gid")) || GlobalManager.is_mine_war_map ? s_ally : s_stranger;
        var buttons = xWidget<UIGridEx>("BtnInfo");
        // Hides each child that the chosen set doesn't name, so a new button must be added to a
        // set to appear.
        foreach (var button in buttons.gameObject.Children)
            button.SetActive(shown.Contains(button.Name));
        buttons.Reposition();
    }

    /// <summary>
    /// The action still finds k, x, y and data after the close, as only OnShow and Renew replace
    /// them.
    /// </summary>
    void Then(Action go)
    {
        CloseUI();
        go();
    }
}
