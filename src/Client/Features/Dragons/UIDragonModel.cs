namespace Crownmere;

/// <summary>Shows the forms that the dragon has had, has, and will have. What comes after the next one is still an egg.</summary>
public sealed class UIDragonModel : XUI
{
    int m_modelIndex;

    public UIDragonModel() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static List<string> Models => Dragon.dragonModels;

    /// <summary>A form may have come to other kingdoms only; then the last one that is known here counts.</summary>
    static int Current => Models.IndexOf(Dragon.CurModel()) is >= 0 and var index ? index : Models.Count - 1;

    public static void Show() => UIMgr.instance.ShowUI("DragonModelUI");

    public override void OnStart()
    {
        xButton("tips").SetTip(static () => UITip.ShowTextTip(Localization.Get("dragonGrowDesc")));
        xButton("btnLast").SetListener(_ => Turn(-1));
        xButton("btnNext").SetListener(_ => Turn(1));
    }

    public override void OnShow(XEvent e)
    {
        m_modelIndex = Current;
        foreach (var arrow in (string[])["btnLast", "btnNext"])
            xSubObject(arrow).SetActive(Models.Count > 1);
        UpdateModel();
    }

    void Turn(int by)
    {
        m_modelIndex = (m_modelIndex + by + Models.Count) % Models.Count;
        UpdateModel();
    }

    void UpdateModel()
    {
        if (Models.Count == 0)
            return;
        var (model, isEgg) = (Models[m_modelIndex], m_modelIndex > Current + 1);
        xLabel("title").Color = XColorTable.BBCodeToColor(ColorOf(model));
        xLabel("title").SetText(DragonController.GetQualityName(m_modelIndex + 1));
        xLabel("LabUnlock").SetText(isEgg
            ? Localization.Get("dragonKannCheck", Localization.Get("TroopsUp_num_" + m_modelIndex))
            : Localization.Get(m_modelIndex < Current
                ? "dragon_form_past"
                : m_modelIndex == Current ? "dragon_form_now" : "dragon_form_next"));
        xSubObject("lock").SetActive(isEgg);
        if (isEgg)
            xWidget<DragonStage>("stage").ShowEgg();
        else
            xWidget<DragonStage>("stage").Show(model);
    }

    /// <summary>The colour of the last star that has this form.</summary>
    static string ColorOf(string model) => ConfigManager.GetTable("lair_star_effect").Values.OfType<JsonTree>()
        .SelectMany(static stars => stars.Values.OfType<JsonTree>())
        .LastOrDefault(row => row.GetString("model") == model)?.GetString("color") ?? "";
}
