namespace Crownmere;

/// <remarks>The city wall: how whole it is, who mends it and who defends it.</remarks>
public sealed partial class ZemCityController
{
    const string WallNotReady = "msg_code_4";
    const int DefenceTeam = 7;

    /// <summary>"wall_info" tells its state, "formation" the heroes on it; the rest is about traps.</summary>
    public JsonTree? Wall_data => Player.GetSubJsonTree("wall_data");

    /// <summary>Whether a hero defends the wall, as long as he is at home.</summary>
    public bool IsOnWall(string hero) => Wall_data?.GetTree("formation").Values.Contains(hero) == true;

    public void WallView(UIEventCallback? cb) => Ask("BuildingAction.wallView", null, info =>
    {
        Set("wall_data", info.GetSubJsonTree("wall_data"));
        cb?.Invoke(info);
    });

    /// <summary>Fetches the wall anew for all screens that show it.</summary>
    public void UpdateWallData() => WallView(static _ =>
    {
        UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
        UIMgr.instance.OnEvent("TrapWorkShop1UI", "UpdateUI");
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
    });

    /// <summary>Mends a part of the wall. The callback also hears when the masons still rest.</summary>
    public void WallRepqir(UIEventCallback? cb) => Ask("BuildingAction.wallRepair", new(), (error, data) => // sic
    {
        if (error == WallNotReady)
            UpdateWallData();
        else if (error != HttpController.Ok)
            return;
        else
        {
            var changes = new JsonTree { ["wall_data.wall_info.fire_time"] = Now };
            foreach (var name in (string[])["hp", "max_hp", "repair_time"])
                changes[$"wall_data.wall_info.{name}"] = data.GetInt64(name);
            Player.UpdatePropertySet(changes);
            UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
        }
        cb?.Invoke(data);
    });

    public void AccelWallRepair(string item_id, int count, string build_idu, int type, XUIEventCallback? cb) =>
        Bag.UseSpeedItems(item_id, count, build_idu, info =>
        {
            UpdateWallData();
            cb?.Callback(info);
        }, type);

    /// <summary>Puts heroes on the wall.</summary>
    /// <param name="form_json">Heroes by their places.</param>
    public void SetWallDefHeros(int type, int form, JsonTree form_json, Action? cb) // sic
    {
        if (form_json.IsEmpty())
            return;
        Ask("AttackAction.setFormation", JsonTree.Create("type", type, "form", form, "form_json", form_json), info =>
        {
            var heroes = new JsonTree();
            foreach (var (hero, place) in info.GetTree($"formation.{DefenceTeam}.order"))
                heroes[$"{place}"] = hero;
            Player.SetSubJsonTree("wall_data.formation", heroes, true);
            cb?.Invoke();
        });
    }
}
