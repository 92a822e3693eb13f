/*
 * Puts the marks on the mini map and writes the line that tells when a wonder opens. Each kind of
 * mark has a container of its own, which is emptied and filled anew from the server's data. The
 * wonders must stand before the veins are added, because the veins are set against the wonders and
 * bases already there. A battle's mark is named by the battle's key; by that name it is replaced
 * when news comes and matched with the stored battles when they end. Whether veins are shown is
 * one switch, remembered in the player's preferences.
 */
namespace Crownmere;

/// <remarks>What stands on the mini map: wonders, bases and mines, allies, flags and battles, and when the wonders open.</remarks>
public sealed partial class MiniWorld
{
    const string showResBuildKey = "MiniWorld.showResBuild";

    const string Usual = "1", Vein = "icon_lianmengziyuankuang", OtherBase = "F38F0F";

    const int DefaultWonderTime = Span.Week;

    /// <summary>How high wonders stand; all others are as small as temples.</summary>
    static readonly Dictionary<WonderType, int> s_wonders = new()
    {
        [WonderType.Big] = 92, [WonderType.TypeAncientCity] = 70, [WonderType.TypeAncientFort] = 70, [WonderType.EmpireCapital] = 92,
        [WonderType.Mid] = 64, [WonderType.Small] = 58, [WonderType.CheckPoint] = 34,
    };

    const int TempleHeight = 48, BaseHeight = 34;

    /// <summary>How much a base takes on the colour of what its owners are to the player.</summary>
    const float Tint = .5f;

    /// <summary>When each wonder opens, the next one first; for the screen that lists them.</summary>
    List<JsonTree> openList = [];

    /// <summary>
    /// InitResBuild sets it before any mark is built, and UpdateUnionBuild reads it. It is also
    /// false where the button is missing, whatever the preference says.
    /// </summary>
    bool showResBuild = true;

    JsonTree Data => WorldMap.miniWorldData;

    /// <summary>
    /// Without a table for the map this is an empty tree, so loops over its rows do nothing and
    /// callers need no null check.
    /// </summary>
    static JsonTree Wonders => WorldController.GetWonderCoordinateByMapId() ?? JsonTree.Empty;

    /// <summary>A battle has begun, or goes on. The map's news call this by name.</summary>
    public void AddBattleInfo(ulong ukey)
    {
        // The key itself holds kingdom and cell, so a battle elsewhere is told apart by its key
        // alone.
        WorldController.GetMapGridKXY(ukey, out var k, out var x, out var y);
        var fight = WorldMap.battleInfo[ukey];
        if (fight.GetInt("et") <= Now)
        {
            // Just the record goes here. If a mark still stands, ForgetBattles takes it away,
            // since it finds no record for the mark's name.
            WorldMap.battleInfo.Remove(ukey);
        }
        else if (k == Kingdom)
        {
            // An earlier mark of the same key goes first, so a battle that goes on keeps one mark,
            // with the effect that fits its present kind.
            xSubObject("battleSp").Find($"{ukey}")?.Discard();
            AddMark("battleSp", fight.GetInt("tp") == BattleSign.Smoke ? smoke_effect : fire_effect, x, y).Name = $"{ukey}";
        }
    }

    void InitWonder()
    {
        xSubObject("wonderSp").DiscardChildren();
        foreach (var (id, row) in Wonders.Rows)
        {
            var mark = AddMark("wonderSp", wonder_item, row.GetInt("pos.x"), row.GetInt("pos.y"));
            mark.Name = id;
            // The name hangs half the height and a small gap below the middle: at -92 / 2 - 10 =
            // -56 for the Big wonder, at -58 / 2 - 4 = -33 for a Small one.
            var height = s_wonders.GetValueOrDefault(row.GetEnum<WonderType>("type"), TempleHeight);
            ShowBuilding(mark, row.GetString("pic_key"), height);
            // The throne's name is long, and keeps below those beside it.
            if (row.GetEnum<WonderType>("type") is not WonderType.CheckPoint and var type)
                ShowName(mark, Localization.Get(row.GetString("name_key")), -height / 2 - (type == WonderType.Big ? 10 : 4));
            mark.SetActive(!HideWonder(id));
        }
        // Must follow the loop, for it reads the texts of the labels and the widths of the plates.
        KeepNamesWhole();
    }

