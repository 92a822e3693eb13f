namespace Crownmere;

/// <summary>The lord's face with his level and, round it, his energy. A tap opens what there is to know about him.</summary>
public sealed class XLordHead : XUIBehaviour
{
    const string Seen = "_LordHeadRedPoint";

    public override void OnStart()
    {
        Guide.SetEventListener("lord", this, OnNews);
        Player.SetPropertyChangeEventListener("bagView", this, OnNews);
        Player.SetPropertyChangeEventListener("last_energy", this, OnEnergy);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, this, OnEnergy);
        gameObject.SetListener(_ => OpenLord());
        UpdateLordIcon();
    }

    public void UpdateLordIcon()
    {
        var head = xWidget<XLordHeadIcon>("LordHeadNew");
        head.SetSelfHead();
        head.SetLordState((int)Lord.state);
        xLabel("Level").SetInt(Lord.level);
        UpdateProgress();
        UpdateLordRedNum();
    }

    public void UpdateProgress() =>
        xWidget<XSmoothCircleSliderBar>("Rage").SetTargetValue((float)Lord.energy / Math.Max(1, Lord.maxEnergy));

    /// <summary>The dot shows at most once a day: looking at the lord is enough to be rid of it.</summary>
    public void UpdateLordRedNum()
    {
        var isWaiting = Bag.HasBooksForLord || Guide.IsNeedHandle("lord", "lord.gem.inlay");
        this.SetGuidePoint(isWaiting && Features.CheckFeatureIsUnlock("LORD")
            && TimeMgr.instance.IsBeforeToday(PlayerPrefsManager.GetInt(Lord.uidk + Seen, 0)));
    }

    void OpenLord()
    {
        PlayerPrefsManager.SetInt(Lord.uidk + Seen, Now, 0);
        UpdateLordRedNum();
        UIFunctionButton.OpenWindow("LORD", null);
    }

    void OnNews(XEvent e) => NextFrameOnce(nameof(UpdateLordRedNum), _ => UpdateLordRedNum());

    void OnEnergy(XEvent e) => UpdateProgress();
}
