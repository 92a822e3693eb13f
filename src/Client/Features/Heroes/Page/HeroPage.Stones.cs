namespace Crownmere;

/// <remarks>Soul stones: the way to stars and qualities, and how the hero celebrates them.</remarks>
public abstract partial class HeroPage
{
    const float FlightSeconds = 1.2f;

    /// <summary>Pictures in one round of the light that a step towards a quality shows.</summary>
    const float BreachFrames = 12;

    /// <summary>The sign of a skill that flies to its place.</summary>
    protected Template m_skillIcon = null!;

    protected void UpdateHeroStone()
    {
        var button = xSubObject("btn_soul");
        button.SetActive(!IsComplete);
        if (IsComplete)
            return;
        var (own, need) = Stones();
        var isBreach = !m_heroIsLock && HasAllStars;
        button.SetPossible(isBreach || (m_heroIsLock ? Heroes.CanSummon(m_heroCfg) : own >= need));
        button.GetWidget<Label>("Label").SetTextKey(m_heroIsLock ? "hero_call" : isBreach ? "H_Breach_tips6" : "hero_star_up");
        button.GetWidget<Label>("Note").SetText(isBreach ? HeroController.QualityToName(m_hero.GetInt("quality") + 1, false)
            : XUtil.OutOf(own, need));
        button.GetWidget<Sprite>("Icon").SetSpriteName(isBreach ? "icon_ChevronTripleUp@Cream" : "icon_StarPlus@Cream");
    }

    /// <summary>Nothing is left for which the hero would need soul stones.</summary>
    protected bool IsComplete => !m_heroIsLock && HasAllStars && !Heroes.HeroCanUpQuality(m_hero, false);

    bool HasAllStars => m_hero.GetInt("star", 1) >= m_hero.GetInt("max_star", HeroGrowth.Stars);

    /// <summary>The hero's soul stones, and how many his next star takes, or his coming.</summary>
    (int Own, int Need) Stones()
    {
        var need = m_heroIsLock ? Soulstones.ToCall(Tables, m_heroCfg) : Soulstones.ForNextStar(Tables, m_hero);
        return (Bag.GetItemCount(m_heroCfg.GetString("soulstone")), need);
    }

    void OnStones()
    {
        var (own, need) = Stones();
        if (!m_heroIsLock && HasAllStars)
            OpenBreach();
        else if (own < need)
            UIGetItem.Show("soulStone", m_heroCfg.GetString("soulstone"), null, need);
        else if (m_heroIsLock && !Heroes.CanSummon(m_heroCfg))
            UIMgr.instance.ShowMessage(Localization.Get("heroCanUse", m_heroCfg.GetInt("open_day")));
        else if (m_heroIsLock)
            Heroes.SummonHero(m_hero_id, _ => UpdateUI());
        else
            OpenStars();
    }

    protected virtual void OpenStars() => UIHeroUpgradeStar.Show(m_hero_id);

    protected virtual void OpenBreach() => UIHeroQualityBreach.Show(m_hero_id);

    void OnShowBreachAnim(XEvent e)
    {
        if (gameObject.Active)
            ShowBreachAnim(e.ps.GetInt("times"), e.ps.GetInt("framesPerSecond", 20), e.ps["cb"] as StdCallbackFunc);
    }

    /// <summary>Lets light break out of the hero so many times, one after the other.</summary>
    void ShowBreachAnim(int times, int framesPerSecond, StdCallbackFunc? cb)
    {
        if (times < 1)
        {
            cb?.Invoke();
            return;
        }
        var seconds = BreachFrames / framesPerSecond;
        Model.PlayFX("BuffUp", seconds);
        CallLater(seconds, () => ShowBreachAnim(times - 1, framesPerSecond, cb));
    }

    /// <summary>The new star rises from the hero and flies to its place.</summary>
    void OnShowUpStarAnim(XEvent e)
    {
        if (!gameObject.Active || !e.ps.GetBool("isShow"))
            return;
        ShowHeroUpEffect();
        var star = xSubObject("flyingStar");
        star.SetActive(true);
        star.Position = Model.gameObject.Position;
        star.LocalScale = new(3);
        TweenScale.Begin(star, FlightSeconds, Vector3.One);
        var place = xSubObject($"StarGroup/star/star{Math.Clamp(m_hero.GetInt("star") + 1, 1, HeroGrowth.Stars)}").Position;
        TweenPosition.Begin(star, FlightSeconds, place, true).SetOnFinished(() =>
        {
            star.SetActive(false);
            UpdateUI();
        });
    }
}
