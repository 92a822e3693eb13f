namespace Crownmere;

/// <summary>Celebrates the best place that the player has ever had in the arena.</summary>
public sealed class UIArenaHighestRank : XUI
{
    const int Ordinary = 1;

    public UIArenaHighestRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="info">"rank" now, "history_rank" before, and the "arena_type": 1, or 2 for that of the ancient realm.</param>
    public static void Show(JsonTree info) => UIMgr.instance.ShowUI("ArenaHighestRankUI", info);

    public override void OnShow(XEvent e)
    {
        var skin = (SkinArenaHighestRankUI)mSkin!;
        var rank = e.ps.GetInt("rank");
        var before = e.ps.GetInt("history_rank");
        if (skin.tex_icon_font is { } words)
            words.Texture = ResourceManager.LoadTexture("texture/arena/lishizuigao_" + LocalizationMgr.languageShortCode);
        skin.label_highest.SetText($"{before}");
        skin.label_cur_rank.SetText($"{rank}");
        skin.up?.SetActive(rank < before);
        skin.grow?.SetActive(rank < before);
        skin.label_grow.SetText($"{before - rank}");
        xSubObject("mail_tip").SetActive(e.ps.GetInt("arena_type") == Ordinary);
    }

    public override void OnClickScreen() => CloseUI();
}
