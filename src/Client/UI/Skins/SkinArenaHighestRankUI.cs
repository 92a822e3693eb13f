namespace Crownmere;

/// <summary>The parts of the screen that celebrates a new best place in the arena.</summary>
public sealed class SkinArenaHighestRankUI : BaseSkin
{
    [At("Sprite")] public GameObject? Sprite;
    public Sprite? sp_Sprite;
    [At("icon_font")] public GameObject? icon_font;
    public PictureBox? tex_icon_font;
    [At("highest")] public GameObject? highest;
    public Label? label_highest;
    [At("cur_rank")] public GameObject? cur_rank;
    public Label? label_cur_rank;
    [At("up")] public GameObject? up;
    public Sprite? sp_up;
    [At("grow")] public GameObject? grow;
    public Label? label_grow;
    [At("Close")] public GameObject? Close;
    public Sprite? sp_Close;
}
