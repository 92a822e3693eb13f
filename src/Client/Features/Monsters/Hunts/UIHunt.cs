namespace Crownmere;

/// <summary>A cell of the world map to which hunters can be sent. That costs the lord energy.</summary>
public abstract class UIHunt(string content, string place, string mark, string share) : UIMapCell(content, place, mark, share)
{
    /// <summary>How far above the middle of the land the place of a beast is, and that of a group, some of whom stand before it.</summary>
    protected const float Alone = -36, AmongOthers = -8;

    /// <summary>How the hunters leave.</summary>
    protected abstract MARCH_TP March { get; }

    protected override string Sound => "sound/click_mw";

    /// <summary>The row of what stands there.</summary>
    protected abstract JsonTree monsterCfg { get; }

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("a_power", "group");
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, this, OnNews);
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, OnNews);
    }

    /// <summary>Others may have wounded what stands there, or beaten it.</summary>
    protected override void OnChange()
    {
        if (!IsGone())
            base.OnChange();
    }

    /// <summary>The energy that a number of attacks costs.</summary>
    protected int GetNeedEnergy(int times) =>
        HuntRules.Energy(March, monsterCfg.GetFloat("single_energy"), times,
            Buffs.GetBuffValue(BuffKeys.CONSUME_ENERGY), GlobalManager.MAP_ID);

    /// <summary>Whether the lord can go there and isn't too tired. If not, he is told so.</summary>
    protected bool CanHunt(int times)
    {
        if (!WorldController.CheckIsSameKingdom(k, true) || IsGone() || !WorldMap.CheckCanMarchTemple(x, y, March))
            return false;
        if (Lord.energy >= GetNeedEnergy(times))
            return true;
        TaskManager.instance.waitTask = null;
        UIMgr.instance.ShowMessage("Maincity_78");
        return false;
    }

    /// <summary>
    /// The heroes of the last hunt lead it again. The best others take the places of those who are out, as far as there are soldiers.
    /// </summary>
    /// <param name="times">How often they attack.</param>
    /// <param name="extParams">What else is known of the target.</param>
    protected void AskForHunting(int times, JsonTree? extParams = null) => Heroes.ViewNPCFormation(WhileOpen(reply =>
    {
        var (kind, target) = (March, Place);
        var hunters = reply.GetStringList("formation").FindAll(static id => Heroes.IsFree(id));
        // In the mines their soldiers join them there.
        var led = GlobalManager.is_mine_war_map ? int.MaxValue
            : Gathering.GetAllSoldierNum() / ConfigManager.rules.GetInt("heros_soldiers");
        hunters = [.. hunters.Concat(Heroes.GetBestLeaders(hunters.Contains)).Take(Math.Clamp(led, 1, City.GetHeroMarchLimit()))];
        UISelectArmyToMarch.Show(kind, target, extParams: extParams, heroes: hunters, cb: army =>
            {
                var (k, x, y) = (target.GetInt("k"), target.GetInt("x"), target.GetInt("y"));
                WorldMap.ReqMarchOut(new(k, x, y, kind) { Formation = army, AtkNum = times });
                CloseUI();
            });
    }));

    /// <summary>The lord has more energy, or an army has left, has done its work or is at home.</summary>
    void OnNews(XEvent e)
    {
        if (!IsGone())
            ShowAnew();
    }

    /// <summary>Whether hunters have beaten what stood there. Then the screen says so and closes.</summary>
    bool IsGone()
    {
        if (!IsActive() || data.IsEmpty() || Cell is not null)
            return false;
        TimeOut();
        return true;
    }

    /// <summary>Whatever stands there is as high as the land behind it, with its feet above the bars.</summary>
    /// <param name="picture">What stands there.</param>
    /// <param name="ground">Where its place is.</param>
    protected void ShowBeast(string picture, float ground = Alone)
    {
        const float Tall = 116;
        var model = xWidget<Sprite>("Model");
        model.SetSpriteNameAndAdjust(picture);
        var scale = Tall / (model.Height - MapThingArt.Foot);
        (model.Width, model.Height) = ((int)(model.Width * scale), (int)(model.Height * scale));
        model.gameObject.LocalPosition = new(0, ground + model.Height / 2f - MapThingArt.Foot * scale, 0);
    }
}
