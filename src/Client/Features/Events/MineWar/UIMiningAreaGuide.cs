/*
 * Shows the eight pages of the guide, each a picture and a text, in a pager with buttons for next
 * and back. The pager reports the page in the middle to ShowPage, which remembers it and sets the
 * buttons and the page number.
 */
namespace Crownmere;

/// <summary>The guide to the mine war, a picture on each page. Whoever opens it again goes on where he was.</summary>
public sealed class UIMiningAreaGuide : XUI
{
    const int m_guideCount = 8;

    int m_curPage;

    UICenterXListOnScrollView Pager => xWidget<UICenterXListOnScrollView>("CenterScroll");

    public static void Show() => UIMgr.instance.ShowUI("MiningAreaGuideUI");

    public override void OnStart()
    {
        Pager.SetListener((_, _, page) => ShowPage(page));
        xButton("btn_next").SetListener(_ => Pager.CenterNext());
        xButton("btn_pre").SetListener(_ => Pager.CenterPre());
    }

    public override void OnShow(XEvent e) => UpdateUI();

    public void UpdateUI()
    {
        // Pictures and texts count from 1, pages from 0: page 0 shows bj_zhinan1 and is labelled
        // 1/8.
        xWidget<XList>("CenterScroll/list").Fill(Enumerable.Range(1, m_guideCount), static (page, number) =>
        {
            page.GetWidget<PictureBox>("IconBg").Texture = ResourceManager.LoadTexture($"texture/MiningArea/bj_zhinan{number}");
            page.GetWidget<Label>("Desc").SetTextKey($"wold_diggings_zhinan{number}");
        });
        Pager.Recenter(m_curPage, true);
    }

    void ShowPage(int page)
    {
        m_curPage = page;
        xSubObject("btn_pre").SetActive(page > 0);
        // Index 7 is the last page, so its button for going on is hidden.
        xSubObject("btn_next").SetActive(page < m_guideCount - 1);
        xLabel("page").SetText($"{page + 1}/{m_guideCount}");
    }
}
