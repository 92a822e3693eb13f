/*
 * Fades in a page whose text is written by XTypewriter, which brings up the "Next" button after
 * the last letter. "Next" leads on to the poster, while "Skip" asks GuideManager and leaves the
 * page open.
 */
namespace Crownmere;

/// <summary>What happened before the game begins. The page writes itself and leads to the first battle, which can be skipped.</summary>
public sealed class UIHistoricalBackground : XUI
{
    const float FadeSeconds = 0.8f, SkipSeconds = 1.5f;

    public UIHistoricalBackground() => m_uiType = UI_TYPE.FULL_SCREEN;

    public override void OnStart()
    {
        xButton("Next").SetListener(static _ => UIMgr.instance.ShowUI("WantedPosterUI"));
        xButton("Skip").SetListener(_ =>
        {
            // The text writes on behind the question, so only its sound ends; the next Write turns
            // it on again.
            xWidget<XTypewriter>("words").IsSilent = true;
            GuideManager.instance.AskSkipNewbieBattleGuide();
        });
    }

    public override void OnShow(XEvent e)
    {
        xSubObject("Next").SetActive(false);
        // Any value but "noskip" leaves the button there.
        xSubObject("Skip").SetActive(ResourceManager.serverConfig.GetString("newbie_battle_skip") != "noskip");
        foreach (var (part, seconds) in (ReadOnlySpan<(string, float)>)[("dark_shade", FadeSeconds), ("Skip", SkipSeconds)])
        {
            gameObject.GetWidget<Widget>(part).Alpha = 0;
            TweenAlpha.Begin(gameObject.GetElement(part), seconds, 1);
        }
        xWidget<XTypewriter>("words").Write(Localization.Get("s_historical_background"), () => xSubObject("Next").SetActive(true));
    }
}