    /// <summary>No name is cut at the edge of the screen: it stays in view as long as its wonder does, and goes with it.</summary>
    void KeepNamesWhole()
    {
        // The visible part of the map in the map's own coordinates. Scrolling to the right moves
        // the map to the left, hence the minus sign.
        var left = -m_sc.gameObject.LocalPosition.X;
        var right = left + m_sc.Panel.Width;
        foreach (var mark in xSubObject("wonderSp").Children)
        {
            var (label, plate) = (mark.GetWidget<Label>("lbl"), mark.GetWidget<Widget>("plate"));
            var (at, half) = (mark.LocalPosition.X, plate.Width / 2f);
            foreach (var part in (ReadOnlySpan<GameObject>)[label.gameObject, plate.gameObject])
            {
                // Judged by where the wonder stands, not by where its name has been pushed. An
                // empty text hides the plate as well.
                part.SetActive(label.Text != "" && at >= left && at <= right);
                // If 0 to 600 is in view and the plate is 100 wide, a wonder at 20 gets its name
                // centred at 50, which is an offset of 30; one at 300 gets no offset. The plate
                // must not be wider than the view, because Math.Clamp throws when its lower bound
                // is above the upper one.
                part.LocalPosition = part.LocalPosition with { X = Math.Clamp(at, left + half, right - half) - at };
            }
        }
    }

    /// <summary>In later kingdoms nobody sees the small wonders that open in many days.</summary>
    bool HideWonder(string wonderId) => Kingdom >= WorldController.WonderHideSever
        && Wonders.GetEnum<WonderType>(wonderId + ".type") == WonderType.Small
        && (Data.GetInt($"wonderOpenTime.{wonderId}") - Now) / Span.Day >= WorldController.WonderHideDay;

