namespace Crownmere;

/// <summary>
/// The older button: a hero in an item box, with a bar of health and a gliding one of rage. Combat screens show each side's leader so.
/// </summary>
public sealed class XActiveSkillButton : SkillButton
{
    const float LowHp = 0.2f;

    bool hpSlow;

    XMultiSmoothSlideBar? hpBar => gameObject.Find("HpBar")?.GetComponent<XMultiSmoothSlideBar>();

    GameObject? rage => gameObject.FindDeep("Rage");

    public void Clear()
    {
        viewbox?.Clear();
        SetLowHpState(false);
        m_rageFullState = false;
    }

    public void SetSkill(JsonTree hero)
    {
        Clear();
        if (viewbox is not { } box)
            return;
        box.SetHeroCircle(hero);
        box.showTip = false;
    }

    public void SetText(string text) => xLabel("text").SetText(text);

    /// <summary>Glides to a part of the whole; the colour changes when it passes the line to danger.</summary>
    public void SetHpBar(float f, bool anim = true)
    {
        hpBar?.SetTargetValue(f, anim);
        if (f <= LowHp != hpSlow)
            ShowHpColor(f);
    }

    public void ForceSetHpBar(float f, bool anim)
    {
        hpBar?.SetTargetValue(f, anim);
        ShowHpColor(f);
    }

    public void SetRageBar(float f, bool anim = true)
    {
        rage?.SetActive(true);
        rage?.GetComponent<XSmoothCircleSliderBar>()?.SetTargetValue(f, anim, null);
        m_rageFullState = f == 1;
    }

    public override void ShowRageFullFx(bool b)
    {
        if (b && m_rageFullFxObj is null && rage?.GetComponent<Widget>() is { } ring)
        {
            m_rageFullFxObj = UIMgr.instance.PlayFX(ring, "ui/ui_fx_nuqi01", 0, rage);
            m_rageFullFxObj?.SetActive(false);
        }
        if (m_rageFullFxObj is not { } light)
            return;
        if (b && !light.ActiveSelf)
            TellGuide();
        light.SetActive(b);
    }

    public void SetGray()
    {
        viewbox?.SetGray(true);
        m_rageFullState = false;
    }

    public void SetListener(JsonTree userdata, UIEventCallback cb) => viewbox?.SetListener(userdata, cb);

    void ShowHpColor(float f)
    {
        hpSlow = f <= LowHp;
        hpBar?.SetBarForegroundSprite(hpSlow ? "ProgressBar6_Red" : "ProgressBar6_Green");
    }
}
