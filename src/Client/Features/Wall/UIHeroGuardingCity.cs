namespace Crownmere;

/// <summary>The heroes who defend the city wall. The castle's level says how many there may be.</summary>
public sealed class UIHeroGuardingCity : XUI
{
    const int Slots = 6;

    // What a formation is for, in the terms of the server.
    const int ForDefence = 2, OnWall = 100;

    public UIHeroGuardingCity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Formation => City.Wall_data?.GetSubJsonTree("formation") ?? JsonTree.Empty;

    /// <summary>How many heroes the wall may hold.</summary>
    int maxheroCount => viewData!.GetInt("maxHeroCount");

    public static void Show(int maxHeroCount) => UIMgr.instance.ShowUI("HeroGuardingCityUI", JsonTree.Create("maxHeroCount", maxHeroCount));

    public override void OnStart() => xButton("btn").SetListener(_ => ShowAdjust());

    public override void OnShow(XEvent e) => UpdateHeros();

    /// <summary>Shows the heroes from the first slot on, whatever their places in battle.</summary>
    public void UpdateHeros()
    {
        var heroes = Formation.Values.Select(Hero).OfType<JsonTree>().ToList();
        var open = maxheroCount;
        xWidget<XList>("Info").Fill(Enumerable.Range(0, Slots), (slot, i) =>
        {
            var head = slot.GetWidget<XHeroHead>("hero");
            if (i < heroes.Count)
                head.SetHead(heroes[i], true, true, Lord.head, false, true, true);
            else
                head.Clear(false);
            slot.GetElement("add").SetActive(i >= heroes.Count && i < open);
            slot.GetElement("lock").SetActive(i >= heroes.Count && i >= open);
            head.gameObject.SetListener(i < Math.Max(open, heroes.Count) ? _ => ShowAdjust() : null);
        });
    }

    /// <summary>Lets the player choose the heroes and their places.</summary>
    public void ShowAdjust() => UIDupTeam.ShowUI(
        [.. from place in Formation.GetKeys() let hero = Hero(Formation[place]) where hero is not null
            select new HeroInfo(hero, Math.Max(0, int.Parse(place) - 1))],
        null, maxheroCount, SaveHeros, enBattleType.wall_define);

    void SaveHeros() => City.SetWallDefHeros(ForDefence, OnWall, UIDupTeam.GetWallDefTeam(), () =>
    {
        UpdateHeros();
        UIMgr.instance.ShowMessage("word_saveComplete");
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
        UIMgr.instance.CloseUI("DupTeamUI");
    });

    static JsonTree? Hero(object? id) => Heroes.GetHeroByID($"{id}");
}
