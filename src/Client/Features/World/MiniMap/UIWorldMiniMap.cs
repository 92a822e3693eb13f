/*
 * Shows the older kingdom map with its wonders, allies and rich fields. Show asks the server first
 * and opens the screen only with the answer, which it packs together with the current position;
 * OnShow reads everything from that package. Wonders and resource zones take turns on the map, and
 * a tap on the land is turned from picture coordinates into a cell to go to. The view setting is
 * kept in m_view, so that the settings screen can be opened with its latest value.
 */
namespace Crownmere;

/// <summary>The mini map of kingdoms that still have the first world map: allies, wonders, and where fields are rich.</summary>
public sealed class UIWorldMiniMap : MiniMapScreen
{
    const string Name = "WorldMiniMapUI", Overview = "GroupAction.getMapViewPos";

    const int WonderHeight = 56;
    /// <summary>
    /// A factor on the distance from the throne: a wonder 20 to its right is drawn 42 to its right.
    /// </summary>
    const float Apart = 2.1f;

    public Template wonder_item = null!, player_item = null!;

    int m_view;

    /// <summary>
    /// The current position is read when the answer arrives, not when the player asked.
    /// </summary>
    public static void Show() => Ask(Overview, new(), static info => UIMgr.instance.ShowUI(Name, JsonTree.Create(
        "curX", (int)UIWorldMap.CurPos.X, "curY", (int)UIWorldMap.CurPos.Y, "pos", info.GetSubJsonTree("pos"),
        "view", info.GetInt("view"), "openTime", info.GetInt("openTime"))));

    public override void OnStart()
    {
        mapCollider.SetListener(_ =>
        {
            var at = TappedPlace();
            // The picture's width stands for 2 * mapWidth cells and its height for mapHeight, so a
            // tap halfway across gives x = mapWidth. y falls towards the bottom of the picture and
            // is therefore negated.
            GoTo((int)MathF.Round(MathF.Round(at.X) / mapPicW * 2 * mapWidth), (int)MathF.Round(MathF.Round(-at.Y) / mapPicH * mapHeight));
        });
        xButton("resBtn").SetListener(_ => ShowZones(!xSubObject("resourceLocation").ActiveSelf));
        xButton("filter").SetListener(static _ => UIBookMarkShow.Show());
        xSubObject("myPosition").SetListener(_ =>
        {
            if (!WorldMap.IsAbroad)
                GoTo(Player.GetInt("x"), Player.GetInt("y"));
        });
        xButton("viewBtn").SetListener(_ => UIWorldMiniMapSetting.Show(m_view));
        xButton("WORLD_ENTRANCE").SetListener(static _ => UIEarthWorld.Show());
    }

    public override void OnShow(XEvent e)
    {
        init();
        m_view = e.ps.GetInt("view");
        xSubObject("curPosition").LocalPosition = new(MapToTiled(e.ps.GetInt("curX"), e.ps.GetInt("curY")), 0);
        xSubObject("myPosition").SetActive(!WorldMap.IsAbroad);
        xSubObject("myPosition").LocalPosition = new(MapToTiled(Player.GetInt("x"), Player.GetInt("y")), 0);
        ShowWonders();
        ShowLevels();
        // Also makes the wonders visible, whichever of the two was showing when the screen was
        // last closed.
        ShowZones(false);
        ShowMembers(e.ps.GetTree("pos"));
        CountToWar(e.ps.GetInt("openTime"));
        xSubObject("WORLD_ENTRANCE").SetActive(MiniWorld.MayTravel);
        xWidget<UIGridEx>("BtnGrid").Reposition();
    }

    /// <summary>The leader has changed who may see the allies.</summary>
    public void UpdateInfo(JsonTree ps) => m_view = ps.GetInt("view");

    /// <summary>
    /// The wonders stand close together. On the map they are moved apart around the throne, so that each shows with its name; a tap leads
    /// to where they really are.
    /// </summary>
    void ShowWonders()
    {
        xSubObject("wonders").DiscardChildren();
        var wonders = (WorldController.GetWonderCoordinateByMapId() ?? JsonTree.Empty).Rows
            .Where(static wonder => wonder.Row.GetEnum<WonderType>("type") is WonderType.Big or WonderType.Small).ToList();
        // If no Big wonder is found, Find gives an empty pair, and the empty tree stands in for
        // its row, so the code below still has something to read.
        var throne = wonders.Find(static wonder => wonder.Row.GetEnum<WonderType>("type") == WonderType.Big).Row ?? JsonTree.Empty;
        var middle = new Vector3(MapToTiled(throne.GetInt("pos.x"), throne.GetInt("pos.y")), 0);
        foreach (var (id, row) in wonders)
        {
            // AddMark gets the true cell, and only the drawn position is changed afterwards. The
            // throne has no distance from itself and so stays in place.
            var mark = AddMark("wonders", wonder_item, row.GetInt("pos.x"), row.GetInt("pos.y"));
            (mark.Name, mark.LocalPosition) = (id, middle + (mark.LocalPosition - middle) * Apart);
            ShowBuilding(mark, row.GetString("pic_key"), WonderHeight);
            ShowName(mark, Localization.Get(row.GetString("name_key")), -WonderHeight / 2 - 4);
        }
    }

    void ShowZones(bool isShown)
    {
        // One is shown exactly when the other is not; the button reads the zones' state to turn
        // both over.
        xSubObject("resourceLocation").SetActive(isShown);
        xSubObject("wonders").SetActive(!isShown);
    }

    /// <summary>The higher an ally's post, the further in front is his flag.</summary>
    void ShowMembers(JsonTree members)
    {
        xSubObject("dots").DiscardChildren();
        // Marks are added in rising order of post, so the highest comes last. The posts are
        // compared as texts, which agrees with their order as numbers as long as they have equally
        // many digits.
        foreach (var post in members.Keys.Order(StringComparer.Ordinal))
            foreach (var place in MiniWorld.Places(members, post))
                if (place is [var k, var x, var y] && k == Player.GetInt("k"))
                    AddMark("dots", player_item, x, y).GetWidget<Sprite>("icon")
                        .SetSpriteName(MiniWorld.GetR(int.TryParse(post, out var number) ? number : 1));
    }

    void CountToWar(int openTime)
    {
        var clock = xWidget<XCountdown>("tip");
        // Stopped first, so that the fixed text below isn't left with an old clock running.
        clock.StopCountDown();
        if (openTime < 1)
        {
            xLabel("tip").SetText(Localization.Get("Maincity_1_88"));
            return;
        }
        clock.before_string = Localization.Get("Maincity_1_85");
        // openTime is a moment, so Now is taken off to get the time left. At the end the call with
        // 0 leads to the fixed text above.
        clock.StartCountdown(openTime - Now, XCountdown.MODE.D_H_M_S, () => CountToWar(0));
    }
}
