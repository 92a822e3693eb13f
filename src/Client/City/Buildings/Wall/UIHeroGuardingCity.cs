namespace Crownmere;

/// <summary>The heroes who defend the city wall. The castle's level says how many there may be.</summary>
public sealed class UIHeroGuardingCity : XUI
{
    const int Slots = 6;

    public UIHeroGuardingCity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int maxHeroCount) => UIMgr.instance.ShowUI("HeroGuardingCityUI", JsonTree.Create("maxHeroCount", maxHeroCount));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn").SetListener(_ => ShowAdjust());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateHeros();
    }

    /// <summary>Shows the heroes from the first slot on, whatever their places in battle.</summary>
    public void UpdateHeros()
    {
        var player = Player;
        var heroes = (City.Wall_data?.GetSubJsonTree("formation") ?? JsonTree.Empty).Values
            .Select(id => player.GetSubJsonTree($"heroView.had.{id}")).OfType<JsonTree>().ToList();
        var open = viewData!.GetInt("maxHeroCount");
        xWidget<XList>("Info").Fill(Enumerable.Range(0, Slots), (slot, i) =>
        {
            var box = slot.GetWidget<XZemViewBox>("hero")!;
            if (i < heroes.Count)
                box.SetHero(heroes[i]);
            else
                box.Clear();
            slot.Find("add")!.SetActive(i >= heroes.Count && i < open);
            slot.Find("lock")!.SetActive(i >= heroes.Count && i >= open);
            slot.SetListener(i < Math.Max(open, heroes.Count) ? _ => ShowAdjust() : null);
        });
    }

    /// <summary>Lets the player choose the heroes; saving them ends in <see cref="UpdateHeros"/>.</summary>
    void ShowAdjust() => Doors.Open("UIDupTeam.ShowWallTeam", viewData!.GetInt("maxHeroCount"), (Action)UpdateHeros);
}
