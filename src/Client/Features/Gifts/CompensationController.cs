namespace Crownmere;

/// <summary>What happened to the city from outside: a burning wall, a city driven away, and gifts that make up for it.</summary>
public sealed partial class CompensationController : XActorBehaviour
{
    const string Fire = "wall_fire_tips";
    const int FireSeconds = 60;

    /// <summary>A gift waits to be fetched.</summary>
    public bool isHaveCompensation
    {
        get => Player.GetInt(CityNews.GiftWaits) == 1;
        set => Player.SetInt(CityNews.GiftWaits, value ? 1 : 2, true);
    }

    public override void OnStart() =>
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, this, OnGetCompensation);

    public void RegisterCompensation(Component owner, CsCallbackFunc cb) =>
        Player.SetPropertyChangeEventListener(CityNews.GiftWaits, owner, cb);

    public void RequestCompensationView(UIEventCallback? cb) =>
        Ask("FeedAction.viewCompensateReward", null, info => cb?.Invoke(info));

    public void RequestCompensationTake(UIEventCallback? cb) =>
        Ask("FeedAction.getCompensateReward", null, info =>
        {
            isHaveCompensation = false;
            cb?.Invoke(info);
        });

    /// <summary>Lets the flames that the player has seen go out after a while.</summary>
    public void SetFireTimer()
    {
        if (Player.GetInt(Fire) == 1)
            TimerMgr.instance.SetDelayTimer(this, Fire, FireSeconds, () => Player.SetInt(Fire, 0, true));
    }

    void OnGetCompensation(XEvent e)
    {
        switch (e.ps.GetInt("msg"))
        {
            case CityNews.WallBurns:
                Player.SetInt(Fire, 1, true);
                City.WallView(_ => Player.SetInt("wall_data.fire_tips", 1, false));
                break;
            case CityNews.GiftCame:
                isHaveCompensation = true;
                break;
            case CityNews.CityMoved:
                City.WallView(_ => TellOfMove());
                break;
        }
    }

    /// <summary>A player who looks at something else is told when he comes back to the city.</summary>
    void TellOfMove()
    {
        var isWatching = UIMgr.instance.IsUIActive("WorldMapUI") || UIMgr.instance.IsUIActive("MainCityUI");
        Player.SetInt("wall_data.rand_city_tips", isWatching ? 0 : 1, false);
        if (isWatching)
            UIMessageBox.ShowInQueue("relocate_tips_1");
    }
}

public static partial class Game
{
    public static CompensationController Compensation => GlobalManager.main_actor.GetComponent<CompensationController>()!;
}
