/*
 * Draws one of two pages from the cell's "mapBossDetail": that of a rebel camp for one particular
 * id, or that of an ordinary lair with its power, reward and summoner. Fill runs the countdown and
 * picks the page; the camp's details come separately from Player and are drawn whenever they
 * arrive. The buttons pass through IfInReach, and a rally goes on from there through CanCall and a
 * possible question to the choice of its time.
 */
namespace Crownmere;

/// <summary>A lair on the world map. No lord beats it alone, so he calls a rally.</summary>
public sealed class UIWorldDungeon() : UIMapCell("Container", place: "pos", mark: "BookMark", share: "Notice")
{
    /// <summary>How high the page of a camp is; that of a lair is as high as it was drawn.</summary>
    const int RebelPage = 316, Most = 1000;

    /// <summary>
    /// The first is the lair id that switches to the camp's page. The second names both the data
    /// read from Player and the news listened for, so the two must stay the same.
    /// </summary>
    const string Rebels = "lair9_1", Camp = "rebel.checkingProtal"; // sic

    protected override MAP_TP Kind => MAP_TP.BOSS;

    protected override string Sound => "sound/click_mw";

    /// <summary>
    /// Read back from the label, so it has the lair's name only after Fill has set it.
    /// </summary>
    protected override string Subject => xLabel("ResLbl").Text;

    JsonTree Lair => data.GetTree("mapBossDetail");

    string id => Lair.GetString("id");