    void UpdateWonderWarTip()
    {
        var times = Data.GetTree(GlobalManager.IS_NEW_MAP ? "wonderOpenTime" : "openTimeArr");
        openList = [.. times.Keys.Select(type => JsonTree.Create("type", type, "time", times.GetInt(type)))
            .OrderBy(static entry => entry.GetInt("time"))];
        xButton("tipsBtn").LeadTo(openList.Count == 0 ? null : () => UIWonderOpenTime.Show(openList, Data.GetInt("boundId")));
        xWidget<UIGridEx>("BtnGrid").Reposition();
        // The new map counts down to the throne alone. Elsewhere the earliest entry of the sorted
        // list takes its place, and its type picks the text; with an empty list the throne's time
        // stays.
        var (type, time) = (Usual, times.GetInt(WonderRules.Throne));
        if (!GlobalManager.IS_NEW_MAP && openList is [var next, ..])
            (type, time) = (next.GetString("type"), next.GetInt("time"));
        var left = time - Now;
        var tip = xLabel("tip");
        var clock = xWidget<XCountdown>("tip");
        // Stopped before either return below, so that no earlier countdown runs on behind a fixed
        // text.
        clock.StopCountDown();
        if (left <= 0 || GlobalManager.SELF_IN_ANCIENT || GlobalManager.is_lord_in_mine_war_map)
        {
            // The mine war map goes before the ancient realm, and both go before the time: there
            // the fixed text stands even if an opening is still ahead.
            tip.SetText(Localization.Get(GlobalManager.is_lord_in_mine_war_map ? "wold_diggings_zhuyi3"
                : GlobalManager.SELF_IN_ANCIENT ? "ancient_battleground" : "Maincity_1_88"));
            return;
        }
        var throne = ConfigManager.GetRow("tolvar_wonder_coordinate", WonderRules.Throne);
        // Too far off for a clock. With the default of a week, eight days left give the fixed text
        // and six days start the countdown.
        if (GlobalManager.IS_NEW_MAP && left >= throne.GetInt("wonder_time", DefaultWonderTime))
        {
            tip.SetText(Localization.Get("minimap_later"));
            return;
        }
        clock.before_string = Localization.Get("wonderCountdown_" + type) + " ";
        // When the clock runs out, this method is called again, finds no time left and ends in the
        // fixed text above.
        clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, UpdateWonderWarTip);
    }

    /// <summary>
    /// The post picks the sprite through GetR: 1 and 5 both give MiniMapR1, 6 gives MiniMapR2 and 9
    /// gives MiniMapR5.
    /// </summary>
    void SetUnionPlayers(JsonTree? members) => Mark("unionPlayer", player_item, members,
        static (mark, post) => mark.GetWidget<Sprite>("icon").SetSpriteName(GetR(post)));

    void SetUnionBattleEnemy(JsonTree? enemies) => Mark("unionBattle", unionBattleEnemyPoint, enemies, static (_, _) => { });

    /// <summary>The picture of an ally, by his post.</summary>
    internal static string GetR(int status) => $"MiniMapR{(status == 1 ? 1 : status - 4)}";

    /// <summary>Marks all who are in this kingdom: lists of kingdom, x and y, by their posts.</summary>
    void Mark(string container, Template template, JsonTree? people, Action<GameObject, int> dress)
    {
        // Emptied even if people is null, so that no marks of an earlier answer remain. Below, a
        // place counts if it has exactly three numbers and lies in this kingdom; a post that is no
        // number is taken as 1.
        xSubObject(container).DiscardChildren();
        foreach (var post in people?.Keys ?? [])
            foreach (var place in Places(people!, post))
                if (place is [var k, var x, var y] && k == Kingdom)
                    dress(AddMark(container, template, x, y), int.TryParse(post, out var number) ? number : 1);
    }

    /// <summary>Places are lists of numbers, which older servers write as texts.</summary>
    internal static IEnumerable<List<int>> Places(JsonTree people, string post)
    {
        // Counts up until an index is missing, so a gap ends the list. Being an iterator, it reads
        // while the caller loops, and a part that is no number makes int.Parse throw there.
        for (var i = 0; people.GetObject($"{post}.{i}") is not null; i++)
            yield return people.GetStringList($"{post}.{i}").ConvertAll(static part => int.Parse(part));
    }

    void UpdateUnionBuild()
    {
        xSubObject("UnionBuildSp").DiscardChildren();
        foreach (var cell in Data.GetSubJsonTreeList("map"))
        {
            var (kind, gid) = (cell.GetEnum<MAP_TP>("mapTp"), cell.GetString("gId"));
            // Bases of all alliances pass, but a RES cell passes only if it belongs to the
            // player's own.
            if (kind != MAP_TP.GUILD_BASE && (kind != MAP_TP.RES || gid != Alliance.gid))
                continue;
            var mark = AddMark("UnionBuildSp", wonder_item, cell.GetInt("x"), cell.GetInt("y"));
            mark.Name = cell.GetString("buildId");
            var picture = MapMgr.instance.GetTileIdByBuildType((int)kind, kind == MAP_TP.RES ? cell.GetInt("id") : 0, 1);
            ShowBuilding(mark, $"{picture}", BaseHeight);
            mark.GetWidget<Label>("lbl").SetText("");
            // The picture goes half of the way from white to the owner's colour. The player's own
            // base has white for its colour and so isn't tinted.
            if (kind == MAP_TP.GUILD_BASE)
                mark.GetWidget<Sprite>("build").Color = Color.Lerp(Color.White, ColorOfBase(gid), Tint);
        }
        // The switch governs the veins alone; the bases and mines above are drawn either way.
        if (!showResBuild || GlobalManager.is_mine_war_map)
            return;
        // Must be a list made before the veins are added. They join the same container, and only
        // against this earlier state can Except pick them out for StepAside.
        var buildings = xSubObject("wonderSp").Children.Concat(xSubObject("UnionBuildSp").Children).ToList();
        foreach (var (id, row) in Veins.Rows)
        {
            var mark = AddMark("UnionBuildSp", wonder_item, row.GetInt("pos.x"), row.GetInt("pos.y"));
            mark.Name = id;
            ShowBuilding(mark, Vein, HeightOfVein(row.GetInt("lv")));
            mark.GetWidget<Label>("lbl").SetText("");
            // A vein names the wonder it belongs to and is hidden along with it.
            mark.SetActive(!HideWonder(row.GetString("wonder")));
            // A click beside it means the land there.
            var sign = mark.GetWidget<Widget>("build");
            mark.GetComponent<Collider>()!.Size = new(sign.Width, sign.Height);
        }
        StepAside(xSubObject("UnionBuildSp").Children.Except(buildings), buildings);
    }

    /// <summary>Richer veins are larger.</summary>
    internal static int HeightOfVein(int level) => level switch { 1 => 14, 3 => 24, _ => 18 };

    Color ColorOfBase(string gid)
    {
        var home = Player.GetInt(GlobalManager.SELF_IN_ANCIENT ? "ancientView.kid" : "lord.k");
        // Being foreign is decided first and exists only in the ancient realm: a base from another
        // home kingdom is red there before its alliance is looked at.
        var isForeign = GlobalManager.IS_ANCIENT && Data.GetInt($"groupList.{gid}.gKid") != home;
        return isForeign ? XColorTable.NameToColor("red") : gid == Alliance.gid ? Color.White : XColorTable.BBCodeToColor(OtherBase);
    }

    void InitResBuild()
    {
        var isThere = !GlobalManager.is_empire_map && !GlobalManager.is_lord_in_mine_war_map;
        xSubObject("ResBuildBtn").SetActive(isThere);
        // Where the button is missing, the veins are off but the stored choice is left as it is. A
        // player who has never chosen gets 1, so they are shown.
        showResBuild = isThere && PlayerPrefsManager.GetInt(showResBuildKey, 1) == 1;
        xSubObject("selected").SetActive(showResBuild);
    }

    void ShowResBuild(bool isShown)
    {
        showResBuild = isShown;
        PlayerPrefsManager.SetInt(showResBuildKey, isShown ? 1 : 0, 0);
        xSubObject("selected").SetActive(isShown);
        // Bases and veins share a container, so all of them are built again.
        UpdateUnionBuild();
    }

    /// <summary>The flags that the alliance and the king have planted; the first one on each cell.</summary>
    void SetMapFlag()
    {
        xSubObject("mapFlagSp").DiscardChildren();
        foreach (var (key, flags) in Bookmarks.GetAllMapMark())
            if (flags is [var flag, ..] && MapCells.Place(key).K == Kingdom)
            {
                var isUnion = flag.GetEnum<enBookmark>("type") == enBookmark.Union;
                // The template is the one for allies, so picture, size and depth are set here.
                // Depths of 50 and 51 keep the order fixed where flags of both kinds overlap.
                var icon = AddMark("mapFlagSp", player_item, flag.GetInt("x"), flag.GetInt("y")).GetWidget<Sprite>("icon");
                icon.SetSpriteName((isUnion ? "mapFlag_" : "kingdomFlag_") + flag.GetString("img"));
                (icon.Width, icon.Height, icon.Depth) = (30, 30, isUnion ? 50 : 51);
            }
    }

    void UpdateBattleInfo()
    {
        xSubObject("battleSp").DiscardChildren();
        // Loops over a copy of the keys, because AddBattleInfo removes ended battles from the
        // collection itself.
        foreach (var key in WorldMap.battleInfo.Keys.ToList())
            AddBattleInfo(key);
    }

    void ForgetBattles()
    {
        foreach (var mark in xSubObject("battleSp").Children.ToList())
        {
            // Relies on AddBattleInfo having named the mark by its key; a child with any other
            // name would make the parse throw.
            var key = ulong.Parse(mark.Name);
            // A record already gone gives null, and null > Now is false, so its mark is discarded
            // just like that of an ended battle.
            if (WorldMap.battleInfo.GetValueOrDefault(key)?.GetInt("et") > Now)
                continue;
            WorldMap.battleInfo.Remove(key);
            mark.Discard();
        }
    }
}
