/*
 * Gives typed access to the parts of an object named "ScreenShotPrefab", which BaseSkin.OnStart
 * fills by path; what the layout lacks stays null.
 */
namespace Crownmere;

/// <summary>The parts of the picture that a player shares.</summary>
public sealed class SkinScreenShotPrefab : BaseSkin
{
    [At("ui")] public GameObject? ui;
    [At("ui/FullScreenBG")] public GameObject? FullScreenBG;
    public Sprite? sp_FullScreenBG;
    [At("ui/BG")] public GameObject? BG;
    public Sprite? sp_BG;
    [At("ui/BG/WatchTowerBG")] public GameObject? WatchTowerBG;
    /// <summary>
    /// Matched as "tex_" plus WatchTowerBG; the declared type decides which component OnStart
    /// fetches.
    /// </summary>
    public PictureBox? tex_WatchTowerBG;
    [At("ui/TitleBG")] public GameObject? TitleBG;
    [At("ui/TitleBG/Close")] public GameObject? Close;
    public Sprite? sp_Close;
    [At("ui/TitleBG/title")] public GameObject? title;
    public Label? label_title;
    [At("ui/TitleBG/line")] public GameObject? line;
    public Sprite? sp_line;
    [At("ui/CurEffect")] public GameObject? CurEffect;
    [At("ui/CurEffect/Line1")] public GameObject? Line1;
    public Sprite? sp_Line1;
    [At("ui/CurEffect/EffectLabel")] public GameObject? EffectLabel;
    /// <summary>
    /// Filled only if EffectLabel is found, since OnStart skips the prefixed fields otherwise.
    /// </summary>
    public Label? label_EffectLabel;
}
