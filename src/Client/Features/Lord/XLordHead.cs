namespace Crownmere;

/// <summary>The lord's face with his level, as the main screen shows it. A tap opens what there is to know about him.</summary>
public sealed class XLordHead : XUIBehaviour
{
    const string Seen = "_LordHeadRedPoint";

    public override void OnStart()
    {
        base.OnStart();
        Guide.SetEventListener("lord", this, OnNews);
        Player.SetPropertyChangeEventListener("bagView", this, OnNews);
        gameObject.SetListener(_ => OpenLord());
    }

    public void UpdateLordIcon()
    {
        xWidget<Sprite>("LordHeadNew").SetSpriteName(Lord.lordAvatar, "portrait_aldric");
        var (fate, sign) = Lord.state switch
        {
            LordState.LORD_STATE_DIED => (true, "image_siwang"),
            LordState.LORD_STATE_PRISON => (true, "touxiangqiumen"),
            _ => (false, ""),
        };
        xSubObject("LordPrisonBg").SetActive(fate);
        if (fate)
            xWidget<Sprite>("LordPrisonBg").SetSpriteName(sign);
        xLabel("Level").SetInt(Lord.level);
        UpdateLordRedNum();
    }

    /// <summary>The dot shows at most once a day: looking at the lord is enough to be rid of it.</summary>
    public void UpdateLordRedNum()
    {
        var isWaiting = Bag.GetBagItemsByType(enItemType.LORD_EXP).Count > 0
            || Guide.IsNeedHandle("lord", "lord.gem.inlay");
        this.SetGuidePoint(isWaiting && Features.CheckFeatureIsUnlock("LORD")
            && TimeMgr.instance.GetPassedServerDays(PlayerPrefsManager.GetInt(Lord.uidk + Seen, 0), Now) > 0);
    }

    void OpenLord()
    {
        PlayerPrefsManager.SetInt(Lord.uidk + Seen, Now, 0);
        UpdateLordRedNum();
        UIFunctionButton.OpenWindow("LORD", null);
    }

    void OnNews(XEvent e) => NextFrameOnce(nameof(UpdateLordRedNum), _ => UpdateLordRedNum());
}
