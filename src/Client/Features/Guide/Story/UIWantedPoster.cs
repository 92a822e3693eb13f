/*
 * Reveals the poster in a chain of callbacks: title, both texts, stamp, then "Next". Each waits
 * for the one before, so the battle can't be started from here until the stamp is done.
 */
namespace Crownmere;

/// <summary>Who waits in the first battle: his poster, stamped and signed.</summary>
public sealed class UIWantedPoster : XUI
{
    static readonly string[] s_late = ["title", "content1", "content2", "stamp", "Next"];

    public UIWantedPoster() => m_uiType = UI_TYPE.FULL_SCREEN;

    public override void OnStart()
    {
        xButton("Next").SetListener(_ =>
        {
            CloseUI();
            GuideManager.instance.StartFirstBattle();
        });
    }

    public override void OnShow(XEvent e)
    {
        // Hidden at each showing, as a poster shown before has left them active.
        foreach (var part in s_late)
            Part(part).SetActive(false);
        UIMgr.StampEffect(Part("title"), Write);
    }

    GameObject Part(string name) => xSubObject(name);

    void Write()
    {
        Part("content1").SetActive(true);
        Part("content2").SetActive(true);
        // Only the second text is typed; the first stands there at once.
        Part("content2").GetComponent<XTypewriter>()!.Write(Localization.Get("s_wanted_poster_content2"),
            () => UIMgr.StampEffect(Part("stamp"), () => Part("Next").SetActive(true)));
    }
}
