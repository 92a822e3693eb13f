namespace Crownmere;

/// <summary>What belongs to no feature of its own: the settings, and the features that stand here for want of a better place.</summary>
public sealed class UIOther : XUI
{
    /// <summary>The feature whose button opens this screen; others name it as the way to them.</summary>
    const string Feature = "MORE";

    const int Columns = 5, RowHeight = 92;

    public UIOther() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("OtherUI");

    public override void OnStart()
    {
        xButton("sound").SetListener(static _ => UIVoiceSet.Show());
        xButton("battle").SetListener(static _ => UIBattleSet.Show());
        xButton("language").SetListener(static _ => UISelectLanguage.ShowGameLanguage(SwitchLanguage));
        RefreshOn("survey_submit");
        foreach (var node in (string[])[Feature, "activity"])
            Guide.SetEventListener(node, this, RefreshSoon);
    }

    protected override void Refresh()
    {
        var features = Features.getCfgByFatherType(Feature, true).FindAll(FeatureDoors.Leads);
        topFrame!.FitTo(xWidget<Widget>("features"), (features.Count + Columns - 1) / Columns * RowHeight);
        xWidget<XList>("features").Fill(features, static (element, id) =>
        {
            var button = element.GetComponent<UIFunctionButton>()!;
            button.SetButton(id);
            button.ShowRedPoint(UIMain.IsShowRedPoint(id));
        });
    }

    static void SwitchLanguage(JsonTree choice) =>
        GlobalManager.instance.StartRoutine(LocalizationMgr.SwitchLanguage(choice.GetString("lang")));
}