    /// <param name="data">The lair's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldDungeonUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Scout").SetListener(_ => IfInReach(MARCH_TP.MARCH_TP_SCOUT, () =>
        {
            CloseUI();
            UIWorldScout.Show(data);
        }));
        // Two tests follow each other: first the reach of such a march, then, in Rally, whether
        // the player can call one at all.
        xButton("Rally").SetListener(_ => IfInReach(MARCH_TP.MARCH_TP_MASS_PUBLISH, Rally));
        xButton("btnAutoJoin").SetListener(_ => IfInReach(MARCH_TP.MARCH_TP_SCOUT, UIMassAutoJoinSet.Show));
        xButton("DetailBtn").SetListener(_ => UIWorldRuleDetail.Show(data));
        xButton("DiamondItem").SetListener(static _ => UIWorldRuleDetail.Show("cave_desc_bonus"));
        xWidget<XTextureWithMask>("BossIcon").SetMaskTexture("texture/mask/head_circle_mask");
        RefreshOn(Camp);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Only the task of calling a rally is cleared, which is the one that Fill points its arrow
        // for.
        if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.PUBLISH_MASS)
            TaskManager.instance.waitTask = null;
    }

    protected override void Fill()
    {
        var (row, left) = (ConfigManager.GetRow("tolvar_lair", id), Lair.GetInt("endTime") - Now);
        // A lair whose time is already over is not drawn at all; the same TimeOut runs when the
        // countdown below ends.
        if (left <= 0)
        {
            TimeOut();
            return;
        }
        ShowName("ResLbl", id, $" {BuildingStars.Level(Lair.GetInt("lv"))}");
        // Without a "lair_monster" in its row, the lair gets the general picture for a boss tile.
        xWidget<Sprite>("ResIcon").SetSpriteNameAndAdjust(row.GetString("lair_monster") is { Length: > 0 } monster
            ? "mapdarkest_icon_" + monster : $"{MapMgr.instance.GetTileIdByBuildType((int)MAP_TP.BOSS, 0, 1)}");
        xLabel("CombatPower").SetText(XUtil.ToFormatString(Lair.GetInt64("power"), 1));
        xWidget<XCountdown>("CountDown").StartCountdown(left, TimeOut);
        xSubObject("NestInfo").SetActive(id != Rebels);
        xSubObject("RebelInfo").SetActive(id == Rebels);
        topFrame!.FitTo(xWidget<Widget>("page"), id == Rebels ? RebelPage : Most);
        if (id == Rebels)
        {
            // The camp's page has its own content, so the reward, summoner and buttons below are
            // left out for it.
            OnRebelInfo();
            return;
        }
        // Only dark lairs show their reward. For others the tree is empty, which hides the section
        // and leaves its list without boxes.
        var treasure = row.GetEnum<LairType>("lair_type") == LairType.DarkLair ? row.GetTree("reward") : JsonTree.Empty;
        xSubObject("rewardInfo").SetActive(!treasure.IsEmpty());
        // Each key is an item and its value the number shown on the box.
        xWidget<XList>("lairReward").Fill(treasure.GetKeys(), (box, item) =>
        {
            var view = box.GetComponent<XZemViewBox>()!;
            view.showCount = true;
            view.SetItem(item, treasure.GetInt(item));
        });
        var leader = row.GetString("hero_head");
        // "hero_head" may be the id of a hero, whose icon is then used; if no such hero is found,
        // it is taken as the picture's name itself.
        xWidget<XTextureWithMask>("BossIcon").SetTextureBySpriteName(ConfigManager.GetConfig("hero", leader)?.GetString("icon") ?? leader);
        // A lair with a name in its details was summoned by someone; the others get a general tip.
        xLabel("SummonerName").SetText(Lair.GetString("name") is { Length: > 0 } name
            ? Localization.Get("lair_summoner", XPlayerName.WithTag(Lair.GetString("gSName"), name))
            : Localization.Get("lair_tip"));
        // Seen from abroad, all three are marked as not possible.
        foreach (var button in (string[])["Scout", "Rally", "btnAutoJoin"])
            xSubObject(button).SetPossible(!IsAbroad);
        if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.PUBLISH_MASS)
            ArrowManager.ShowArrowAtObj(xSubObject("Rally"), ArrowDirection.BUTTOM);
    }

    /// <summary>The server has told more of the camp.</summary>
    protected override void Refresh()
    {
        // An ordinary lair needs nothing from this news, and drawing the camp would write to a
        // page that is hidden.
        if (id == Rebels)
            OnRebelInfo();
    }

    /// <summary>Whom the rebels attack, and when they come again.</summary>
    void OnRebelInfo()
    {
        // Until the server has told of the camp there is nothing to draw; Refresh calls again once
        // it has.
        if (Player.GetSubJsonTree(Camp) is not { } camp)
            return;
        // The page may show it anew long after the server has told how many seconds are left.
        var passed = Now - camp.GetInt("told", Now);
        xLabel("GTitle").SetText(Localization.Get("word_belong") + ":");
        xLabel("GName").SetText(XPlayerName.WithTag(camp.GetString("gSName"), camp.GetString("gFName")));
        xLabel("IndexNum").SetText(camp.GetString("index"));
        // Told at 1000 with 300 seconds to go and shown at 1100, it counts from 200. Without
        // "told", no time is taken off. At the end the place is opened anew.
        xWidget<XCountdown>("NextTime").StartCountdown(camp.GetInt("nextTime") - passed, () => Show(Place));
        // When the attack ends, the map is asked for its data and the page closes, since what it
        // showed is over.
        xWidget<XCountdown>("CurActTime").StartCountdown(camp.GetInt("lastTime") - passed, () =>
        {
            UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.OnReqMapData), false);
            UIMgr.instance.ShowMessage("msg_event_end");
            CloseUI();
        });
    }

    void Rally()
    {
        // Asked before the question below, so that a player who can't call a rally isn't troubled
        // with it.
        if (!UIWorldRallySelectTime.CanCall())
            return;
        // If the cell already has a rally under way, the player must confirm before he calls
        // another.
        if (Cell!.GetInt("info.beingMass") > 0)
            UIMgr.instance.ShowOKCancelMessageBox("rally_function_61", ChooseTime);
        else
            ChooseTime();
    }

    void ChooseTime()
    {
        CloseUI();
        UIWorldRallySelectTime.Show(Place, MAP_TP.BOSS);
    }
}
