/*
 * Show refuses a crystal of the highest level with a message, and opens the screen for others with
 * their id and count as view data. OnShow derives the next level's crystal from that id and
 * compares the two. Fuse sends the chosen amount through TreasureController and closes the screen
 * once the answer comes.
 */
namespace Crownmere;

/// <summary>Fuses crystals: four of a level become one of the next.</summary>
public sealed class UISynthesis : XUI
{
    /// <summary>What the crystals of each kind raise.</summary>
    static readonly string[] s_effects = ["hp", "atk_a", "def_a"];

    public UISynthesis() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Source => viewData!.GetString("id");

    XInputNumLrCtrl Amount => xWidget<XInputNumLrCtrl>("NumCrtl"); // sic

    /// <param name="count">How many the player has.</param>
    public static void Show(string id, int count)
    {
        if (ZemItemController.CrystalIsMaxLv(id))
            UIMgr.instance.ShowMessage("castle_tipsB3");
        else
            UIMgr.instance.ShowUI("SynthesisUI", JsonTree.Create("id", id, "count", count));
    }

    public override void OnStart() => xButton("SyntheticBtn").SetListener(_ => Fuse());

    public override void OnShow(XEvent e)
    {
        var (count, level) = (e.ps.GetInt("count"), GemRules.LevelOf(Source));
        var next = GemRules.AtLevel(Source, level + 1);
        xWidget<XSynthesisView>("UpInfo").SetViewBox(next, Source, count, XSynthesisView.Plain);
        // The division drops the remainder: 14 crystals allow 3 fusions and leave 2, while 3
        // crystals give 0, which Fuse answers with a message instead of a request.
        Amount.SetMinMax(1, count / GemRules.Ratio);
        Amount.Number = count / GemRules.Ratio;
        xSubObject("SyntheticBtn").SetPossible(Amount.Number > 0);
        xLabel("title/before").SetText(ZemItemController.GetItemName(Source));
        xLabel("title/after").SetText(ZemItemController.GetItemName(next));
        // A crystal without a row gets -1, for which ElementAtOrDefault finds nothing, so the
        // effect becomes "" instead of raising an exception.
        var position = ConfigManager.GetConfig("tolvar_crystal", Source)?.GetInt("1.position") ?? -1;
        var effect = s_effects.ElementAtOrDefault(position) ?? "";
        xWidget<Change>("property").Show(Localization.Get("buff_name_29_" + effect), ValueOf(Source), ValueOf(next),
            static value => PropertyFormatMgr.GetUnionProperty((float)value));

        double ValueOf(string crystal) => ConfigManager.GetRow("tolvar_crystal", crystal).GetFloat("1.effect." + effect);
    }

    /// <summary>
    /// The request counts the crystals used up, not the fusions: 3 fusions go out as 12.
    /// </summary>
    void Fuse()
    {
        if (Amount.Number == 0)
            UIMgr.instance.ShowMessage("msg_code_122");
        else
            TreasureController.CrystalCompose(Amount.Number * GemRules.Ratio, Source, WhileOpen(_ =>
            {
                CloseUI();
                UIMgr.instance.ShowMessage("GEM_tips4");
            }));
    }
}
