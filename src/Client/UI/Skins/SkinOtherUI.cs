/*
 * Binds layout parts to typed fields: BaseSkin.Create picks this class for an object named
 * "OtherUI", and OnStart looks up each path below that object. A path that finds nothing leaves
 * its field and the component field beside it null.
 */
namespace Crownmere;

/// <summary>The parts of the screen with other settings.</summary>
public sealed class SkinOtherUI : BaseSkin
{
    [At("ui")] public GameObject? ui;
    [At("ui/FullFrame")] public GameObject? FullFrame;
    [At("ui/FullFrame/bg")] public GameObject? bg;
    public Sprite? sp_bg;
    [At("ui/FullFrame/TitleBG")] public GameObject? TitleBG;
    /// <summary>
    /// The lookup by name heeds case, so sp_BG is filled from here and sp_bg from bg, a different
    /// object.
    /// </summary>
    [At("ui/FullFrame/TitleBG/BG")] public GameObject? BG;
    public Sprite? sp_BG;
    [At("ui/FullFrame/TitleBG/Close")] public GameObject? Close;
    public Sprite? sp_Close;
    [At("ui/FullFrame/TitleBG/title")] public GameObject? title;
    public Label? label_title;
    [At("ui/FullFrame/TitleBG/line")] public GameObject? line;
    public Sprite? sp_line;
    [At("ui/FullFrame/bgButtom")] public GameObject? bgButtom;
    public Sprite? sp_bgButtom;
    [At("ui/FullFrame/Sprite")] public GameObject? Sprite;
    public Sprite? sp_Sprite;
    [At("ui/Container1")] public GameObject? Container1;
    [At("ui/Container1/Panel")] public GameObject? Panel;
    [At("ui/Container1/Panel/Container2")] public GameObject? Container2;
    [At("ui/Container1/Drag")] public GameObject? Drag;
    [At("ui/Server_time")] public GameObject? Server_time;
    public Label? label_Server_time;
    [At("ui/uid")] public GameObject? uid;
    public Label? label_uid;
    [At("ui/SkillPreview")] public GameObject? SkillPreview;
    public Sprite? sp_SkillPreview;
    [At("ui/SkillPreview/Label")] public GameObject? Label;
    /// <summary>
    /// OnStart joins "label_" and the field name Label to find this; renaming only one of the two
    /// leaves it null.
    /// </summary>
    public Label? label_Label;
}
