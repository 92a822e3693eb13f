namespace Crownmere;

/// <summary>Explains the fever of war, and asks before an attack whether the player wants it.</summary>
public sealed class UIWarFever : XUI
{
    public enum STATE { NORMAL, CONFIRM }

    const string Feature = "FANATICAL";

    const int ConfirmFromCastle = 9, BandHeight = 44;

    static readonly string[] s_effects = ["atk_a", "def_a", "hp"];

    public UIWarFever() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Bands => ConfigManager.GetTable("craze_buff");

    /// <summary>Goes on at once where no fever threatens, or when the player doesn't want to be asked.</summary>
    static void Check(Action go)
    {
        if (City.castleLevel >= ConfirmFromCastle && Features.CheckFeatureIsUnlock(Feature) && ZemBuffController.IsNeedPopupTip())
            Show(STATE.CONFIRM, go);
        else
            go();
    }

    /// <summary>Asks about the fever before an attack on a cell, if the way there is open.</summary>
    public static void Check(int x, int y, Action go)
    {
        if (WorldMap.CheckCanMarch(x, y))
            Check(go);
    }

    /// <param name="state">Only to read, or to confirm.</param>
    /// <param name="go">Called when the player confirms.</param>
    public static void Show(STATE state, Action? go = null) => Lord.ViewLordInfo(lord =>
        UIMgr.instance.ShowUI("WarFeverUI", new JsonTree { ["state"] = (int)state, ["cb"] = go, ["lordData"] = lord }));

    public override void OnStart() => xButton("btn_confirm").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        var isAsked = e.ps.GetEnum<STATE>("state") == STATE.CONFIRM;
        xWidget<Toggle>("checkbox").Value = false;
        xSubObject("operation_area").SetActive(isAsked);
        xSubObject("page").ShowFoot(isAsked);
        xLabel("rule_desc").SetTextKey("WarCraze_Rule");
        var (own, bands) = (Steps.RowAt(Bands, City.castleLevel, "limit_min", "limit_max"), Bands.Values.OfType<JsonTree>().ToList());
        for (var i = 0; i < s_effects.Length; i++)
        {
            var item = xSubObject($"effect_item{i}");
            item.GetWidget<Label>("name").SetTextKey("buff_name_fanatical_" + s_effects[i]);
            item.GetWidget<Label>("value").SetText(own is null ? "0%" : XUtil.ToPercent(own.GetDouble("effect." + s_effects[i])));
        }
        topFrame!.FitTo(xWidget<Widget>("xlist"), bands.Count * BandHeight);
        xWidget<XList>("xlist").Fill(bands, static (row, band) =>
        {
            row.GetWidget<Label>("name").SetText(
                $"{Localization.Get("build_name_B1")} {BuildingStars.Range(band.GetInt("limit_min"), band.GetInt("limit_max"))}");
            row.GetWidget<Label>("value").SetText(Localization.Get("company_free_time", band.GetInt("craze_time") / 60));
        });
    }

    void Confirm()
    {
        if (xWidget<Toggle>("checkbox").Value)
            PlayerPrefsManager.SetInt(ZemBuffController.DONT_REMIND_FLAG_FORVER, 1, 0);
        PlayerPrefsManager.SetInt(ZemBuffController.DONT_REMIND_FLAG, 1, 0);
        var go = viewData!.GetObject("cb") as Action;
        CloseUI();
        go?.Invoke();
    }
}
